namespace KZ;

/// <summary>
/// New times and values with which a script overrides the clip of a track. The texts are written as in <see cref="KZReelClipData"/>
/// and <see cref="KZReelClipConfigData"/>.
/// </summary>
public sealed class KZReelClipResetData
{
    /// <summary>Only scripts use it.</summary>
    public string? ActorName { get; set; }

    public string? TrackName { get; set; }
    public string? ClipInOut { get; set; }
    public string? Type { get; set; }
    public string? Initialize { get; set; }

    /// <summary>Without one the change is a straight line from 0 to 1.</summary>
    public string? Curve { get; set; }
}
