using System;
using System.IO;
using SDL;

namespace Engine;

/// <summary>Facts about the machine.</summary>
public static partial class SystemInfo
{
    const string DeviceIdKey = "device.id";

    /// <summary>As its maker calls it, where the system tells.</summary>
    public static string DeviceModel { get; } = ReadModel();

    /// <summary>In megabytes.</summary>
    public static int Memory => SDL3.SDL_GetSystemRAM();

    /// <summary>Made at random when it is first asked for; the same from then on.</summary>
    public static string DeviceId
    {
        get
        {
            if (!Preferences.Has(DeviceIdKey)) Preferences.SetText(DeviceIdKey, Guid.NewGuid().ToString());
            return Preferences.GetText(DeviceIdKey);
        }
    }

    static string ReadModel()
    {
        const string file = "/sys/class/dmi/id/product_name";
        try
        {
            if (File.Exists(file) && File.ReadAllText(file).Trim() is { Length: > 0 } model) return model;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // Some systems keep it to themselves.
        }
        return "PC";
    }
}
