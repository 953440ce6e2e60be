using Xunit;

namespace Tests.engine.objects;

/// <summary>
/// Many more are played manually when the life of objects changes: RANDOM_RUNS=20000 ./test RandomRun.
/// One is repeated with RANDOM_RUN_SEED=7 RANDOM_RUNS=1 ./test RandomRun.
/// </summary>
public class RandomRunTests
{
    [Fact]
    public void Random_operations_from_inside_every_step_break_no_promise() => SeededRuns.Play("RANDOM_RUN", seed =>
    {
        if (RandomRun.Play(seed) is { } report) Assert.Fail(report);
    });
}
