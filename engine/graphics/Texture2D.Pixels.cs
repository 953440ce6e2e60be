using System;
using System.Runtime.InteropServices;

namespace Engine;

public sealed partial class Texture2D
{
    static Texture2D? s_white, s_black, s_dot;

    /// <summary>One white pixel.</summary>
    public static Texture2D White => s_white ? s_white : s_white = Plain("White", 255);

    public static Texture2D Black => s_black ? s_black : s_black = Plain("Black", 0);

    /// <summary>A white spot that fades out towards its edge.</summary>
    public static Texture2D Dot => s_dot ? s_dot : s_dot = Spot(64);

    public Color GetPixel(int x, int y) => Get(Index(x, y));

    public void SetPixel(int x, int y, Color color) => Set(Index(x, y), color);

    /// <summary>All pixels, lowest row first.</summary>
    public Color32[] GetPixels()
    {
        var pixels = new Color32[Width * Height];
        if (Format == TextureFormat.RGBA32) Bytes.CopyTo(MemoryMarshal.AsBytes(pixels.AsSpan()));
        else for (var i = 0; i < pixels.Length; i++) pixels[i] = Get(i);
        return pixels;
    }

    public void SetPixels(ReadOnlySpan<Color32> pixels)
    {
        if (pixels.Length != Width * Height)
            throw new ArgumentException($"{LastName}: expected {Width * Height} pixels, found {pixels.Length}");
        SetRow(0, 0, pixels);
    }

    static Texture2D Plain(string name, byte value)
    {
        var texture = new Texture2D(1, 1, mipMaps: false) { Name = name };
        texture.SetPixel(0, 0, new Color32(value, value, value));
        return texture;
    }

    static Texture2D Spot(int size)
    {
        var texture = new Texture2D(size, size, TextureFormat.Alpha8, mipMaps: false) { Name = "Dot", Wrap = TextureWrap.Clamp };
        for (var i = 0; i < size * size; i++)
        {
            var way = new Vector2(i % size + 0.5f, i / size + 0.5f) * (2f / size) - new Vector2(1, 1);
            texture.Bytes[i] = (byte)(255 * Maths.SmoothStep(1, 0, way.Length));
        }
        return texture;
    }

    int Index(int x, int y) => (uint)x < (uint)Width && (uint)y < (uint)Height ? y * Width + x
        : throw new ArgumentOutOfRangeException(nameof(x), $"{LastName} has no pixel {x}, {y}; it is {Width} x {Height}");

    Color32 Get(int index)
    {
        var at = Bytes[(index * SizeOf(Format))..];
        return Format switch
        {
            TextureFormat.RGBA32 => new(at[0], at[1], at[2], at[3]),
            TextureFormat.RGB24 => new(at[0], at[1], at[2]),
            TextureFormat.R8 => new(at[0], 0, 0),
            _ => new(255, 255, 255, at[0]),
        };
    }

    void Set(int index, Color32 color)
    {
        var at = Bytes[(index * SizeOf(Format))..];
        if (Format == TextureFormat.Alpha8) at[0] = color.a;
        else at[0] = color.r;
        if (SizeOf(Format) < 3) return;
        at[1] = color.g;
        at[2] = color.b;
        if (Format == TextureFormat.RGBA32) at[3] = color.a;
    }
}
