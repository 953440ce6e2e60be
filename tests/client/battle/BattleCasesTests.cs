using System;
using System.IO;
using System.Linq;
using Xunit;

namespace Tests.client.battle;

/// <summary>
/// Plays the battles below the folder "cases" and compares their turns. With BATTLE_CASES in the environment it plays those of that folder
/// instead, and writes their turns beside them.
/// </summary>
public sealed class BattleCasesTests(SamplePackage sample) : IClassFixture<SamplePackage>
{
    static readonly string? s_others = Environment.GetEnvironmentVariable("BATTLE_CASES");

    static readonly string s_folder = s_others ?? Path.Join(SamplePackage.Source, "../tests/client/battle/cases");

    public static TheoryData<string> Names => [.. BattleCase.Below(s_folder).Select(battle => battle.Name)];

    [Theory]
    [MemberData(nameof(Names))]
    public void A_battle_goes_as_its_rules_say(string name)
    {
        var battle = BattleCase.Below(s_folder).First(battle => battle.Name == name);
        using var run = new BattleRun(sample, battle);
        var turns = run.Play(battle);
        if (s_others is null) Assert.Equal(battle.Turns, turns);
        else battle.Turns = turns;
    }
}
