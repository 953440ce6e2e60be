using System;
using System.Collections.Generic;
using System.ComponentModel;
using System.Diagnostics;
using SDL;

namespace Engine;

public static partial class Application
{
    /// <summary>Schemes besides http and https whose addresses may be opened, such as those of store apps.</summary>
    public static ISet<string> LinkSchemes { get; } = new HashSet<string>(StringComparer.OrdinalIgnoreCase);

    /// <summary>Opens an address that has passed the checks; returns false if the system can't. Tests replace it.</summary>
    internal static Func<string, bool> AddressOpener { get; set; } = OpenBySystem;

    /// <summary>Opens a web address in the browser, or an app's own link in that app; false if that can't be done.</summary>
    public static bool OpenAddress(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || !MayBeOpened(uri))
        {
            var schemes = string.Join(", ", ["http", "https", .. LinkSchemes]);
            Log.Warning($"Address refused: '{address}' has none of the schemes {schemes}");
            return false;
        }
        // Apps compare their links literally, so only a malformed address is escaped.
        if (AddressOpener(uri.IsWellFormedOriginalString() ? address.Trim() : uri.AbsoluteUri)) return true;
        Log.Warning($"Address not opened: nothing on this system opens '{address}'");
        return false;
    }

    static bool MayBeOpened(Uri uri) =>
        uri.Scheme == Uri.UriSchemeHttp || uri.Scheme == Uri.UriSchemeHttps
        || (uri.Scheme != Uri.UriSchemeFile && LinkSchemes.Contains(uri.Scheme));

    static bool OpenBySystem(string address) => HasHandler(new Uri(address).Scheme) && SDL3.SDL_OpenURL(address);

    /// <summary>Asks the desktop first, because on Linux opening reports success even when no program handles the scheme.</summary>
    static bool HasHandler(string scheme)
    {
        if (!OperatingSystem.IsLinux()) return true;
        try
        {
            var command = new ProcessStartInfo("xdg-mime", ["query", "default", "x-scheme-handler/" + scheme])
            {
                RedirectStandardOutput = true,
            };
            using var query = Process.Start(command)!;
            return query.StandardOutput.ReadToEnd().Trim() != "";
        }
        catch (Win32Exception)
        {
            return false;
        }
    }
}
