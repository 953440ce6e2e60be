using System;
using Engine;

namespace KZ;

/// <summary>A line on the chapter map, from a node to one that it leads to.</summary>
public readonly record struct KZChapterMapLineInfo(Vector2 startPosition, Vector2 endPosition)
{
    public float GetDistance() => Vector2.Distance(startPosition, endPosition);

    /// <summary>In degrees, from -90 to 90: a line looks the same from both ends.</summary>
    public float GetRotation()
    {
        var way = endPosition - startPosition;
        return float.RadiansToDegrees(MathF.Atan(way.y / way.x));
    }
}
