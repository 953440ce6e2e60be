using Engine;

namespace Packer;

/// <summary>The settings that a picture's <see cref="SideNotes"/> may give, and the nearest <c>pictures.txt</c> before them.</summary>
sealed class PictureNotes
{
    public const string FileName = "pictures.txt";

    public TextureWrap wrap;
    public TextureFilter filter = TextureFilter.Bilinear;
    public bool mipMaps = true;

    /// <summary>The sprite's pivot: from 0, 0 in the lower left corner to 1, 1.</summary>
    public Vector2 pivot = new(0.5f, 0.5f);

    /// <summary>Pixels from the left, bottom, right and top that keep their size when the sprite is stretched.</summary>
    public Vector4 border;

    public float pixelsPerUnit = 100;
}
