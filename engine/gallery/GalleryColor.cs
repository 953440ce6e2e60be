namespace Engine;

/// <summary>The colours that a point of the picture must have in a step's two settings. A colour with alpha 0 isn't checked.</summary>
public sealed class GalleryColor
{
    /// <summary>From 0, 0 in the lower left corner to 1, 1.</summary>
    public Vector2 at;

    public Color a, b;
}
