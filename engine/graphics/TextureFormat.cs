namespace Engine;

/// <summary>How the pixels of a texture lie in memory, one byte a channel. Alpha8 holds only the opacity and reads as white.</summary>
public enum TextureFormat : byte { RGBA32, RGB24, R8, Alpha8 }
