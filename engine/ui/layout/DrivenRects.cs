using System.Collections.Generic;
using static Engine.RectTransform;

namespace Engine.UI;

/// <summary>Keeps books on the rectangles that somebody places and sizes, for each axis. It changes nothing.</summary>
public sealed class DrivenRects
{
    readonly HashSet<(RectTransform, Axis)> _driven = [];

    public void Add(RectTransform rect, Axis axis) => _driven.Add((rect, axis));

    public bool Drives(RectTransform rect, Axis axis) => _driven.Contains((rect, axis));

    public void Clear() => _driven.Clear();
}
