using System;
using Xunit;

namespace Tests.player;

/// <summary>
/// Plays the game at random. The environment variable MONKEY sets the number of runs, MONKEY_SEED the seed of the first one, and
/// MONKEY_FRAMES the length of each.
/// </summary>
public sealed class MonkeyTests(SamplePackage sample) : IClassFixture<SamplePackage>
{
    /// <summary>With this seed the run soon gets to a skirmish, and to a battle of the journey after some heroes have fallen.</summary>
    const int EventfulSeed = 3230;

    public static TheoryData<int> Seeds
    {
        get
        {
            TheoryData<int> seeds = [];
            for (int i = 0; i < Number("MONKEY", 1); i++) seeds.Add(Number("MONKEY_SEED", EventfulSeed) + i);
            return seeds;
        }
    }

    [Theory]
    [MemberData(nameof(Seeds))]
    public void Whatever_is_pressed_the_game_goes_on(int seed)
    {
        using Monkey monkey = new(sample, seed, Number("MONKEY_FRAMES", 4_000));
        try
        {
            monkey.Play();
        }
        catch (Exception fault)
        {
            var report = $"MONKEY_SEED={seed} fails in frame {monkey.Frame}: {fault.Message}\n{monkey.Notes}";
            throw new InvalidOperationException(report, fault);
        }
    }

    static int Number(string variable, int otherwise) =>
        int.TryParse(Environment.GetEnvironmentVariable(variable), out int number) ? number : otherwise;
}
