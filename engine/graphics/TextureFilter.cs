namespace Engine;

/// <summary>How a texture is read between its pixels; trilinear also between its mip maps.</summary>
public enum TextureFilter : byte { Point, Bilinear, Trilinear }
