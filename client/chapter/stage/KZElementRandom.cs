using Engine;

namespace KZ;

/// <summary>
/// The one random sequence of the chapters: maps, elements, drops and lightning all draw from it, in the order of their calls.
/// It goes on through the whole run, so that the same play gives the same run.
/// </summary>
public static class KZElementRandom
{
    const uint FixedSeed = 1990;

    static State s_state = new();

    static KZElementRandom() => Game.Ended += static () => s_state = new();

    public static MersenneTwister mtRandom => s_state.Random;

    /// <summary>Shared: its users reset it first.</summary>
    public static RndWeightGenerator weightGenerator => s_state.Picker;

    sealed class State
    {
        public readonly MersenneTwister Random;
        public readonly RndWeightGenerator Picker;

        public State()
        {
            Random = new(FixedSeed);
            Picker = new(Random);
        }
    }
}
