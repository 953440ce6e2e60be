using System;
using System.Net;
using System.Net.NetworkInformation;
using Engine;

namespace KZ;

public static partial class Utils
{
    const string DeviceIdKey = "DeviceConfig_id";

    /// <summary>A random id, created on first use and saved.</summary>
    public static string GetUniqueDeviceID()
    {
        s_state.s_pLocal ??= KZLocalId.Load(DeviceIdKey);
        if (s_state.s_pLocal.deviceId != "") return s_state.s_pLocal.deviceId;
        s_state.s_pLocal.deviceId = Guid.NewGuid().ToString();
        s_state.s_pLocal.Save();
        return s_state.s_pLocal.deviceId;
    }

    public static void ClearLocalConfig() => s_state.s_pLocal = null;

    /// <summary>Forgets the device's id for good, and that it belongs to a tester on the white list.</summary>
    public static void ClearUserGear()
    {
        ClearLocalConfig();
        KZSerializeManager.DeleteFile(DeviceIdKey);
        KZCheat.ClearFiles();
    }

    public static bool IsDebugBuild() => AppHelper.isDebugBuild;

    public static string BundleVersion() =>
        Application.IsDebugBuild ? $"v.{WJUtils.GetDateTimeByStamp(KZBuildVersion.binBuildTime):yyMMddHH}" : Application.Version;

    public static string GetBuildVersionInternalCode() => KZBuildVersion.InternalCode;

    public static bool IsWindowsPlayer() => Application.Platform == Platform.WindowsEditor;

    public static bool IsENGINE_EDITOR() => false;

    public static bool IsENGINE_IPHONE() => false;

    public static bool IsOPT_PRODUCTION() => true;

    public static bool IsABMode() => false;

    public static void SetFPS(int fps) => Application.TargetFrameRate = fps;

    /// <summary>The number by which the servers know this platform.</summary>
    public static int GetOsType() => Application.Platform switch
    {
        Platform.Phone => 2,
        Platform.ApplePhone => 3,
        Platform.Windows or Platform.WindowsEditor or Platform.WindowsStore => 4,
        Platform.Mac or Platform.MacEditor => 5,
        _ => 0,
    };

    /// <summary>The second of the host's addresses, or "".</summary>
    public static string GetIPAddress()
    {
        try
        {
            return Dns.GetHostAddresses(Dns.GetHostName()) is [_, var second, ..] ? second.ToString() : "";
        }
        catch (Exception)
        {
            return "";
        }
    }

    /// <summary>The hardware address of the first network interface that has one or is "en0"; else "".</summary>
    public static string GetMacAddress()
    {
        try
        {
            foreach (var adapter in NetworkInterface.GetAllNetworkInterfaces())
            {
                Log.Line(adapter.Description);
                string address = adapter.GetPhysicalAddress().ToString();
                // Linux gives the loopback interface an address of zeros, the same on every device.
                if (adapter.Description == "en0" || address.Trim('0') != "") return address;
            }
            return "";
        }
        catch (Exception)
        {
            return "";
        }
    }
}
