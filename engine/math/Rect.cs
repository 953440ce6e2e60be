using System;

namespace Engine;

/// <summary>A rectangle along the axes, from its lower left corner.</summary>
public struct Rect(float x, float y, float width, float height) : IEquatable<Rect>
{
    public float x = x, y = y, width = width, height = height;

    public Rect(Vector2 position, Vector2 size) : this(position.x, position.y, size.x, size.y) { }

    public static Rect Zero => default;

    public static Rect MinMax(float xMin, float yMin, float xMax, float yMax) =>
        new(xMin, yMin, xMax - xMin, yMax - yMin);

    /// <summary>The lower left corner; setting it moves the rectangle.</summary>
    public Vector2 Position
    {
        readonly get => new(x, y);
        set => (x, y) = (value.x, value.y);
    }

    public Vector2 Size
    {
        readonly get => new(width, height);
        set => (width, height) = (value.x, value.y);
    }

    /// <summary>The middle; setting it moves the rectangle.</summary>
    public Vector2 Center
    {
        readonly get => new(x + width / 2, y + height / 2);
        set => (x, y) = (value.x - width / 2, value.y - height / 2);
    }

    /// <summary>The lower left corner; setting it leaves the other corner where it is.</summary>
    public Vector2 Min
    {
        readonly get => new(x, y);
        set => this = MinMax(value.x, value.y, XMax, YMax);
    }

    /// <summary>The upper right corner; setting it leaves the other corner where it is.</summary>
    public Vector2 Max
    {
        readonly get => new(XMax, YMax);
        set => this = MinMax(x, y, value.x, value.y);
    }

    public float XMin { readonly get => x; set => (x, width) = (value, XMax - value); }
    public float YMin { readonly get => y; set => (y, height) = (value, YMax - value); }
    public float XMax { readonly get => x + width; set => width = value - x; }
    public float YMax { readonly get => y + height; set => height = value - y; }

    public static bool operator ==(Rect a, Rect b) =>
        a.x == b.x && a.y == b.y && a.width == b.width && a.height == b.height;
    public static bool operator !=(Rect a, Rect b) => !(a == b);

    /// <summary>The left and lower edges belong to the rectangle, the others don't.</summary>
    public readonly bool Contains(Vector2 point) => point.x >= x && point.x < XMax && point.y >= y && point.y < YMax;

    public readonly bool Overlaps(Rect other) =>
        other.XMax > x && other.x < XMax && other.YMax > y && other.y < YMax;

    public readonly bool Equals(Rect other) =>
        x.Equals(other.x) && y.Equals(other.y) && width.Equals(other.width) && height.Equals(other.height);

    public override readonly bool Equals(object? other) => other is Rect r && Equals(r);
    public override readonly int GetHashCode() => HashCode.Combine(x, y, width, height);
    public override readonly string ToString() => $"({x}, {y}, {width}, {height})";
}
