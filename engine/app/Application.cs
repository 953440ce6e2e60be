using System;
using System.IO;
using System.Net.NetworkInformation;

namespace Engine;

/// <summary>The running program as the game sees it: its folders, its state and what the device tells it.</summary>
public static partial class Application
{
    static GameOptions? s_options;

    public static Platform Platform { get; private set; }
    public static bool IsEditor => false;
    public static bool IsDebugBuild { get; private set; }
    public static string Version => typeof(Application).Assembly.GetName().Version!.ToString(3);

    /// <summary>Frames a second that the loop keeps to.</summary>
    public static int TargetFrameRate
    {
        get;
        set => field = value > 0 ? value : throw new ArgumentOutOfRangeException(nameof(value), value, "A second has at least one frame");
    } = 30;

    /// <summary>The app package: a file, not a folder. Like the folders it can be read from any thread.</summary>
    public static string PackagePath { get; private set; } = "";
    public static string PersistentPath { get; private set; } = "";
    public static string CachePath { get; private set; } = "";
    public static string StreamingPath => "jar:file://" + PackagePath + "!/assets";

    /// <summary>All connections of a desktop are reported as local ones.</summary>
    public static Reachability Reachability => NetworkInterface.GetIsNetworkAvailable() ? Reachability.LocalNetwork : Reachability.None;

    /// <summary>The callback by which a phone reports its advertising id. A desktop has no such id.</summary>
    public delegate void AdvertisingIdNotice(string id, bool mayTrack, string error);

    /// <summary>Raised with true when the window is minimised (no frames run until it is back) and with false when it returns.</summary>
    public static event Action<bool>? Paused;
    public static event Action<bool>? Focused;
    public static event Action? Quitting;
    public static event Action? LowMemory;

    /// <summary>Asks to quit: this frame ends, the quit steps and listeners run, then every scene is destroyed.</summary>
    public static void Quit() => IsQuitting = true;

    /// <summary>This frame is the last one.</summary>
    public static bool IsQuitting { get; private set; }

    /// <summary>True once the game has begun to shut down; no further frame should be stepped.</summary>
    public static bool HasQuit { get; private set; }

    /// <summary>Whether asynchronous loads must finish in the next frame, however long the disk takes.</summary>
    internal static bool IsRepeatable => Options.Repeatable || Options.Display != Display.Window;

    internal static GameOptions Options => s_options ?? throw new InvalidOperationException("No game is running");

    internal static void Start(GameOptions options)
    {
        s_options = options;
        Platform = options.Platform;
        IsDebugBuild = options.Debug;
        PackagePath = options.Package is null ? "" : Path.GetFullPath(options.Package).Replace('\\', '/');
        PersistentPath = Folder("files");
        CachePath = Folder("cache");

        string Folder(string name)
        {
            var path = Path.GetFullPath(Path.Combine(options.DataFolder, name));
            Disk.Current.CreateFolder(path);
            return path.Replace('\\', '/');
        }
    }

    internal static void Pause(bool paused)
    {
        Steps.Pause(paused);
        Listeners.Tell(Paused, paused);
    }

    internal static void Focus(bool focused)
    {
        Steps.Focus(focused);
        Listeners.Tell(Focused, focused);
    }

    internal static void ReportLowMemory() => Listeners.Tell(LowMemory);

    internal static void Close()
    {
        IsQuitting = HasQuit = true;
        Listeners.Tell(Quitting);
    }

    internal static void Reset()
    {
        s_options = null;
        TargetFrameRate = 30;
        IsQuitting = HasQuit = false;
        Paused = Focused = null;
        Quitting = LowMemory = null;
        LinkSchemes.Clear();
        AddressOpener = OpenBySystem;
        s_clipboard = "";
    }
}
