using System;
using System.IO;
using SDL;

namespace Engine;

/// <summary>Facts about the machine.</summary>
public static partial class SystemInfo
{
    const string DeviceIdKey = "device.id";

    /// <summary>The product name that the system reports, or "PC".</summary>
    public static string DeviceModel { get; } = ReadModel();

    /// <summary>In megabytes.</summary>
    public static int Memory => SDL3.SDL_GetSystemRAM();

    /// <summary>A random id, made at the first read and kept in the preferences.</summary>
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
            // The file may be readable for root only.
        }
        return "PC";
    }
}
