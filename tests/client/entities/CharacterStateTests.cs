/*
 * Tests how a character's state machine chooses, enters, ticks and leaves its states, and what
 * those states do to clips, position, speed and buffs. Calls such as SetNextStateType and
 * MoveByDir request a change, and the next frame run by Step carries it out, so the tests request,
 * step and then check. The first step after a hero is made enters its first state, which is why
 * some frame counts include one extra. RecordingState takes the place of real states where the
 * order of the hooks matters.
 */
using System;
using System.Collections.Generic;
using Engine;
using KZ;
using Xunit;
using static KZ.KZCharacterState;
using static KZ.KZCharacterState.StateType;

namespace Tests;

public class CharacterStateTests(CharacterPackage package) : CharacterGame(package)
{
    /// <summary>
    /// Requests made before a step overwrite each other, so SKILL then MOVE enters MOVE. A pending
    /// death resists this: DIEING, MOVE, IDLE still enters DIEING. DEAD does replace DIEING, and a
    /// later DIEING doesn't undo it. With no request at all the hero enters IDLE. IDLE, BUSY and
    /// MOVE put their own clip over Attack, while the other three let it go on.
    /// </summary>
    [Theory]
    [InlineData(E_IDLE, "Common_Idle", new StateType[0])]
    [InlineData(E_MOVE, "Common_Move", new[] { E_SKILL, E_MOVE })]
    [InlineData(E_BUSY, "Common_Idle", new[] { E_BUSY })]
    [InlineData(E_SKILL, "Attack", new[] { E_SKILL })]
    [InlineData(E_DIEING, "Attack", new[] { E_DIEING, E_MOVE, E_IDLE })]
    [InlineData(E_DEAD, "Attack", new[] { E_DIEING, E_DEAD, E_DIEING })]
    public void The_last_request_counts_unless_death_is_pending(StateType entered, string shown, StateType[] requests)
    {
        var hero = Hero();
        hero.RunStateAnim("Attack", 0, doSetInput: true);
        foreach (var request in requests) hero.SetNextStateType(request);
        // Requests alone enter nothing: until the first step the current state reads as -1.
        Assert.Equal(-1, hero.GetCurStateType);
        Step();
        Assert.Equal((entered, shown), ((StateType)hero.GetCurStateType, Shown(hero.prefabTrans)));
    }

    [Fact]
    public void A_state_that_does_not_exist_is_ignored()
    {
        var hero = Hero();
        hero.SetNextStateType(6);
        hero.ForceSetState(-1);
        Step();
        AssertErrors("no state 6", "no state E_NONE");
        Assert.Equal((int)E_IDLE, hero.GetCurStateType);
    }

    [Fact]
    public void Hooks_run_in_order_and_a_dirty_transition_skips_the_exit()
    {
        var hero = Hero();
        List<string> calls = [];
        // A state that is added replaces the hero's own state of the same type, so the hooks of
        // IDLE and BUSY land in the list.
        hero.AddState(new RecordingState(E_IDLE, calls));
        hero.AddState(new RecordingState(E_BUSY, calls));
        string Calls(Action request)
        {
            calls.Clear();
            request();
            Step();
            return string.Join(", ", calls).Replace("E_", "");
        }

        Assert.Equal("will enter IDLE, enter IDLE", Calls(() => { }));
        // Moving and stopping within one frame leaves a request for the state the hero is already
        // in, which causes a tick and no change.
        Assert.Equal("tick IDLE", Calls(() =>
        {
            hero.MoveByDir(1, 0, 0, 1);
            hero.StopMove();
        }));
        // The new state is told that it will be entered before the old one has exited.
        Assert.Equal("will exit IDLE, will enter BUSY, exit IDLE, enter BUSY", Calls(() => hero.SetNextStateType(E_BUSY)));
        Assert.Equal("will exit BUSY, will enter BUSY, enter BUSY", Calls(hero.SetStateDirty));
        // Forcing another state runs no hook of BUSY, which is still ticked in this frame. The
        // next request for BUSY then enters it again without an exit, just as after SetStateDirty.
        Assert.Equal("tick BUSY", Calls(() => hero.ForceSetState(E_SKILL)));
        Assert.Equal("will exit BUSY, will enter BUSY, enter BUSY", Calls(() => hero.SetNextStateType(E_BUSY)));
    }

