namespace Engine;

/// <summary>How a texture is read between its pixels; trilinear also between its mip maps, but not with a software renderer.</summary>
public enum TextureFilter : byte { Point, Bilinear, Trilinear }
