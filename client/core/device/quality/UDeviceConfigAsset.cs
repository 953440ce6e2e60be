/*
 * Holds device settings for two platforms and hands each entry to UDeviceMgr, which checks it for
 * null.
 */
using Engine;
using KZ;

namespace UDA;

/// <summary>The settings for known devices, as content.</summary>
public sealed class UDeviceConfigAsset : DataAsset
{
    public const string ASSET_PATH = "Assets/Packages/UDeviceAdaptor/Resources/UDeviceConfig.asset";
    public const string ASSET_READ_PATH = "Resources/UDeviceConfig.asset";

    /// <summary>
    /// A list left at its default holds one null, so it counts as 1 and logs an error.
    /// </summary>
    public UDeviceConfig?[] androidConfigs = [null], iosConfigs = [null];

    public void InitAsset()
    {
        foreach (var config in (UDeviceConfig?[])[.. androidConfigs, .. iosConfigs]) UDeviceMgr.getInstance.AddConfig(config);
        Logger.LogLine("android configs:{0} ios configs:{1}", androidConfigs.Length, iosConfigs.Length);
    }
}
