/*
 * Checks Curve, which keeps keys sorted by time, joins them with cubics that follow their slopes,
 * and uses a wrap mode before the first and after the last key. A key takes its time, value,
 * arriving slope and leaving slope. Many tests start from Hill, whose keys are handed over out of
 * order on purpose.
 */
using System;
using System.Linq;
using Engine;
using Xunit;

public class CurveTests
{
    /// <summary>
    /// An infinite slope, which makes the curve hold its value and jump at the next key.
    /// </summary>
    const float Step = float.PositiveInfinity;

    /// <summary>Rises from 0 to 10 between the times 2 and 4, then falls to 5 at 8.</summary>
    static Curve Hill(WrapMode outside = WrapMode.Hold) => new(new(8, 5, -1.25f, 0), new(2, 0, 0, 5), new(4, 10, 5, -1.25f))
    {
        Before = outside, After = outside,
    };

    /// <summary>
    /// The keys span 2 to 8, so a loop is 6 long: 9 reads as 3, and 0 as 6. PingPong turns back at
    /// the ends: 10 reads as 6, 1 as 3, and 15 as 3 after a full round of 12.
    /// </summary>
    [Theory]
    [InlineData(WrapMode.Hold, 2, 0)]
    [InlineData(WrapMode.Hold, 3, 5)]
    [InlineData(WrapMode.Hold, 4, 10)]
    [InlineData(WrapMode.Hold, 6, 7.5)]
    [InlineData(WrapMode.Hold, 8, 5)]
    [InlineData(WrapMode.Hold, -1, 0)]
    [InlineData(WrapMode.Hold, 99, 5)]
    [InlineData(WrapMode.Loop, 9, 5)]
    [InlineData(WrapMode.Loop, 14.5, 2.5)]
    [InlineData(WrapMode.Loop, 0, 7.5)]
    [InlineData(WrapMode.PingPong, 10, 7.5)]
    [InlineData(WrapMode.PingPong, 15, 5)]
    [InlineData(WrapMode.PingPong, 1, 5)]
    public void InsideAndOutside(WrapMode outside, float time, float expected) =>
        Assert.Equal(expected, Hill(outside).Evaluate(time), 1e-4f);

    [Fact]
    public void ModesDifferBeforeAndAfter()
    {
        var curve = Hill();
        curve.After = WrapMode.Loop;
        Assert.Equal(0, curve.Evaluate(0));
        Assert.Equal(5, curve.Evaluate(9), 1e-4f);
    }

    [Fact]
    public void BetweenKeysIsTheCubicWithTheirSlopes()
    {
        // t³ - 2t² + 3 and its slope 3t² - 4t, at the times -1 and 2
        var curve = new Curve(new(-1, 0, 0, 7), new(2, 3, 4, 0));
        // Two values and two slopes determine a cubic, so the curve must match it everywhere. The
        // keys are 3 apart, which would expose slopes that weren't scaled to the distance.
        foreach (var time in new[] { -0.9, -0.5, 0, 0.25, 1, 1.9 })
            Assert.Equal(time * time * time - 2 * time * time + 3, curve.Evaluate((float)time), 1e-5);
    }

    [Theory]
    [InlineData(Step, 0)]
    [InlineData(0, Step)]
    [InlineData(-Step, Step)]
    [InlineData(float.NaN, 0)]
    public void InfiniteSlopeOnEitherSideIsAStep(float leaves, float arrives)
    {
        var curve = new Curve(new(0, 1, 0, leaves), new(1, 2, arrives, 0));
        Assert.Equal((1, 2), (curve.Evaluate(0.999f), curve.Evaluate(1)));
    }

    [Fact]
    public void FewKeys()
    {
        Assert.Equal(0, new Curve().Evaluate(3));
        foreach (var mode in Enum.GetValues<WrapMode>())
        {
            // A single key spans no time, so there is nothing to repeat and each mode must give
            // its value.
            var one = Curve.Constant(7);
            one.Before = mode;
            one.After = mode;
            Assert.Equal((7, 7, 7), (one.Evaluate(-1), one.Evaluate(0), one.Evaluate(1)));
        }
    }

