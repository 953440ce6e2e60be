namespace KZ;

/// <summary>When the clip of a track plays, and which configuration it gets.</summary>
public sealed class KZReelClipData
{
    public string? ReelClipID { get; set; }

    /// <summary>The actor group.</summary>
    public string? ActorName { get; set; }

    public string? TrackName { get; set; }

    /// <summary>First frame and count of frames, of which 30 make a second: "15,30". Without it the clip keeps its times.</summary>
    public string? ClipInOut { get; set; }

    /// <summary>The id of the configuration.</summary>
    public string? Reset { get; set; }

    public void SetData(SDReelClip row)
    {
        ReelClipID = row.ReelClipID;
        ActorName = row.ActorName;
        TrackName = row.TrackName;
        ClipInOut = row.ClipInOut;
        Reset = row.Reset;
    }
}
