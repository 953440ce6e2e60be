using System.Collections.Generic;
using static Engine.RectTransform;

namespace Engine.UI;

/// <summary>Records, for each axis, which rectangles a layout places and sizes. It doesn't change them.</summary>
public sealed class DrivenRects
{
    readonly HashSet<(RectTransform, Axis)> _driven = [];

    public void Add(RectTransform rect, Axis axis) => _driven.Add((rect, axis));

    public bool Drives(RectTransform rect, Axis axis) => _driven.Contains((rect, axis));

    public void Clear() => _driven.Clear();
}
