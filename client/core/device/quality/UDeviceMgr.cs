/*
 * Reads the facts of this device when the singleton is created and logs them in OnInit. AddConfig
 * reports null entries and keeps nothing, so the settings in use come from UDeviceConfig alone.
 */
using Engine;
using KZ;

namespace UDA;

/// <summary>Logs the facts of this device. It doesn't store the settings of other devices, since the scripts choose the level.</summary>
public sealed class UDeviceMgr : SingletonPtr<UDeviceMgr>
{
    /// <summary>
    /// The shared object itself, so a later ParseConfig changes what is read here, until Game.Ended
    /// makes UDeviceConfig drop it.
    /// </summary>
    public readonly UDeviceConfig defaultConfig = UDeviceConfig.GetDefaultConfig();
    public readonly string deviceName = SystemInfo.DeviceModel;
    public readonly float defaultScreenWidth = Screen.Width, defaultScreenHeight = Screen.Height;
    public readonly IDeviceAdapter androidAdapter = new AndroidDeviceRenderAdaptor(), iosAdapter = new IosDeviceRenderAdaptor();

    public void AddConfig(UDeviceConfig? config)
    {
        // Logging instead of throwing lets the loop in InitAsset go on to the next entry.
        if (config is null) Logger.LogErr("udevice config is null ");
    }

    protected override void OnInit()
    {
        Logger.LogLine($"设备名:{deviceName}");
        Logger.LogLine($"图形设备名:{SystemInfo.GraphicsDevice}");
        Logger.LogLine($"图形设备API:{SystemInfo.GraphicsVersion}");
        Logger.LogLine($"设备内存:{SystemInfo.Memory}");
        Logger.LogLine($"设备显存:{SystemInfo.GraphicsMemory}");
        Logger.LogLine($"设备贴图:{SystemInfo.LargestTexture}");
        Logger.LogLine($"设备分辨率: {defaultScreenWidth}x{defaultScreenHeight}");
    }
}
