namespace Engine;

/// <summary>Told once, when all sounds of a posted event have ended.</summary>
public delegate void SoundEnded(uint playingId);