    // Expected are the frames of 1/30 s until the hero is dead, for two deaths. The first frame enters the state Dieing, the last one Dead.
    [Theory]
    [InlineData(true, false, 8, 3)]
    [InlineData(true, true, 18, 18)]
    [InlineData(false, true, 18, 18)]
    public void Dying_waits_for_the_death_clip_and_the_first_time_for_a_moment(bool graph, bool playsClip, int first, int second)
    {
        var hero = Hero(graph);
        foreach (int expected in (int[])[first, second])
        {
            Step(5);
            Assert.Equal((false, "Common_Idle"), (hero.IsDeadState(), Shown(hero.prefabTrans)));
            hero.DoDead();
            if (playsClip) hero.RunStateAnim("Common_Dead", 0, doSetInput: true);
            int frames = 0;
            // The limit of 100 frames makes a hero that never dies fail the range check instead of
            // hanging the test.
            for (; hero.GetCurStateType != (int)E_DEAD && frames < 100; frames++) Step();
            // With the clip, 18 frames are 0.6 s for both deaths. Without it the first death takes
            // about 8 frames and the second about 3, so the extra wait applies once per hero. One
            // frame either way is tolerated.
            Assert.InRange(frames, expected - 1, expected + 1);
            Assert.True(hero.IsDeadState());

            // The forced state takes the hero out of death, and the dirty mark makes idle start
            // again, so that the next round finds a living hero showing the idle clip.
            hero.ForceSetState(E_IDLE);
            hero.SetStateDirty();
        }
    }

    [Fact]
    public void A_death_runs_the_buffs_that_wait_for_it_once_and_ends_them_all()
    {
        var hero = Hero();
        // The buff has two triggers: a faulty one, whose error tells that it ran, and one that kills the hero once more.
        SDBattleTrigger.GetElement("Hurt")!.AbilityID = "Suicide";
        var buff = SDBattleBuff.GetElement("Late")!;
        buff.Phase = 0;
        buff.Opportunity = (int)KZBuffOppo.Dead;
        buff.SingleTriggerID = "Faulty|Hurt";
        hero.buffContainer.AddBuff(buff, 1, null);
        Step();
        // The loss of health runs both triggers at once, without a step. Hurt then kills the hero
        // in the middle of its death. That second death must not run the buff again, so the error
        // of the faulty trigger is expected once.
        hero.runData.AddHp(-120);
        AssertErrors("1,x,0");
        Assert.Empty(hero.buffContainer.GetExistBuffList());
    }

