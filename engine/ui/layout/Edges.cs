/*
 * Reduces four side distances to one axis, so layout groups share their code between widths and
 * heights.
 */
namespace Engine.UI;

/// <summary>A distance for each side of a rectangle.</summary>
public struct Edges(float left, float right, float top, float bottom)
{
    public float left = left, right = right, top = top, bottom = bottom;

    /// <summary>
    /// Children start after this inset, counted from the left or the top.
    /// </summary>
    internal readonly float Before(RectTransform.Axis axis) => axis == RectTransform.Axis.Horizontal ? left : top;
    internal readonly float Both(RectTransform.Axis axis) => axis == RectTransform.Axis.Horizontal ? left + right : top + bottom;
}
