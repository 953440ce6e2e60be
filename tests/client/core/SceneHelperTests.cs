/*
 * Time, delayed calls, event agents and object lifetimes are checked by stepping the game a known
 * number of frames. xUnit makes a new instance of the class for each test, so each one starts with
 * a fresh game. The clock and callback tests must call InitHelper first, as AppHelper's time
 * stands still until then.
 */
using System;
using Engine;
using KZ;
using Xunit;
using static KZ.KZSceneEventType;

namespace Tests;

public sealed class SceneHelperTests : IDisposable
{
    readonly TestGame _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void The_clocks_stand_until_the_helper_is_set_up_and_the_world_drops_what_is_left_of_an_hour()
    {
        _game.Step(4, 0.25f);
        Assert.Equal(0, AppHelper.time);
        Time.Scale = 3;
        AppHelper.InitHelper(new SceneObject());
        AppHelper.gameWorldZeroBaseOffset = 23;
        // The world's clock steps every 1.25 s from here, so the first hour ends at 61 s and the second no earlier than at 121 s.
        _game.Step(239, 0.25f);
        // The 239 steps are 59.75 s, and the second before the set-up is counted too, which gives
        // 60.75. The scale of 3 has no effect. The world runs 60 times as fast: 59.75 * 60 = 3585
        // s, one step short of an hour.
        Assert.Equal((60.75f, 0.25f, 3585, 23),
            (AppHelper.time, AppHelper.deltaTime, AppHelper.gameWorldZeroBasedTime, AppHelper.gameWorldHour));
        _game.Step(1, 0.25f);
        Assert.Equal((1, 0), (AppHelper.gameWorldZeroBasedHour, AppHelper.gameWorldHour));
        // An hour takes 240 steps, so this stops one step before the end of the 24th hour.
        _game.Step(23 * 240 - 1, 0.25f);
        Assert.Equal((0, 23), (AppHelper.gameWorldZeroBasedDay, AppHelper.gameWorldZeroBasedHour));
        _game.Step(1, 0.25f);
        Assert.Equal((1, 0), (AppHelper.gameWorldZeroBasedDay, AppHelper.gameWorldZeroBasedHour));
    }

    [Fact]
    public void A_delayed_callback_comes_at_once_or_in_the_next_frame()
    {
        AppHelper.InitHelper(new SceneObject());
        var heard = "";
        // Delays of 0 and 1 are called at once. Those of 10 and 2 both come in the next frame, in
        // the order in which they were requested, whatever their number.
        foreach (var frames in new[] { 10, 2, 1, 0 }) AppHelper.SharedDelayCallback(frames, () => heard += $"{frames} ");
        heard += "| ";
        _game.Step();
        Assert.Equal("1 0 | 10 2 ", heard);
    }

    [Fact]
    public void Agents_move_their_object_at_their_own_event_as_long_as_they_live()
    {
        var gate = new SceneObject();
        var (up, down) = (gate.Add<KZSceneEventTransformAgent>(), gate.Add<KZSceneEventTransformAgent>());
        up.offset = new(0, 5, 0);
        down.offset = new(0, -1, 0);
        down.evtType = _SCENE_EVT_EXIT_BATTLE;
        KZSceneEventType[] events =
            [_SCENE_EVT_ENTER_BATTLE, _SCENE_EVT_ENTER_BOSS_BATTLE, _SCENE_EVT_EXIT_BATTLE, _SCENE_EVT_ENTER_BATTLE];
        // The height goes 5, 5, 4, 9: the boss battle moves nothing, and only the second agent
        // hears the exit. The event after the first agent's destruction must leave it at 9.
        foreach (var evt in events) KZSceneEventMgr.getInstance.SendSceneEvent(evt);
        SceneObject.DestroyNow(up);
        KZSceneEventMgr.getInstance.SendSceneEvent(_SCENE_EVT_ENTER_BATTLE);
        Assert.Equal(9, gate.Transform.Position.y);
    }

    [Fact]
    public void An_object_with_a_lifetime_goes_after_two_seconds()
    {
        var spark = new SceneObject().Add<Destroy>().Object;
        // A default step is a thirtieth of a second, so the 60th step completes the two seconds.
        _game.Step(59);
        Assert.True(spark);
        _game.Step();
        Assert.False(spark);
    }
}