    // The speed is 3 units a second, and the level's round 2.5 units.
    [Theory]
    [InlineData(5, 0, 0, 0, false, 1.5f, 1)]
    [InlineData(3, 4, 0, -1, false, 0.9f, 1)]
    [InlineData(1, 0, -1, 0, false, 0, 1)]
    [InlineData(-1, 0, -1, 0, false, -1.5f, -1)]
    [InlineData(-1, 0, 0, -1, false, 0, -1)]
    [InlineData(-1, 0, 0, 0, true, 0, -1)]
    [InlineData(0, 0, 0, 0, false, 0, 1)]
    public void Moving_turns_the_hero_and_walks_it_where_it_may(
        float x, float y, float right, float left, bool battle, float way, float facing)
    {
        var hero = (KZCharacterHero)Factory.CreateMainHeroByConf()!;
        KZBattleStatus.isInBattle = battle;
        hero.GetStateContext.m_vLeftRightMove = new(right, left);
        hero.MoveByDir(x, y, 0, moveScale: 0.5f);
        var mate = (KZCharacterHero)Hero();
        mate.MoveByDir(1, 0, 0, 1);
        // One frame enters the state and 30 frames, one second, walk: 3 * 0.5 = 1.5 units. The
        // direction is normalized, so (3, 4) gives 0.6 * 1.5 = 0.9. A limit of -1 blocks the way
        // to its side, and a battle blocks walking too, but the hero still turns and plays the
        // move clip.
        Step(31);
        Assert.True(Vector3.Distance(new(way, 0, 0), hero.Transform.Position) < 0.001f, $"at {hero.Transform.Position}");
        Assert.Equal(way, hero.TotalHorizontalOffset, 0.001f);
        // The mate moves as well, but no offset is counted for it.
        Assert.Equal(0, mate.TotalHorizontalOffset);
        Assert.Equal(facing, hero.Transform.Forward.x, 0.001f);
        Assert.Equal(("Common_Move", true), (Shown(hero.prefabTrans), KZBattleStatus.isHasCharacterMoving));

        hero.StopMove();
        Step(6);
        Assert.Equal("Common_Idle", Shown(hero.prefabTrans));
        // An offset of 5 is two whole rounds of 2.5 and leaves the total at 0, whatever way was
        // walked before.
        hero.OnLevelHeroOffset(5, 0, 0);
        Assert.Equal(0, hero.TotalHorizontalOffset);
    }

    [Fact]
    public void The_idle_clip_follows_the_way_and_the_replacement()
    {
        var hero = Hero();
        var idle = hero.GetState(E_IDLE)!;
        string After(int way, string anim)
        {
            idle.StateAnimWay = way;
            idle.UsingStateAnim = anim;
            Step(2);
            return Shown(hero.prefabTrans);
        }

        // Way 1 plays the named clip and falls back to the common one if the name is unknown. Ways
        // 0 and 2 leave the current clip alone. The replacement shows up once the state is entered
        // again, here through SetStateDirty.
        Assert.Equal("Common_Idle", After(1, "Unknown"));
        hero.ChangedAnims[KZChangeAnimationType.Idle] = "Common_Move";
        Assert.Equal("Common_Idle", After(0, ""));
        Assert.Equal("Battle_Idle", After(1, "Battle_Idle"));
        Assert.Equal("Battle_Idle", After(2, "Attack"));
        hero.SetStateDirty();
        Assert.Equal("Common_Move", After(2, "Attack"));
    }

    [Theory]
    [InlineData(-0.5f, 14)]
    [InlineData(0.3f, 8)]
    public void A_fade_changes_the_idle_speed_for_as_many_seconds(float delta, int frames)
    {
        var hero = Hero(graph: false);
        ((KZCharacterIdleState)hero.GetState(E_IDLE)!).SetFadeDelta(delta);
        // One frame enters idle. A delta of -0.5 then lasts 0.5 s or 15 frames, so the speed is
        // still 0.5 after 14 of them and back at 1 two frames later.
        Step(1 + frames);
        Assert.Equal(1 + delta, hero.CurAnimator!.Speed);
        Step(2);
        Assert.Equal(1, hero.CurAnimator.Speed);

        // Entering another state resets a speed that was set by hand.
        hero.SetAnimSpeed(0.5f);
        hero.SetNextStateType(E_BUSY);
        Step();
        Assert.Equal(1, hero.CurAnimator.Speed);
    }

    sealed class RecordingState(StateType type, List<string> calls) : KZCharacterState
    {
        public override StateType getStateType => type;

        public override void OnWillEnterState() => Note("will enter");
        public override void EnterState() => Note("enter");
        public override void OnWillExitState() => Note("will exit");
        public override void ExitState() => Note("exit");
        public override void TickState(float deltaTime) => Note("tick");

        /// <summary>
        /// A hook that runs before the state knows its character adds a suffix, which makes the
        /// expected strings fail.
        /// </summary>
        void Note(string call) => calls.Add($"{call} {type}{(m_pCharacter ? "" : " without holder")}");
    }
}
