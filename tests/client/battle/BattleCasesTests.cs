using System;
using System.IO;
using System.Linq;
using Engine;
using Xunit;

namespace Tests.client.battle;

/// <summary>
/// Plays the battles below the folder "cases" and compares their turns. With BATTLE_CASES in the environment it plays those of that folder
/// instead, and writes their turns beside them.
/// </summary>
public sealed class BattleCasesTests(SamplePackage sample) : IClassFixture<SamplePackage>
{
    static readonly string s_project = Path.GetDirectoryName(SamplePackage.Source)!;

    /// <summary>The project's own cases.</summary>
    internal static readonly string Own = Path.Join(s_project, "tests/client/battle/cases");

    static readonly string? s_others = Environment.GetEnvironmentVariable("BATTLE_CASES");

    static readonly string s_folder = s_others is null ? Own : Path.GetFullPath(s_others, s_project);

    public static TheoryData<string> Names => [.. BattleCase.Below(s_folder)];

    [Theory]
    [MemberData(nameof(Names))]
    public void A_battle_goes_as_its_rules_say(string name)
    {
        var battle = new BattleCase(s_folder, name);
        using var run = new BattleRun(sample, battle);
        var turns = run.Play(battle);
        if (s_others is not null)
        {
            battle.Turns = turns;
            return;
        }
        AssertTurns(battle, turns);
        Assert.True(run.Complaints.Length == 0, $"{name} logs:\n{string.Join('\n', run.Complaints)}");
    }

    /// <summary>With a number of frames a second, and optionally with a look at the details before each choice.</summary>
    [Theory]
    [InlineData(15, false)]
    [InlineData(144, false)]
    [InlineData(30, true)]
    public void Neither_frames_nor_open_panels_change_a_battle(int frames, bool looks)
    {
        var battle = new BattleCase(Own, "Deaths");
        using var run = new BattleRun(sample, battle, 1f / frames);
        var finger = new Finger(run);
        AssertTurns(battle, run.Play(battle, looks ? Look : null));

        void Look()
        {
            finger.Tap("Hero/HeadPic");
            finger.Wait(1);
            finger.Tap("Details/Close");
        }
    }

    static void AssertTurns(BattleCase battle, string[] turns) =>
        Assert.True(battle.Turns.SequenceEqual(turns), $"{battle.Name} went otherwise:\n{string.Join('\n', turns)}");
}
