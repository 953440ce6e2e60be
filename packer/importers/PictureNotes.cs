using Engine;

namespace Packer;

/// <summary>A picture's settings: those of the nearest <c>pictures.txt</c>, which its own <see cref="SideNotes"/> override.</summary>
sealed class PictureNotes
{
    public const string FileName = "pictures.txt";

    public static PictureNotes Of(string picture, Pack pack) => SideNotes.Read<PictureNotes>(picture, pack, FileName);

    public TextureWrap wrap;
    public TextureFilter filter = TextureFilter.Bilinear;
    public bool mipMaps = true;

    /// <summary>The sprite's pivot: from 0, 0 in the lower left corner to 1, 1.</summary>
    public Vector2 pivot = new(0.5f, 0.5f);

    /// <summary>Pixels from the left, bottom, right and top that keep their size when the sprite is stretched.</summary>
    public Vector4 border;

    public float pixelsPerUnit = 100;
}
