using System;
using System.Collections.Generic;
using System.Linq;
using Xunit;

namespace Tests.engine.objects;

/// <summary>
/// Many more are played by hand when the life of objects changes: RANDOM_RUNS=20000 ./test RandomRun.
/// One is repeated with RANDOM_RUN_SEED=7 RANDOM_RUNS=1 ./test RandomRun.
/// </summary>
public class RandomRunTests
{
    [Fact]
    public void Random_operations_from_inside_every_step_break_no_promise()
    {
        var first = int.Parse(Environment.GetEnvironmentVariable("RANDOM_RUN_SEED") ?? "1");
        var count = int.Parse(Environment.GetEnvironmentVariable("RANDOM_RUNS") ?? "400");
        var failures = new List<(int Seed, string Report)>();
        foreach (var seed in Enumerable.Range(first, count))
            if (RandomRun.Play(seed) is { } report) failures.Add((seed, report));
        if (failures.Count == 0) return;

        var seeds = string.Join(", ", failures.Take(20).Select(failure => failure.Seed));
        var shortest = failures.MinBy(failure => failure.Report.Length);
        Assert.Fail($"{failures.Count} of {count} runs failed, seeds {seeds}.\nRANDOM_RUN_SEED={shortest.Seed}: {shortest.Report}");
    }
}
