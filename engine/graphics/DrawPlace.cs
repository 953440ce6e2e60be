namespace Engine;

/// <summary>A part of a render texture, in pixels from its lower left.</summary>
readonly record struct DrawPlace(RenderTexture Target, int X, int Y, int Width, int Height)
{
    public DrawPlace(RenderTexture target) : this(target, 0, 0, target.Width, target.Height) { }

    public bool IsEmpty => Width <= 0 || Height <= 0;
}
