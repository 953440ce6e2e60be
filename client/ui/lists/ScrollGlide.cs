using System;
using Engine;
using Engine.UI;
using static Engine.RectTransform;

namespace KZ;

/// <summary>Moves a scroll view smoothly to a normalized position.</summary>
static class ScrollGlide
{
    /// <summary>Within this distance the view jumps to its target.</summary>
    const float Near = 0.001f;

    /// <summary>Moves the view for one frame. Returns true when it has arrived.</summary>
    public static bool Step(ScrollView view, Axis axis, float target, float smoothing)
    {
        var from = view.PositionOn(axis);
        if (MathF.Abs(from - target) > Near)
        {
            view.MoveTo(axis, Maths.Lerp(from, target, Time.Delta * smoothing));
            // The view ignores steps below a hundredth of a unit, so short content would never arrive. 0 and 1 are also the positions
            // of content that fits; it may still grow.
            if (view.PositionOn(axis) != from || from is 0 or 1) return false;
        }
        view.MoveTo(axis, target);
        return true;
    }

    public static float PositionOn(this ScrollView view, Axis axis) =>
        axis == Axis.Horizontal ? view.HorizontalNormalizedPosition : view.VerticalNormalizedPosition;

    public static void MoveTo(this ScrollView view, Axis axis, float position)
    {
        if (axis == Axis.Horizontal) view.HorizontalNormalizedPosition = position;
        else view.VerticalNormalizedPosition = position;
    }
}
