namespace Engine;

/// <summary>An event that was posted, for as long as its sounds are heard or somebody waits for their end.</summary>
sealed record Posting(uint Id, BankName Event, SceneObject Object, SoundEnded? Ended)
{
    public int Frame { get; } = Time.Frame;

    /// <summary>How many of its sounds have not ended.</summary>
    public int Sounds { get; set; }
}
