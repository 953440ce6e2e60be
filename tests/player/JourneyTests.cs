/*
 * Three journeys are played from the menu, one to be won, one to be lost and one broken off by a
 * sign-out, with a skirmish after the first. The test itself is the stepper handed to Traveller
 * and BattlePlayer, so the frames they step are counted and every tenth is searched for level
 * steps, weather and night. What remains in the menu is compared with the state before the first
 * journey.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.Scenes;
using KZ;
using Player;
using Xunit;

namespace Tests.player;

/// <summary>The menu's journey, played to its ends, with a skirmish in between.</summary>
public sealed class JourneyTests(SamplePackage sample) : IClassFixture<SamplePackage>, IFrameStepper, IDisposable
{
    /// <summary>
    /// A limit for each journey, since Travel sets the count back to zero. The skirmish goes on
    /// counting from the journey before it.
    /// </summary>
    const int MostFrames = 100_000;

    readonly Road _road = new(sample, "nothing");
    readonly List<string> _told = [], _beginnings = [];
    readonly HashSet<string> _seen = [];
    int _frames;

    public void Dispose() => _road.Dispose();

    void IFrameStepper.Step()
    {
        _road.Game.Step();
        _frames++;
        // What shows for fewer than ten frames can be missed.
        if (_frames % 10 == 0) Look();
    }

    [Fact]
    public void Journeys_and_skirmishes_follow_one_another()
    {
        _road.Start().ToTitle();
        _road.Press("SignIn", "Enter");
        _road.Until(() => Finger.Reach("Journey") is not null);
        string before = Remains();

        Travel(wins: true);
        string[] shown = ["KZLevelTrigger", "KZLevelBattle", "KZLevelDragButton", "KZLevelTrade", "KZLevelDialogue", "KZLevelChoice",
            "KZLevelAltar", "KZLevelReel", "rain", "snow", "night"];
        Assert.Empty(shown.Except(_seen));
        Assert.Equal(before, Remains());

        _road.Press("Skirmish", "Toads");
        Assert.True(new BattlePlayer(this).Fight(IsOver));
        _road.Press("Take", "Back");

        Travel(wins: false);
        Assert.Equal(before, Remains());

        // The var pattern also matches null, so it is the second test of hero that guards
        // curFloor.
        Travel(wins: true, until: static () => KZEntityMgr.getInstance.GetHero() is var hero && hero && hero.curFloor == 2);
        // The three journeys must begin alike, with the same health, coins, hour and place. Single
        // also fails if no beginning was noted.
        Assert.Single(_beginnings.Distinct());
        TWSDKAgent.GetInstance()!.Logout();
        _road.Until(() => Road.IsAtTitle);
        _road.Press("SignIn", "Enter");
        _road.Until(() => Finger.Reach("Journey") is not null);
        Assert.Equal(before, Remains());
        // The only errors come from the login screen's development client, which finds no server.
        Assert.All(_road.Errors, static error => Assert.Contains("SubThread finished", error));
    }

    void Travel(bool wins, Func<bool>? until = null)
    {
        _frames = 0;
        bool hasBegun = false;
        // The beginning is noted first, and until is asked only once that has happened. If until
        // is null, the comparison with true gives false and the journey isn't stopped early.
        string? fault = new Traveller(this, _told.Add).Travel(wins, IsOver, () => NoteBeginning() && until?.Invoke() == true);
        Assert.True(fault is null, $"{fault}\n{string.Join('\n', _told)}\n{string.Join('\n', _road.Errors)}");

        bool NoteBeginning()
        {
            var hero = KZEntityMgr.getInstance.GetHero();
            // One note a journey, taken when the hero exists and "Frame/Right" can be reached;
            // before that the answer is false.
            if (hasBegun || !hero || Finger.Reach("Frame/Right") is null) return hasBegun;
            var members = KZDataModelMgr.getInstance.CharacterModel.matesList;
            string party = string.Join(' ', members.Select(static member => $"{member.iCharacterID}:{member.runtimeData.iCurHp}"));
            _beginnings.Add($"{party}, {KZLocalData.bagCurrency.lCoin} coins, {AppHelper.gameWorldHour} h, {hero.Transform.Position}");
            return hasBegun = true;
        }
    }

    bool IsOver() => Application.HasQuit || _frames > MostFrames;

    void Look()
    {
        foreach (var step in SceneObject.FindAll<KZLevelEventBase>()) _seen.Add(step.GetType().Name);
        if (SceneObject.FindAll<Rain>().Any(static rain => rain.Enabled)) _seen.Add("rain");
        if (SceneObject.FindAll<Snow>().Any(static snow => snow.Enabled)) _seen.Add("snow");
        // The hours 20 and 4 themselves don't count as night.
        if (AppHelper.gameWorldHour is > 20 or < 4) _seen.Add("night");
    }

    /// <summary>The time scale and the number of objects in the menu, to see whether a journey leaves anything behind.</summary>
    static string Remains()
    {
        // Inactive objects count too, so a panel that is merely hidden still shows as left behind.
        // The roots are sorted below, so their order in the scene makes no difference.
        var roots = SceneManager.AllRoots().Select(static root => $"{root.Name} {root.GetAllBelow<Transform>(inactive: true).Length}");
        return $"time x{Time.Scale}, {string.Join(", ", roots.Order())}";
    }
}
