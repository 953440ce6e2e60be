using Engine;

namespace UDA;

public enum RenderLevel { DEFAULT = -1, LOW, MEDIUM, HIGH }

public enum PBROption { OPTION_DISABLE, OPTION_ENABLE }

public enum PostEffectOption { OPTION_DISABLE, OPTION_ENABLE }

/// <summary>How much a device is asked to draw.</summary>
public sealed class UDeviceConfig
{
    static UDeviceConfig? s_defaultConfig;

    public RenderLevel renderLevel;
    public PBROption pbrOption;
    public PostEffectOption postEffectOption;
    public string deviceName = "", graphicName = "";

    static UDeviceConfig() => Game.Ended += static () => s_defaultConfig = null;

    /// <summary>The one of this device. It carries the level that was applied last.</summary>
    public static UDeviceConfig GetDefaultConfig() => s_defaultConfig ??= new() { renderLevel = RenderLevel.MEDIUM, postEffectOption = PostEffectOption.OPTION_ENABLE };

    /// <summary>Writes a packed value into the default one: the level in bits 0 and 1, PBR in bit 2, post effects in bit 3.</summary>
    public static UDeviceConfig ParseConfig(int value)
    {
        var config = GetDefaultConfig();
        (config.renderLevel, config.pbrOption, config.postEffectOption) = ((RenderLevel)(value & 3), (PBROption)(value >> 2 & 1), (PostEffectOption)(value >> 3 & 1));
        return config;
    }
}