    [Fact]
    public void KeysAtOneTimeMakeAJump()
    {
        var curve = new Curve(new(1, 20), new(0, 10), new(1, 30), new(2, 30), new(2, 40));
        // Of several keys at one time the last given counts from that time on, while the curve
        // before it heads for the first.
        Assert.Equal((30, 40), (curve.Evaluate(1), curve.Evaluate(2)));
        Assert.Equal(20, curve.Evaluate(0.9999f), 0.01f);
        Assert.Equal(30, curve.Evaluate(1.5f), 1e-5f);

        // All keys share one time, so no span is left to loop over: earlier times give the first
        // value, later ones the last.
        var same = new Curve(new(1, 2), new(1, 3)) { Before = WrapMode.Loop, After = WrapMode.PingPong };
        Assert.Equal((2, 3, 3), (same.Evaluate(0), same.Evaluate(1), same.Evaluate(5)));
    }

    [Fact]
    public void KeysWithoutATimeAreLeftOut()
    {
        var curve = new Curve(new(float.NaN, 1), new(1, 5), new(float.PositiveInfinity, 2), new(0, 3));
        Assert.Equal([0f, 1], curve.Keys.Select(key => key.time));
        // A refused key is reported as -1 and leaves the curve unchanged.
        Assert.Equal((-1, -1), (curve.Add(new(float.NaN, 9)), curve.Move(0, new(float.NaN, 9))));
        Assert.Equal([3f, 5], curve.Keys.Select(key => key.value));
    }

    [Fact]
    public void ChangesKeepTheOrderAndTheCopyApart()
    {
        var curve = Hill(WrapMode.Loop);
        var copy = curve.Clone();
        // Add and Move return the key's new index. The times go from 2, 4, 8 to 2, 3, 4, 8, then
        // to 3, 4, 8, 9, and Remove(1) takes out 4.
        Assert.Equal(1, curve.Add(new(3, -1)));
        Assert.Equal(3, curve.Move(0, new(9, 4)));
        curve.Remove(1);
        // Writes to a copy of the keys, so the curve keeps -1.
        curve.Keys[0].value = 100;
        Assert.Equal([(3f, -1f), (8, 5), (9, 4)], curve.Keys.Select(key => (key.time, key.value)));
        Assert.Equal(-1, curve.Evaluate(3));
        Assert.Equal(Hill().Keys, copy.Keys);
        Assert.Equal((WrapMode.Loop, WrapMode.Loop), (copy.Before, copy.After));
    }

    [Fact]
    public void AnyOrderOfReadingGivesTheSameValuesWithoutAllocating()
    {
        var random = new Random(5);
        var keys = Enumerable.Range(0, 50).Select(i => new CurveKey(i, random.Next(100), Step, Step)).ToArray();
        var curve = new Curve(keys);
        var before = GC.GetAllocatedBytesForCurrentThread();
        // Misses are counted and checked at the end, so that no assertion allocates inside the
        // measured part.
        var wrong = 0;
        for (var i = 0; i < 2000; i++)
        {
            // Times rise steadily for the first half and then jump about, so an answer that
            // depended on the read before it would show.
            var time = i < 1000 ? i * 0.049f : random.NextSingle() * 49;
            if (curve.Evaluate(time) != keys[(int)time].value) wrong++;
        }
        Assert.Equal((0, 0), (wrong, GC.GetAllocatedBytesForCurrentThread() - before));
    }

    [Fact]
    public void Factories()
    {
        Assert.Equal(2.5f, Curve.Linear(1, 0, 5, 10).Evaluate(2), 1e-5f);
        // At time 2 a quarter of the way is done: 3 · 0.25² - 2 · 0.25³ is 0.15625, times 10.
        Assert.Equal(1.5625f, Curve.EaseInOut(1, 0, 5, 10).Evaluate(2), 1e-5f);
        // Start and end coincide, so no slope can be computed, and the end value counts.
        Assert.Equal(10, Curve.Linear(1, 0, 1, 10).Evaluate(1));
    }
}
