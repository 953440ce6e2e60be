/*
 * Plays whole fights through the menu as a user would, by pressing named controls and reading
 * texts off the screen. A Road drives the game: each test starts it, goes to the title and signs
 * in before it chooses a foe, and BattlePlayer takes over where turns must be awaited or fought.
 * Outcomes are read as texts such as "Toads/Result", and conditions are polled with Until because
 * the game moves on frame by frame. xUnit makes a new instance, and so a new Road, for each test
 * and disposes of it afterwards.
 */
using System;
using System.Linq;
using Engine;
using KZ;
using Player;
using Xunit;

namespace Tests.player;

/// <summary>The menu's fights, from the sign-in on.</summary>
public sealed class SkirmishTests(SamplePackage sample) : IClassFixture<SamplePackage>, IDisposable
{
    readonly Road _road = new(sample, "nothing");

    static KZGameBattleMgr Battle => KZGameBattleMgr.getInstance;

    public void Dispose() => _road.Dispose();

    [Fact]
    public void A_win_fills_the_bag_a_loss_leads_back_and_new_scripts_can_fight_again()
    {
        _road.Start().ToTitle();
        _road.Press("SignIn", "Enter", "Skirmish", "Toads");
        Assert.True(new BattlePlayer(_road.Game).Fight(() => Application.HasQuit));
        _road.Until(() => Road.Text("Drops/BattleDrop/Name") is { Length: > 0 });
        var item = Road.Text("Drops/BattleDrop/Name");
        _road.Press("Take");
        _road.Until(() => Road.Text("Toads/Result")?.Contains("Won") == true);

        _road.Press("Snuffer");
        AwaitTurn();
        _road.Wait(0.5f);
        _road.Press("Hero/Bag");
        _road.Until(() => Road.Text($"{item}/Count") is not null);
        Assert.Equal("3", Road.Text($"{item}/Count"));
        // The heroes are copied to an array first, so that a hero who leaves the dictionary on
        // losing his health can't break the loop.
        foreach (var hero in Battle.SelfRoundPlayers.Values.ToArray()) hero.runData.ReduceHp(1000);
        _road.Press("GiveUp");
        _road.Until(() => Road.Text("Snuffer/Result")?.Contains("Lost") == true);

        _road.Press("Back", "Account", "SignOut", "SignIn", "Enter", "Skirmish", "Ferry");
        AwaitTurn();
        _road.Press("Leave");
        _road.Until(() => Finger.Reach("Stay") is not null);
        // Escape closes the question without ending the fight, which is why Leave has to be
        // pressed once more before CallOff.
        new Finger(_road).Key(KeyCode.Escape);
        _road.Until(() => !SceneObject.Find("Leaving"));
        _road.Press("Leave", "CallOff");
        _road.Until(() => Road.Text("Ferry/Result") == "Called off");
        // The menu's music waits for the jingle that ends a fight.
        _road.Press("Back");
        _road.Wait(6);
        Assert.NotEqual((0, 0), Mixer.Peak);
        Assert.Empty(_road.Errors);
    }

    [Fact]
    public void Results_outlast_the_run_and_the_back_key_leads_back()
    {
        _road.Start().ToTitle();
        _road.Press("SignIn", "Enter", "Skirmish", "Ferry");
        AwaitTurn();
        _road.Press("Leave", "CallOff");
        _road.Until(() => Road.Text("Ferry/Result") == "Called off");

        // This starts a second run on the same Road, so the result read below must have been kept
        // outside the first run.
        _road.Start().ToTitle();
        _road.Press("SignIn", "Enter", "Skirmish");
        _road.Until(() => Road.Text("Ferry/Result") == "Called off" && Finger.Reach("Back") is not null);
        new Finger(_road).Key(KeyCode.Escape);
        _road.Press("Journey");
        _road.Until(() => Finger.Reach("Back") is not null);
        new Finger(_road).Key(KeyCode.Escape);
        _road.Press("Account");
        Assert.Empty(_road.Errors);
    }

    [Fact]
    public void An_unknown_foe_or_place_is_logged_and_the_fight_can_be_chosen_and_fought()
    {
        _road.Start().ToTitle();
        // The rows are changed before the skirmish is opened, so that the fight is built from
        // them. Of the two character numbers, 999 must be logged as a missing row; for 0 nothing
        // is asserted.
        ScriptGame.Host.luaState!.Eval("""
            local foes = require "Rows" "SDChapterMonster"
            foes["102"].CharactID, foes["103"].CharactID = 0, 999
            require("skirmish.Encounters")[1].place = "Harbor"
            """);
        _road.Press("SignIn", "Enter", "Skirmish", "Toads", "Leave", "CallOff");
        _road.Until(() => Road.Text("Toads/Result") == "Called off");
        Assert.Contains("SDCharacter has no row 999", _road.Errors);
        Assert.Contains(_road.Errors, static error => error.Contains("Places/Harbor.prefab"));
    }

    void AwaitTurn() => Assert.True(new BattlePlayer(_road.Game).AwaitTurn(() => Application.HasQuit));
}
