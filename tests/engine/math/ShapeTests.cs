/*
 * Checks Rect, Bounds, Ray and Plane, chiefly at their edges. The first two tests change one shape
 * step by step, so each expected value builds on the lines before it. Rect leaves out its far
 * edges, while Bounds includes its faces.
 */
using Engine;
using Xunit;

public class ShapeTests
{
    [Fact]
    public void RectangleEdges()
    {
        // Position and size, so it covers x from 1 to 11 and y from 2 to 22.
        var rect = new Rect(1, 2, 10, 20);
        Assert.True(rect.Contains(new(1, 2)));
        Assert.False(rect.Contains(new(11, 5)));
        Assert.True(rect.Overlaps(new(10, 21, 5, 5)));
        Assert.False(rect.Overlaps(new(11, 2, 5, 5)));

        // Moving the lower corner keeps the upper one at (11, 22), so the size shrinks to (8, 18).
        // Setting Center below keeps the size instead.
        rect.Min = new(3, 4);
        Assert.Equal(new Rect(3, 4, 8, 18), rect);
        rect.XMax = 5;
        rect.Center = new(0, 0);
        Assert.Equal(new Rect(-1, -9, 2, 18), rect);
    }

    [Fact]
    public void BoundsGrow()
    {
        // Centre and size, so the box reaches from 0 to 2 on each axis.
        var bounds = new Bounds(new(1, 1, 1), new(2, 2, 2));
        bounds.Encapsulate(new Vector3(-2, 1, 5));
        Assert.Equal((new Vector3(-2, 0, 0), new Vector3(2, 2, 5)), (bounds.Min, bounds.Max));
        bounds.Encapsulate(new Bounds(new(0, 0, 0), new(2, 8, 2)));
        Assert.Equal((new Vector3(-2, -4, -1), new Vector3(2, 4, 5)), (bounds.Min, bounds.Max));
        Assert.True(bounds.Intersects(new Bounds(new(3, 0, 0), new(2, 1, 1))));
        Assert.False(bounds.Intersects(new Bounds(new(3.1f, 0, 0), new(2, 1, 1))));
        Assert.True(bounds.Contains(new(2, 4, 5)));
        Assert.False(bounds.Contains(new(2, 4.1f, 5)));
    }

    /// <summary>
    /// Distances are lengths, not multiples of the direction: (3, 4, 0) enters at 1 times its
    /// length, which is 5. The ray (3, 5, 0) misses, as it leaves the y range at 0.8 and enters the
    /// x range at 1. A start inside counts as 0.
    /// </summary>
    public static TheoryData<Vector3, Vector3, float?> Rays => new()
    {
        // origin, direction, distance to the box from (-1, -1, -1) to (1, 1, 1)
        { new(-5, 0, 0), new(3, 0, 0), 4 },
        { new(-5, 0, 0), new(-1, 0, 0), null },
        { new(-5, 2, 0), new(1, 0, 0), null },
        { new(-4, -3, 0), new(3, 5, 0), null },
        { new(-4, -4, 0), new(3, 4, 0), 5 },
        { new(0.5f, 0, 0), new(0, 1, 0), 0 },
    };

    [Theory, MemberData(nameof(Rays))]
    public void RayMeetsBox(Vector3 origin, Vector3 direction, float? expected)
    {
        var hit = new Bounds(default, new(2, 2, 2)).Intersects(new Ray(origin, direction), out var distance);
        Assert.Equal(expected.HasValue, hit);
        if (hit) Assert.Equal(expected!.Value, distance, 1e-5f);
    }

    [Fact]
    public void RayMeetsPlane()
    {
        // The plane y = 2. Its normal is given with length 5 and must be shortened, or the
        // distance below would be -15.
        var ground = new Plane(new Vector3(0, 5, 0), new Vector3(7, 2, 7));
        Assert.Equal(-3, ground.DistanceTo(new(1, -1, 1)));
        Assert.True(ground.Intersects(new(new(0, 5, 0), new(4, -3, 0)), out var along));
        Assert.Equal(5, along, 1e-5f);
        Assert.False(ground.Intersects(new(new(0, 5, 0), new(4, 3, 0)), out _));
        Assert.False(ground.Intersects(new(new(0, 5, 0), new(1, 0, 0)), out _));
        // The order of the points decides the side: swapping two of them would turn the normal
        // down.
        Assert.Equal(Vector3.Up, new Plane(new(0, 0, 0), new(0, 0, 1), new(1, 0, 0)).normal);
    }
}
