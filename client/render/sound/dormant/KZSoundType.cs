namespace KZ;

/// <summary>The channels of <see cref="KZSoundManager"/>: one for single sounds, one for music.</summary>
public enum KZSoundType { SHOT, BGM, COUNT }
