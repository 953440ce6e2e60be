using System;
using System.Collections.Generic;
using Engine;
using KZ;
using Veltra.Framework.Lua;
using Xunit;

namespace Tests.client.battle;

/// <summary>
/// Many battles in one run of the game, each made and played at random. BATTLE_SOAK in the environment is their number, and
/// BATTLE_SOAK_SEED the seed of the first one.
/// </summary>
public sealed class BattleSoakTests(SamplePackage sample) : ArenaGame(sample)
{
    /// <summary>More battles are spread over several runs, so that a failure is soon repeated.</summary>
    const int MostInRun = 100;

    /// <summary>After this many battles everything that is kept for the whole run has been loaded.</summary>
    const int WarmUp = 20;

    /// <summary>The first seed and the number of battles of each run.</summary>
    public static TheoryData<int, int> Runs
    {
        get
        {
            int first = Number("BATTLE_SOAK_SEED", 1), count = Number("BATTLE_SOAK", 30);
            TheoryData<int, int> runs = [];
            for (int done = 0; done < count; done += MostInRun) runs.Add(first + done, Math.Min(count - done, MostInRun));
            return runs;
        }
    }

    [Theory]
    [MemberData(nameof(Runs))]
    public void No_battle_hangs_or_leaves_anything_to_the_next(int first, int count)
    {
        Living? kept = null;
        using var abilities = new AbilityCounter();
        for (int battle = 1; battle <= count; battle++)
        {
            try
            {
                Play(first + battle - 1);
            }
            catch (Exception fault)
            {
                throw new InvalidOperationException(
                    $"The last battle of BATTLE_SOAK_SEED={first} BATTLE_SOAK={battle} fails: {fault.Message}", fault);
            }
            if (battle == WarmUp) kept = CountRemains();
        }
        if (count <= WarmUp) return;
        Assert.Equal(kept, CountRemains());
        Assert.Empty(abilities.Unused);
    }

    static int Number(string variable, int otherwise) =>
        int.TryParse(Environment.GetEnvironmentVariable(variable), out int number) ? number : otherwise;

    void Play(int seed)
    {
        new SoakBattle(Game, seed, EnterArena).Play(static (id, slot) => Attach(id, slot, isMain: slot == 0));
        Game.Log.Clear();
    }

    /// <summary>What is alive after a battle in a new scene with new scripts, because some battles have replaced theirs.</summary>
    Living CountRemains()
    {
        LuaScriptMgr.Instance.ReStart();
        EnterArena();
        // The first one makes the scripts load their modules.
        Play(seed: 0);
        Play(seed: 0);
        var counts = Living.Count(Game);
        Play(seed: 0);
        Assert.Equal(counts, Living.Count(Game));
        return counts;
    }

    /// <summary>Finds out which abilities are never applied to anybody.</summary>
    sealed class AbilityCounter : IDisposable
    {
        readonly Dictionary<string, KZBattleAbility.AbilityDelegate> _handlers, _before;

        public AbilityCounter()
        {
            KZBattleAbility.InitFunctions();
            _handlers = Living.Kept<Dictionary<string, KZBattleAbility.AbilityDelegate>>(typeof(KZBattleAbility), "_abilityDelegates");
            _before = new(_handlers);
            Unused = [.. _handlers.Keys];
            foreach (var (name, handler) in _before)
            {
                _handlers[name] = (ref ret, source, target, context, param, extraParam, multiplier) =>
                {
                    Unused.Remove(name);
                    handler(ref ret, source, target, context, param, extraParam, multiplier);
                };
            }
        }

        public HashSet<string> Unused { get; }

        public void Dispose()
        {
            foreach (var (name, handler) in _before) _handlers[name] = handler;
        }
    }
}
