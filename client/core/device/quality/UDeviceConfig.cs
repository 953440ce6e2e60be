using Engine;

namespace UDA;

public enum RenderLevel { DEFAULT = -1, LOW, MEDIUM, HIGH }

public enum PBROption { OPTION_DISABLE, OPTION_ENABLE }

public enum PostEffectOption { OPTION_DISABLE, OPTION_ENABLE }

/// <summary>The graphics settings of one kind of device.</summary>
public sealed class UDeviceConfig
{
    static UDeviceConfig? s_defaultConfig;

    public RenderLevel renderLevel;
    public PBROption pbrOption;
    public PostEffectOption postEffectOption;
    public string deviceName = "", graphicName = "";

    static UDeviceConfig() => Game.Ended += static () => s_defaultConfig = null;

    /// <summary>The settings of this device, with the level that was applied last.</summary>
    public static UDeviceConfig GetDefaultConfig() =>
        s_defaultConfig ??= new() { renderLevel = RenderLevel.MEDIUM, postEffectOption = PostEffectOption.OPTION_ENABLE };

    /// <summary>Unpacks a value into this device's settings: the level is in bits 0 and 1, PBR in bit 2, post effects in bit 3.</summary>
    public static UDeviceConfig ParseConfig(int value)
    {
        var config = GetDefaultConfig();
        config.renderLevel = (RenderLevel)(value & 3);
        config.pbrOption = (PBROption)(value >> 2 & 1);
        config.postEffectOption = (PostEffectOption)(value >> 3 & 1);
        return config;
    }
}
