/*
 * Checks that Chance repeats its numbers for a given seed, that the shared instance starts over
 * with each run of the game, and that draws are spread evenly over ranges, circles and spheres.
 * The seeds are fixed, so the statistical checks see the same draws each time.
 */
using System;
using System.IO;
using System.Linq;
using Engine;
using Xunit;

public class ChanceTests
{
    const int Draws = 20000;

    [Fact]
    public void SameSeedSameRun()
    {
        float[] Run(int seed)
        {
            var chance = new Chance(seed);
            return [.. Enumerable.Range(0, 20).Select(_ => chance.Value())];
        }
        Assert.Equal(Run(3), Run(3));
        Assert.NotEqual(Run(3), Run(4));
    }

    [Fact]
    public void EachRunOfTheGameSharesTheSameNumbers()
    {
        var folder = Directory.CreateTempSubdirectory();
        float[] Run()
        {
            Game.Start(new() { DataFolder = folder.FullName });
            float[] drawn = [Chance.Shared.Value(), Chance.Shared.Value()];
            Game.End();
            return drawn;
        }
        try
        {
            // This run is thrown away, so that both compared runs start from a data folder that
            // has been used before.
            Run();
            Assert.Equal(Run(), Run());
        }
        finally
        {
            folder.Delete(true);
        }
    }

    [Fact]
    public void WholeNumbersCoverTheirRangeEvenly()
    {
        var chance = new Chance(1);
        var counts = new int[5];
        // The upper end is excluded, so the values are -2 to 2 and the indexes 0 to 4. Each should
        // come up about 4000 times, give or take a tenth.
        for (var i = 0; i < Draws; i++) counts[chance.Range(-2, 3) + 2]++;
        Assert.All(counts, count => Assert.InRange(count, Draws / 5 * 0.9, Draws / 5 * 1.1));
        // An empty or reversed range gives its lower argument.
        Assert.Equal(4, chance.Range(4, 4));
        Assert.Equal(4, chance.Range(4, 1));
        // The width of this range doesn't fit into an int.
        Assert.InRange(chance.Range(int.MinValue, int.MaxValue), int.MinValue, int.MaxValue - 1);
    }

    [Fact]
    public void PointsFillCircleAndSphereEvenly()
    {
        var chance = new Chance(2);
        int inner = 0, innerCircle = 0;
        Vector3 sum = default;
        for (var i = 0; i < Draws; i++)
        {
            var point = chance.InSphere();
            var flat = chance.InCircle();
            var surface = chance.OnSphere();
            Assert.True(point.Length < 1.00001f && flat.Length < 1.00001f && MathF.Abs(surface.Length - 1) < 1e-5f);
            if (point.Length < 0.5f) inner++;
            if (flat.Length < 0.5f) innerCircle++;
            // The three squares add up to 1 on the unit sphere, so each averages a third if no
            // direction is favoured.
            sum += new Vector3(surface.x * surface.x, surface.y * surface.y, surface.z * surface.z);
        }
        // Half the radius holds an eighth of a sphere and a quarter of a circle.
        Assert.InRange(inner / (float)Draws, 0.115f, 0.135f);
        Assert.InRange(innerCircle / (float)Draws, 0.235f, 0.265f);
        Assert.True(Vector3.Distance(sum / Draws, Vector3.One / 3) < 0.02f, $"uneven surface: {sum / Draws}");
    }
}
