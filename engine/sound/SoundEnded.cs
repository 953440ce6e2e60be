namespace Engine;

/// <summary>Called once, when all sounds of a posted event have ended.</summary>
public delegate void SoundEnded(uint playingId);
