/*
 * Checks equality, arithmetic and angles of the vectors, and the conversion between Color and
 * Color32. The == operator allows a small distance while Equals is exact, and Functions relies on
 * the former to compare its rows despite rounding.
 */
using System;
using Engine;
using Xunit;

public class VectorTests
{
    [Fact]
    public void NearlyEqualVectorsAreEqualOnlyToTheOperator()
    {
        Vector3 a = new(1, 2, 3), near = new(1.000005f, 2, 3), far = new(1.00002f, 2, 3);
        Assert.True(a == near);
        Assert.False(a.Equals(near));
        Assert.True(a != far);
        // Each component differs by less than the limit, the length of the difference doesn't.
        Assert.True(new Vector3(8e-6f, 8e-6f, 0) != Vector3.Zero);
        // Equal values must have equal hash codes, and 0 equals -0 although their bits differ.
        Assert.Equal(new Vector3(0f, 1, 2).GetHashCode(), new Vector3(-0f, 1, 2).GetHashCode());
        Assert.True(new Color(0, 0, 0, 1) == new Color(5e-6f, 0, 0, 1));
        Assert.False(new Color(0, 0, 0, 1).Equals(new Color(5e-6f, 0, 0, 1)));
    }

    /// <summary>
    /// The result that is too short for a direction is multiplied by 1e6, because == would take a
    /// leftover of 1e-6 for zero. Moving nowhere has a distance of 0, by which a careless step
    /// would divide.
    /// </summary>
    public static TheoryData<string, Vector3, Vector3> Cases => new()
    {
        { "cross", Vector3.Cross(new(1, 2, 3), new(4, 5, 6)), new(-3, 6, -3) },
        { "normalised", new Vector3(3, 0, -4).Normalized, new(0.6f, 0, -0.8f) },
        { "too short for a direction", new Vector3(1e-6f, 0, 0).Normalized * 1e6f, default },
        { "lerp clamps", Vector3.Lerp(new(1, 1, 1), new(3, 5, 7), 2), new(3, 5, 7) },
        { "move towards", Vector3.MoveTowards(new(1, 0, 0), new(4, 4, 0), 2.5f), new(2.5f, 2, 0) },
        { "move towards stops", Vector3.MoveTowards(new(1, 0, 0), new(4, 4, 0), 6), new(4, 4, 0) },
        { "move nowhere", Vector3.MoveTowards(new(1, 0, 0), new(1, 0, 0), 0), new(1, 0, 0) },
        { "project", Vector3.Project(new(2, 3, 4), new(0, 10, 0)), new(0, 3, 0) },
        { "project on a plane", Vector3.ProjectOnPlane(new(2, 3, 4), new(0, 10, 0)), new(2, 0, 4) },
    };

    [Theory, MemberData(nameof(Cases))]
    public void Functions(string name, Vector3 actual, Vector3 expected) =>
        Assert.True(actual == expected, $"{name}: expected {expected}, found {actual}");

    [Fact]
    public void AnglesAreInDegrees()
    {
        Assert.Equal(135, Vector3.Angle(Vector3.Right, new(-2, 0, 2)), 1e-4f);
        // The cosine of 0.01 degrees rounds to 1 in a float, so the arc cosine alone would give 0
        // here.
        Assert.Equal(0.01f, Vector3.Angle(Vector3.Right, new(1, 0.01f * MathF.PI / 180, 0)), 1e-6f);
        Assert.Equal(0, Vector3.Angle(Vector3.Zero, Vector3.Up));
        Assert.Equal(90, Vector3.SignedAngle(Vector3.Forward, Vector3.Right, Vector3.Up), 1e-4f);
        Assert.Equal(-90, Vector3.SignedAngle(Vector3.Right, Vector3.Forward, Vector3.Up), 1e-4f);
        Assert.Equal(-45, Vector2.SignedAngle(Vector2.Right, new(1, -1)), 1e-4f);
    }

    [Fact]
    public void ColoursGoToBytesAndBack()
    {
        for (var value = 0; value < 256; value++)
        {
            // Alpha runs against red and never equals it, so mixed-up channels are noticed. The
            // way back has to round, since cutting off could lose a step.
            Color32 bytes = new((byte)value, 0, 255, (byte)(255 - value));
            Assert.Equal(bytes, (Color32)(Color)bytes);
        }
        // Values outside 0 to 1 are clamped, not a number becomes 0, and 0.5 * 255 = 127.5 rounds
        // up to 128.
        Assert.Equal(new Color32(255, 0, 0, 128), (Color32)new Color(1.5f, -1, float.NaN, 0.5f));
    }
}
