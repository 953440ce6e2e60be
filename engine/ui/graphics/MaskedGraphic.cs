using Engine.Events;

namespace Engine.UI;

/// <summary>A graphic that raises an event when the masks above hide all of it, and when they show some of it again.</summary>
public abstract class MaskedGraphic : Graphic
{
    /// <summary>Its value is true when the graphic is wholly clipped.</summary>
    public sealed class ClipEvent : WiredEvent<bool>;

    [Saved("onClipped")] ClipEvent? _onClipped;

    public ClipEvent OnClipped { get => _onClipped ??= new(); set => _onClipped = value; }

    internal override void ClippedStep(bool clipped) => _onClipped?.Invoke(clipped);

    /// <summary>Moves both anchors to the lower left one and sets the size.</summary>
    protected void TakeSize(Vector2 size)
    {
        RectTransform.AnchorMax = RectTransform.AnchorMin;
        RectTransform.SizeDelta = size;
    }
}
