using System;
using Engine.Scenes;

namespace Engine;

/// <summary>The bundle in the app package that belongs to the program itself: settings, built-in scenes and resources.</summary>
static class PlayerBundle
{
    const string Entry = "engine/player";

    public static AssetBundle? Current { get; private set; }

    /// <summary>Opens the bundle at the start of a run and requests the first scene.</summary>
    public static void Start(GameOptions options)
    {
        if (options.Package is not null) Open(Application.PackagePath);
        Layers.Set(Settings.Get("layers", "Default").Split(',', StringSplitOptions.TrimEntries));
        SortingLayers.Set(Settings.Get("sorting.layers", "Default").Split(',', StringSplitOptions.TrimEntries));
        if ((options.Scene ?? Settings.Get("start.scene")) is { Length: > 0 } scene) SceneManager.LoadFirst(scene);
    }

    public static void Reset() => Current = null;

    static void Open(string package)
    {
        try { Current = AssetBundle.Add(new BundleFile($"jar:file://{package}!/{Entry}", 0)); }
        catch (Exception e) { throw new PackageException($"{package}: {e.Message}", e); }
    }
}
