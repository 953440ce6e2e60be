using Engine.Events;

namespace Engine.UI;

/// <summary>A graphic that tells when the masks above hide all of it, and when they show some of it again.</summary>
public abstract class MaskedGraphic : Graphic
{
    /// <summary>Told true when nothing is left of the graphic.</summary>
    public sealed class ClipEvent : WiredEvent<bool>;

    [Saved("onClipped")] ClipEvent? _onClipped;

    public ClipEvent OnClipped { get => _onClipped ??= new(); set => _onClipped = value; }

    internal override void ClippedStep(bool clipped) => _onClipped?.Invoke(clipped);

    /// <summary>Gives the rectangle a size on its lower anchor.</summary>
    protected void TakeSize(Vector2 size)
    {
        RectTransform.AnchorMax = RectTransform.AnchorMin;
        RectTransform.SizeDelta = size;
    }
}
