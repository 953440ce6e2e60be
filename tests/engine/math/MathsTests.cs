/*
 * Checks the scalar helpers of Maths against numbers worked out by hand. Functions compares the
 * rows of Cases, Approximately pins how the tolerance scales, and the damping tests call
 * SmoothDamp step by step, where the speed passed by ref carries the motion from one step to the
 * next.
 */
using System;
using Engine;
using Xunit;

public class MathsTests
{
    /// <summary>
    /// The calls run while this table is built, and Functions merely compares the results. Smooth
    /// step, for example: 0.25 * 0.25 * (3 - 2 * 0.25) = 0.15625, times 10 is 1.5625.
    /// </summary>
    public static TheoryData<string, float, float> Cases => new()
    {
        { "lerp clamps above", Maths.Lerp(10, 20, 1.5f), 20 },
        { "lerp clamps below", Maths.Lerp(10, 20, -1), 10 },
        { "unclamped lerp goes on", Maths.LerpUnclamped(10, 20, 1.5f), 25 },
        { "inverse lerp", Maths.InverseLerp(10, 20, 12.5f), 0.25f },
        { "inverse lerp backwards", Maths.InverseLerp(20, 10, 12.5f), 0.75f },
        { "inverse lerp without a way", Maths.InverseLerp(3, 3, 3), 0 },
        { "clamp with limits swapped", Maths.Clamp(5f, 10, 0), 10 },
        { "not a number clamps to 0", Maths.Clamp01(float.NaN), 0 },
        { "smooth step", Maths.SmoothStep(0, 10, 0.25f), 1.5625f },
        { "move towards", Maths.MoveTowards(5, -5, 3), 2 },
        { "move towards stops", Maths.MoveTowards(5, 4, 3), 4 },
        { "repeat below 0", Maths.Repeat(-1, 3), 2 },
        { "repeat at the end", Maths.Repeat(6, 3), 0 },
        { "ping-pong on the way back", Maths.PingPong(4, 3), 2 },
        { "ping-pong below 0", Maths.PingPong(-1, 3), 1 },
        { "angle over the seam", Maths.DeltaAngle(350, 10), 20 },
        { "angle over the seam, back", Maths.DeltaAngle(10, 350), -20 },
        { "half a turn", Maths.DeltaAngle(0, 180), 180 },
        { "several turns", Maths.DeltaAngle(0, 725), 5 },
    };

    [Theory, MemberData(nameof(Cases))]
    public void Functions(string name, float actual, float expected) =>
        Assert.True(MathF.Abs(actual - expected) < 1e-4f, $"{name}: expected {expected}, found {actual}");

    /// <summary>
    /// The tolerance grows with the values: 0.5 is nothing beside 1e6, while 1e-7 and 2e-7 differ.
    /// Around 0 a few of the smallest float steps of 1.4e-45 remain: five pass, fourteen don't.
    /// </summary>
    [Theory]
    [InlineData(1f, 1.0000005f, true)]
    [InlineData(1f, 1.000002f, false)]
    [InlineData(1e6f, 1e6f + 0.5f, true)]
    [InlineData(1e-7f, 2e-7f, false)]
    [InlineData(0f, 7e-45f, true)]
    [InlineData(0f, 2e-44f, false)]
    [InlineData(float.NaN, float.NaN, false)]
    public void Approximately(float a, float b, bool expected) => Assert.Equal(expected, Maths.Approximately(a, b));

    [Fact]
    public void DampingFollowsTheSpringAtAnyFrameRate()
    {
        float speed = 0, at = 100;
        // A critically damped spring of rate 2 / 0.1 = 20 leaves 100 * (1 + 20t) * exp(-20t),
        // which is 85.57 at t = 1/30 and 61.51 at 2/30.
        at = Maths.SmoothDamp(at, 0, ref speed, 0.1f, 1 / 30f);
        Assert.Equal(85.57f, at, 0.005f);
        at = Maths.SmoothDamp(at, 0, ref speed, 0.1f, 1 / 30f);
        Assert.Equal(61.51f, at, 0.005f);

        float fineSpeed = 0, fine = 100;
        for (var step = 0; step < 20; step++) fine = Maths.SmoothDamp(fine, 0, ref fineSpeed, 0.1f, 1 / 300f);
        Assert.Equal(at, fine, 0.01f);
        Assert.Equal(speed, fineSpeed, 0.1f);
    }

    [Fact]
    public void DampingWithoutTimeChangesNothing()
    {
        var speed = 7f;
        Assert.Equal(3, Maths.SmoothDamp(3, 10, ref speed, 0.1f, 0));
        Assert.Equal(7, speed);
    }

    [Fact]
    public void DampingStopsAtTheTargetInsteadOfPassingIt()
    {
        // The bare spring would land near 76, far beyond 10, so both the place and the speed must
        // be cut off exactly.
        var speed = 1000f;
        Assert.Equal(10, Maths.SmoothDamp(9, 10, ref speed, 0.5f, 0.1f));
        Assert.Equal(0, speed);
    }

    [Fact]
    public void DampingKeepsToTheGreatestSpeedInAnyDirection()
    {
        float speed = 0, at = 0;
        // The direction has length 1 and is slanted, so a limit applied to x and z separately
        // would let the vector outrun the scalar.
        Vector3 speed3 = default, at3 = default, direction = new(0.6f, 0, 0.8f);
        for (var step = 0; step < 60; step++)
        {
            var before = at;
            at = Maths.SmoothDamp(at, 1000, ref speed, 0.2f, 1 / 30f, 50);
            Assert.InRange((at - before) * 30, 0, 50);
            at3 = Vector3.SmoothDamp(at3, direction * 1000, ref speed3, 0.2f, 1 / 30f, 50);
        }
        Assert.InRange(speed, 45, 50);
        Assert.Equal(at, at3.Length, 0.01f);
        Assert.Equal(0, Vector3.Angle(direction, speed3), 0.01f);
    }
}
