using System;

namespace Engine;

/// <summary>A column or row: where the next thing goes that has no place of its own.</summary>
struct GuiFlow(Vector2 corner, Vector2 start, bool sideways)
{
    /// <summary>From where the places that callers name are counted.</summary>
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
