namespace Engine;

/// <summary>The colours that a point of the picture must have in a step's two settings. One without opacity may be anything.</summary>
public sealed class GalleryColor
{
    /// <summary>From 0, 0 in the lower left corner to 1, 1.</summary>
    public Vector2 at;

    public Color a, b;
}
