using System;
using Xunit;

namespace Tests.player;

/// <summary>
/// Plays the game as somebody who does everything wrong. MONKEY in the environment is the number of runs, MONKEY_SEED the seed of the first
/// one, and MONKEY_FRAMES the length of each.
/// </summary>
public sealed class MonkeyTests(SamplePackage sample) : IClassFixture<SamplePackage>
{
    /// <summary>Comes early to a battle of the journey, in which some have fallen before, and to a skirmish.</summary>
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
            throw new InvalidOperationException($"MONKEY_SEED={seed} fails in frame {monkey.Frame}: {fault.Message}\n{monkey.Notes}", fault);
        }
    }

    static int Number(string variable, int otherwise) => int.TryParse(Environment.GetEnvironmentVariable(variable), out int number) ? number : otherwise;
}
