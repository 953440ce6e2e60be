using System;
using Engine.Pointers;

namespace Engine.UI;

/// <summary>Chooses the scale factor of the topmost canvas on the same object.</summary>
public sealed class CanvasScale : UIComponent
{
    public enum Mode { Constant, WithScreen }

    public enum Match { WidthOrHeight, Expand, Shrink }

    /// <summary><see cref="Mode.Constant"/> leaves the canvas's own factor as it is.</summary>
    [Saved] public Mode ScaleMode { get; set => Change(ref field, value); } = Mode.WithScreen;

    /// <summary>The size that screens are designed for; at this size a unit is a pixel.</summary>
    [Saved] public Vector2 ReferenceSize { get; set => Change(ref field, value); } = new(1334, 750);

    /// <summary>On a screen of other proportions: blend as <see cref="WidthOrHeight"/> says, show more, or show less.</summary>
    [Saved] public Match MatchMode { get; set => Change(ref field, value); }

    /// <summary>0 keeps the width in units, 1 the height; between them both change.</summary>
    [Saved] public float WidthOrHeight { get; set => Change(ref field, value); }

    /// <summary>How many pixels a unit has on a screen of that size.</summary>
    internal float FactorFor(Vector2 pixels)
    {
        var (x, y) = (pixels.x / ReferenceSize.x, pixels.y / ReferenceSize.y);
        return MatchMode switch
        {
            Match.Expand => MathF.Min(x, y),
            Match.Shrink => MathF.Max(x, y),
            _ => MathF.Pow(x, 1 - WidthOrHeight) * MathF.Pow(y, WidthOrHeight),
        };
    }

    internal float FactorFor(Canvas canvas)
    {
        if (ScaleMode != Mode.WithScreen) return canvas.FixedScaleFactor;
        var factor = FactorFor(canvas.PixelSize);
        return factor > 0 && float.IsFinite(factor) ? factor : canvas.FixedScaleFactor;
    }

    protected override void EnableStep() => PlaceCanvas();

    void Change<T>(ref T member, T value)
    {
        RequireAlive();
        member = value;
        if (IsOn) PlaceCanvas();
    }

    void PlaceCanvas()
    {
        var canvas = Get<Canvas>();
        if (canvas && canvas.ActiveAndEnabled && canvas.IsRoot) canvas.Place();
    }
}
