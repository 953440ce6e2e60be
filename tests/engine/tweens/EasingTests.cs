/*
 * Checks the curves behind Easing.Evaluate by their numbers. From 2 to 31 they come in threes, an
 * in, an out and a joined in-out curve, so a row names just the first of its three. The other
 * numbers get a simple substitute.
 */
using Engine;
using Xunit;

namespace Tests.engine.tweens;

public class EasingTests
{
    /// <summary>
    /// The expected values are rounded to six decimals, so an exact comparison would fail.
    /// </summary>
    const float Near = 2e-6f;

    /// <summary>In at 0.5, and in-out at 0.25: worked out by hand from the textbook form of each curve.</summary>
    [Theory]
    [InlineData(2, 0.292893f, 0.146447f)]
    [InlineData(5, 0.25f, 0.125f)]
    [InlineData(8, 0.125f, 0.0625f)]
    [InlineData(11, 0.0625f, 0.03125f)]
    [InlineData(14, 0.03125f, 0.015625f)]
    [InlineData(17, 0.03125f, 0.015625f)]
    [InlineData(20, 0.133975f, 0.066987f)]
    [InlineData(23, -0.015625f, 0.011969f)]
    [InlineData(26, -0.087698f, -0.099682f)]
    [InlineData(29, 0.234375f, 0.117188f)]
    public void Curves_go_through_their_known_points(int first, float half, float quarterJoined)
    {
        Assert.Equal(half, Easing.Evaluate((Ease)first, 0.5f), Near);
        // The out curve is the in curve turned about the centre, and the joined one is symmetric
        // about it. Mostly its first quarter is half of the in curve's middle, as 0.25 gives
        // 0.125, but rows 23 and 26 differ and need their own number.
        Assert.Equal(1 - half, Easing.Evaluate((Ease)(first + 1), 0.5f), Near);
        Assert.Equal(0.5f, Easing.Evaluate((Ease)(first + 2), 0.5f), Near);
        Assert.Equal(quarterJoined, Easing.Evaluate((Ease)(first + 2), 0.25f), Near);
        Assert.Equal(1 - quarterJoined, Easing.Evaluate((Ease)(first + 2), 0.75f), Near);
    }

    /// <summary>
    /// Number 0 slows down like 6 does, with 1 - 0.25 = 0.75 half way; the others run straight.
    /// </summary>
    [Theory]
    [InlineData(0, 0.75f)]
    [InlineData(1, 0.5f)]
    [InlineData(32, 0.5f)]
    [InlineData(33, 0.5f)]
    [InlineData(34, 0.5f)]
    [InlineData(35, 0.5f)]
    public void Numbers_without_a_curve_of_their_own_have_a_stand_in(int ease, float half) =>
        Assert.Equal(half, Easing.Evaluate((Ease)ease, 0.5f));

    [Fact]
    public void Every_curve_starts_and_ends_exactly()
    {
        for (var ease = (Ease)0; ease <= (Ease)35; ease++)
        {
            // Times outside 0 to 1 are held to the ends, even for curves that overshoot in
            // between.
            Assert.Equal((0, 0), (Easing.Evaluate(ease, 0), Easing.Evaluate(ease, -1)));
            Assert.Equal((1, 1), (Easing.Evaluate(ease, 1), Easing.Evaluate(ease, 2)));
        }
    }
}
