using System;
using Engine;

namespace KZ;

/// <summary>
/// Opens the store page of a newer client. A store address is "package:STORE,APP" for an app's page in a store app,
/// "PACKAGE,LINK" for a link that needs an installed app, or a link alone.
/// </summary>
public static class HotUpdateMarket
{
    public const string PACKAGE_PREFIX = "package:";

    /// <summary>False when nothing was opened, and for web addresses: the caller then opens its download page.</summary>
    public static bool TryJumpMarket(string? address)
    {
        if (string.IsNullOrEmpty(address)) return false;
        if (address.StartsWith("http", StringComparison.Ordinal) || address.StartsWith("ftp", StringComparison.Ordinal)) return false;
        if (IsMarketUrl(address, out string store, out string app))
        {
            Log.Line($"IsMarketUrl:{store},{app}");
            return IsAppInstalled(store) && JumpToMarkt(store, app);
        }
        if (NeedCheckInstalled(address, out string package, out string link))
        {
            Log.Line($"NeedCheckInstalled:{package},{link}");
            return IsAppInstalled(package) && Application.OpenAddress(link);
        }
        Log.Line($"urlScheme:{address}");
        return Application.OpenAddress(address);
    }

    public static bool IsMarketUrl(string address, out string storePackage, out string appPackage)
    {
        storePackage = appPackage = "";
        return address.StartsWith(PACKAGE_PREFIX, StringComparison.Ordinal)
            && NeedCheckInstalled(address[PACKAGE_PREFIX.Length..], out storePackage, out appPackage);
    }

    public static bool NeedCheckInstalled(string address, out string package, out string link)
    {
        int comma = address.IndexOf(',');
        package = address[..Math.Max(comma, 0)];
        link = address[(comma + 1)..];
        return comma >= 0;
    }

    public static bool IsAppInstalled(string package)
    {
        bool installed = OnPhone(activity =>
        {
            using var manager = activity.Call<JavaObject>("getPackageManager")!;
            using var info = manager.Call<JavaObject>("getPackageInfo", package, 0);
        });
        Log.Line($"app:[{package}] installed:{installed}");
        return installed;
    }

    /// <summary>False when the store app couldn't be started.</summary>
    public static bool JumpToMarkt(string storePackage, string appPackage) => OnPhone(activity =>
    {
        using var intents = new JavaClass("android.content.Intent");
        using var uris = new JavaClass("android.net.Uri");
        using var page = uris.CallStatic<JavaObject>("parse", "market://details?id=" + appPackage);
        using var intent = new JavaObject("android.content.Intent", intents.GetStatic<string>("ACTION_VIEW"), page);
        intent.Call("setPackage", storePackage);
        activity.Call("startActivity", intent);
    });

    /// <summary>
    /// Runs Java calls with the activity. False on other platforms, and when a call throws, which is how the phone refuses.
    /// </summary>
    static bool OnPhone(Action<JavaObject> ask)
    {
        if (Application.Platform != Platform.Phone) return false;
        try
        {
            using var activity = JavaRuntime.GetActivity()!;
            ask(activity);
            return true;
        }
        catch (Exception e)
        {
            Log.Line(e.Message);
            return false;
        }
    }
}
