namespace Engine;

/// <summary>A posted event. It lives until its sounds have ended and its callback has been called.</summary>
sealed record Posting(uint Id, BankName Event, SceneObject Object, SoundEnded? Ended)
{
    public int Frame { get; } = Time.Frame;

    /// <summary>How many of its sounds have not ended.</summary>
    public int Sounds { get; set; }
}
