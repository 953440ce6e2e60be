namespace Engine;

/// <summary>What a run is started with.</summary>
public sealed record GameOptions
{
    /// <summary>The app package; null for a run that needs no content.</summary>
    public string? Package { get; init; }

    /// <summary>The folder that holds the persistent and the cache folder.</summary>
    public required string DataFolder { get; init; }

    /// <summary>Loaded in the first frame; without a name the one that the package's settings name.</summary>
    public string? Scene { get; init; }

    public int Width { get; init; } = 1280;
    public int Height { get; init; } = 720;
    public Display Display { get; init; }

    /// <summary>A wav file that all sound is written to. No sound device is used then.</summary>
    public string? SoundFile { get; init; }

    public bool Debug { get; init; }
    public Platform Platform { get; init; } = Platform.Phone;

    /// <summary>
    /// Requests end in the next frame whatever the disk does, so that the same input gives the same run. Always so without a window.
    /// </summary>
    public bool Repeatable { get; init; }
}
