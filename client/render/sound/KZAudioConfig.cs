namespace KZ;

/// <summary>A sound of a skill's performance, as its cutscene clip needs it.</summary>
public sealed class KZAudioConfig
{
    public string AudioID { get; set; } = "";

    /// <summary>The event that is posted.</summary>
    public string AudioName { get; set; } = "";

    /// <summary>1: the sound is stopped when its clip ends.</summary>
    public int AutoExit { get; set; }

    public float Volume { get; set; }
    public float Stereo { get; set; }

    /// <summary>1: the sound plays on the actor's object.</summary>
    public int OnActor { get; set; }

    public void SetData(SDAudioConfig row)
    {
        AudioID = row.AudioID;
        AudioName = row.AudioName;
        AutoExit = row.AutoExit;
        Volume = row.Volume;
        Stereo = row.Stereo;
        OnActor = row.OnActor;
    }
}
