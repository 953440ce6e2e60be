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

    /// <summary>Takes an address that may be opened and tells whether the system does so. Tests put their own in its place.</summary>
    internal static Func<string, bool> AddressOpener { get; set; } = OpenBySystem;

    /// <summary>Opens a web address in the browser, or an app's own link in that app; false if that can't be done.</summary>
    public static bool OpenAddress(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || !MayBeOpened(uri))
        {
            Log.Warning($"Address refused: '{address}' has none of the schemes {string.Join(", ", ["http", "https", .. LinkSchemes])}");
            return false;
        }
        // Apps take their links letter by letter, so they are escaped only where they must be.
        if (AddressOpener(uri.IsWellFormedOriginalString() ? address.Trim() : uri.AbsoluteUri)) return true;
        Log.Warning($"Address not opened: nothing on this system opens '{address}'");
        return false;
    }

    static bool MayBeOpened(Uri uri) =>
        uri.Scheme == Uri.UriSchemeHttp || uri.Scheme == Uri.UriSchemeHttps || uri.Scheme != Uri.UriSchemeFile && LinkSchemes.Contains(uri.Scheme);

    static bool OpenBySystem(string address) => HasHandler(new Uri(address).Scheme) && SDL3.SDL_OpenURL(address);

    /// <summary>On Linux opening reports success whether or not there is anybody to open it.</summary>
    static bool HasHandler(string scheme)
    {
        if (!OperatingSystem.IsLinux()) return true;
        try
        {
            using var query = Process.Start(new ProcessStartInfo("xdg-mime", ["query", "default", "x-scheme-handler/" + scheme]) { RedirectStandardOutput = true })!;
            return query.StandardOutput.ReadToEnd().Trim() != "";
        }
        catch (Win32Exception)
        {
            return false;
        }
    }
}
