/*
 * Turns a packed number into graphics settings and applies them through the device adaptor.
 * UDeviceConfig holds one shared object that parsing overwrites, so the level read here is the one
 * parsed last. Loading an asset only checks and logs its entries.
 */
using System;
using Engine;
using KZ;

namespace UDA;

/// <summary>The scripts' access to the graphics quality.</summary>
public static class UDeviceBridge
{
    public static bool IsChangedLogSetting;

    /// <summary>A developer has chosen the level manually.</summary>
    public static bool HasForceSetLevel;

    static UDeviceBridge() => Game.Ended += static () => IsChangedLogSetting = HasForceSetLevel = false;

    public static RenderLevel CurRenderLevel => UDeviceConfig.GetDefaultConfig().renderLevel;

    /// <param name="value">Packed as <see cref="UDeviceConfig.ParseConfig"/> reads it.</param>
    public static void ParseAndApplyUDASetting(int value)
    {
        // Overwrites the shared settings in place: 6, binary 0110, gives HIGH, PBR on and post
        // effects off.
        var config = UDeviceConfig.ParseConfig(value);
        KZDeviceBaseAdaptor.getInstance.ApplySetting(config);
        Logger.LogLine("UDA ParseAndApplyUDASetting :{0} {1} {2}   configValue:{3}",
            config.renderLevel, config.pbrOption, config.postEffectOption, value);
    }

    public static UDeviceConfig LoadCurrentConfigFromAsset(EngineObject? asset)
    {
        if (!asset || asset is not UDeviceConfigAsset configs)
        {
            Logger.LogErr("LoadConfigsFromAsset === null");
            throw new ArgumentException($"Expected a {nameof(UDeviceConfigAsset)}", nameof(asset));
        }
        // The entries have no effect on the result, which is this device's own settings whatever
        // the asset holds.
        configs.InitAsset();
        return UDeviceConfig.GetDefaultConfig();
    }
}
