/*
 * Fixes the exact numbers that the random helpers draw from a seeded Mersenne Twister. Since a
 * seed determines all later draws, the tests check how many draws a helper takes as well as its
 * results. Expected values were chosen for the seeds used here, so another seed needs new ones.
 */
using System;
using System.Linq;
using KZ;
using Xunit;

namespace Tests;

public class RandomTests
{
    [Fact]
    public void The_generator_is_the_standard_one()
    {
        var generator = new MersenneTwister(5489);
        uint[] drawn = Draw(10_000, generator.NextUInt32);
        Assert.Equal((3499211612, 4123659995), (drawn[0], drawn[^1]));
        Assert.Throws<ArgumentOutOfRangeException>(() => generator.Next(-1));
    }

    [Theory]
    [InlineData(1988, 3840, 4026, 2261)]
    [InlineData(1990, 7219, 1682, 775)]
    public void Battles_and_chapters_begin_with_known_numbers(uint seed, params int[] expected)
    {
        var generator = new MersenneTwister(seed);
        Assert.Equal(expected, Draw(3, () => RandomHelper.MTRandom10000(generator)));
    }

    // The first draws of this seed are 0.7219, 0.1682 and 0.0775 of the range.
    [Fact]
    public void Each_helper_takes_one_draw_also_from_an_empty_range()
    {
        // The upper end is excluded: 0.7219 of 20 is 14, and -5 + 14 = 9.
        Check(9, g => RandomHelper.MTRandomInt(-5, 15, g));
        Check(4, g => RandomHelper.MTRandomInt(4, 4, g));
        // Only whole steps are added to the lower end, so the result is 0.5 + 7, and a range
        // narrower than 1 always gives its start.
        Check(7.5f, g => RandomHelper.MTRandomFloat(0.5f, 11, g));
        Check(1, g => RandomHelper.MTRandomFloat(1, 1.9f, g));
        Check(7219 * 0.0001f, RandomHelper.MTRandom1);
        Check(-1, g => new RndWeightGenerator(g).RandomResult());

        static void Check(float expected, Func<MersenneTwister, float> draw)
        {
            var generator = new MersenneTwister(1990);
            // The order inside the tuple matters: the helper draws first, then the count is read,
            // and the last call proves that the second number comes next.
            Assert.Equal((expected, 1, 1682), (draw(generator), generator.Draws, generator.Next(10_000)));
        }
    }

    [Fact]
    public void A_drawn_number_is_replaced_by_the_last_one_left()
    {
        var generator = new MersenneTwister(1988);
        // Refused and empty requests must not draw, or the numbers expected below would shift.
        Assert.All(new[] { (4, 3), (-1, 3), (0, -1) }, asked => Assert.Null(RandomHelper.GetRandom(asked.Item1, asked.Item2, generator)));
        Assert.Empty(RandomHelper.GetRandom(0, 5, generator)!);
        // Of ten numbers index 3 is drawn, and 9, the last, takes its place. Of nine, index 3
        // comes again and gives 9, and of eight, index 1 gives 1.
        Assert.Equal([3, 9, 1], RandomHelper.GetRandom(3, 10, generator)!);
        Assert.Equal(Enumerable.Range(0, 50), RandomHelper.GetRandom(50, 50, generator)!.Order());
    }

    [Fact]
    public void The_weighted_pick_favours_the_first_item()
    {
        var (picker, twin) = (new RndWeightGenerator(new(7)), new MersenneTwister(7));
        picker.AppendWeight('X', 100);
        picker.Reset();
        foreach (var (id, weight) in new[] { ('A', 3), ('B', 5), ('C', 2) }) picker.AppendWeight(id, weight);
        // Weights 3, 5 and 2 act as 4, 5 and 1, because a roll from 0 to 9 equal to a running sum
        // still belongs to that item. X is gone after the reset.
        Assert.Equal(Draw(200, () => "AAAABBBBBC"[twin.Next(10)]), Draw(200, () => (char)picker.RandomResult()));
    }

    static T[] Draw<T>(int count, Func<T> next) => [.. Enumerable.Range(0, count).Select(_ => next())];
}
