/*
 * A sign-out is played in a level, in a battle and during loads, and the next player must then get
 * from the title into a new journey. SetOut goes from the title into a level, and Fight goes on
 * from there to a turn in a battle. The second test takes the same way once and checks that no
 * static still holds the run.
 */
using Engine;
using KZ;
using Player;
using Xunit;

namespace Tests.player;

/// <summary>Journeys that are broken off, from the sign-in on.</summary>
public sealed class JourneyEndTests(SamplePackage sample) : IClassFixture<SamplePackage>
{
    [Theory]
    [InlineData(GameStateId.Level)]
    [InlineData(GameStateId.Battle)]
    [InlineData(GameStateId.Loading)]
    public void A_sign_out_ends_a_journey_and_the_next_player_can_set_out(GameStateId where)
    {
        using Road road = new(sample, "nothing") { IsDebug = false };
        road.Start().ToTitle();
        SetOut(road);
        // A finger with its own pointer, so that an item is still held down when the sign-out
        // comes in a battle.
        Finger holding = new(road, pointer: 1);
        if (where == GameStateId.Battle)
        {
            Fight(road);
            road.Press("Hero/Bag");
            road.Until(static () => Finger.Reach("Items/Nettles") is not null);
            holding.Press("Items/Nettles");
            road.Wait(1);
        }
        TWSDKAgent.GetInstance()!.Logout();
        road.Until(() =>
        {
            // A load that begins in every frame also begins in the one in which the start screen comes.
            if (where == GameStateId.Loading) GameStateMgr.GoGameState(GameStateId.Level, withLoading: true);
            return Road.IsAtTitle;
        });
        if (where == GameStateId.Battle) holding.Release();
        Assert.Null(GameStateMgr.instance);
        // These are static, so what the first journey left in them would carry over into the next
        // one.
        Assert.Equal((false, false, 1f), (KZBattleStatus.IsInLevel, KZBattleStatus.isInBattle, Time.Scale));
        SetOut(road);
        Assert.Empty(road.Errors);
    }

    /// <summary>
    /// The road lives only inside this function, so it is disposed before the function returns.
    /// </summary>
    [Fact]
    public void After_a_battle_of_a_journey_no_static_remembers_the_run() => Statics.AssertForgottenAfter(sample, static package =>
    {
        using Road road = new(package, "nothing") { IsDebug = false };
        road.Start().ToTitle();
        SetOut(road);
        Fight(road);
    });

    static void SetOut(Road road)
    {
        road.Press("SignIn", "Enter", "Journey", "SetOut");
        road.Until(static () => KZBattleStatus.IsInLevel && SceneObject.FindFirst<UILevelControl>());
        road.Wait(1);
    }

    static void Fight(Road road)
    {
        GameStateMgr.GoGameState(GameStateId.Battle, withLoading: false);
        Assert.True(new BattlePlayer(road.Game).AwaitTurn(static () => Application.HasQuit));
    }
}
