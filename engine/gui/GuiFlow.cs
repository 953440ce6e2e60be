using System;

namespace Engine;

/// <summary>A column or row of the automatic layout: knows where to put the next control that has no rectangle of its own.</summary>
struct GuiFlow(Vector2 corner, Vector2 start, bool sideways)
{
    /// <summary>The origin of the rectangles that callers give.</summary>
    public readonly Vector2 Corner = corner;

    float _along, _across;

    public readonly Vector2 Next => start + (sideways ? new Vector2(_along, 0) : new(0, _along));
    public readonly Vector2 Size => sideways ? new(_along, _across) : new(_across, _along);

    public void Take(Vector2 size)
    {
        _along += sideways ? size.x : size.y;
        _across = Math.Max(_across, sideways ? size.y : size.x);
    }

    public void Skip(float length) => _along += length;
}
