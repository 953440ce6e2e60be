using System;
using System.Collections.Generic;
using System.Linq;
using Xunit;
using Xunit.Sdk;

namespace Tests;

/// <summary>
/// Many short random runs in one test. For a name like RANDOM_RUN, the environment variable RANDOM_RUNS sets their number and
/// RANDOM_RUN_SEED the seed of the first one.
/// </summary>
static class SeededRuns
{
    /// <summary>Plays all runs, and then fails with the seeds of those that threw and the shortest of their messages.</summary>
    public static void Play(string name, Action<int> play)
    {
        var first = int.Parse(Environment.GetEnvironmentVariable($"{name}_SEED") ?? "1");
        var count = int.Parse(Environment.GetEnvironmentVariable($"{name}S") ?? "400");
        var failures = new List<(int Seed, string Report)>();
        foreach (var seed in Enumerable.Range(first, count))
        {
            try { play(seed); }
            catch (Exception e) { failures.Add((seed, e is XunitException ? e.Message : e.ToString())); }
        }
        if (failures.Count == 0) return;

        var seeds = string.Join(", ", failures.Take(20).Select(failure => failure.Seed));
        var shortest = failures.MinBy(failure => failure.Report.Length);
        Assert.Fail($"{failures.Count} of {count} runs failed, seeds {seeds}.\n{name}_SEED={shortest.Seed}: {shortest.Report}");
    }
}
