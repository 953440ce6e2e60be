/*
 * Runs level events from start to end through the level event manager and checks what they leave
 * behind. Place builds an element that carries one event, FireEvent starts it, and each Tick
 * advances the manager and then the game by a frame. While an event plays, bLevelEventPlaying
 * tells whether the hero is held, and both tests use it to see that the event has let go.
 */
using System.Linq;
using Engine;
using Engine.UI;
using KZ;
using Xunit;

namespace Tests;

/// <summary>What level events do with their views.</summary>
public sealed class LevelEventViewTests(SamplePackage sample) : LevelViewGame(sample)
{
    static bool IsHeroHeld => KZCtrlAdaptor.getInstance.bLevelEventPlaying;

    [Theory]
    [InlineData(0, false)]
    [InlineData(1, true)]
    public void A_line_can_leave_the_hero_and_her_controls_free(int characterMoveable, bool isFree)
    {
        var line = new SDLevelDialogue { DialogueText = "Not so fast!", CharacterMoveable = characterMoveable };
        SDLevelDialogue.GetStrEleMap()!["Line"] = line;
        // An extra button directly on the root canvas stands for the player's controls:
        // Finger.Reach gives null while a view covers it.
        var control = EngineUtils.AddChild(UIManager.getInstance.RootCanvas!.Object, null);
        control.Add<Image>();
        control.Add<Button>();
        var element = Place(KZNextEvent.Type.Dialogue, "Line");

        element.FireEvent();
        Tick();
        Assert.Equal((isFree, isFree), (!IsHeroHeld, Finger.Reach(control) is not null));
        // The first tap completes the text that is still being written, the second closes the
        // line.
        Tap("Box");
        Tap("Box");
        Tick();
        Assert.Equal((false, true), (IsHeroHeld, Finger.Reach(control) is not null));
    }

    [Fact]
    public void A_trader_keeps_the_offer_until_the_journey_ends()
    {
        var trades = SDLevelTrade.GetStrEleMap()!;
        // A clone is changed, so the row that the table already holds keeps its values.
        var stall = SDLevelTrade.CloneOne((SDLevelTrade)trades.Values.First());
        stall.NextType = 0;
        trades["Stall"] = stall;
        var element = Place(KZNextEvent.Type.Trade, "Stall");
        var offer = Visit();
        // Equal offers alone could be luck. The unchanged count of draws proves that the second
        // visit took no random number.
        long draws = KZElementRandom.mtRandom.Draws;
        Assert.Equal(offer, Visit());
        Assert.Equal(draws, KZElementRandom.mtRandom.Draws);
        KZLevelTrade.ClearAllCargoInfo();
        Assert.NotEqual(offer, Visit());

        object?[] Visit()
        {
            element.FireEvent();
            Tick();
            var view = SceneObject.FindFirst<UITrade>()!;
            view.OnClickClose();
            // The event doesn't end in the call that closes the view, so a few ticks are allowed.
            // The next visit must not begin while the hero is still held.
            for (int frame = 0; frame < 10 && IsHeroHeld; frame++) Tick();
            Assert.False(IsHeroHeld);
            // The goods are copied to an array, so that offers are compared item by item.
            return [.. view.cargoList.datas!];
        }
    }

    static KZElement Place(KZNextEvent.Type type, string id)
    {
        var element = new SceneObject("Element").Add<KZElement>();
        element.InitEvent(new() { ID = 1, NextType = (int)type, NextID = id }, new(1, 0, Vector3.Zero));
        return element;
    }

    void Tick()
    {
        KZLevelEventManager.getInstance.Tick(TestGame.Frame);
        Game.Step();
    }
}
