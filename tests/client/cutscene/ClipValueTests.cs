/*
 * Checks what clips do to an actor, to the time scale and to other values when a cutscene is
 * sampled, played, flipped or rewound. Each row of `s_rows` sets up a ClipStage, reads one value
 * as a vector and gives what it should be at fixed moments; `Values` runs every row, once plain
 * and once flipped. The facts at the end cover what a row can't express, such as time that runs
 * backwards, a pause or a target that changes between two plays. All moments passed to `At` count
 * from one second into the cutscene, where clips start unless a row moves them.
 */
using System;
using System.Collections.Generic;
using Engine;
using KZ;
using Reel;
using Reel.ActionClips;
using Xunit;

namespace Tests.client.cutscene;

public class ClipValueTests
{
    /// <summary>What a clip does to one value: at its start, half way, after its end, and after the end of a flipped play.</summary>
    sealed record Course(
        Action<ClipStage> Set, Func<ClipStage, Vector3> Read, Vector3 Start, Vector3 Middle, Vector3 End, Vector3? Flipped = null);

    /// <summary>
    /// The readers must stay above `s_rows`. Static fields are initialized in the order of the
    /// text, so a row created earlier would hold null as its reader.
    /// </summary>
    static readonly Func<ClipStage, Vector3> s_place = s => s.Body.Position;
    static readonly Func<ClipStage, Vector3> s_angles = s => s.Body.EulerAngles;
    static readonly Func<ClipStage, Vector3> s_scale = s => s.Body.LocalScale;
    /// <summary>
    /// Single numbers travel in x, so that one comparison of vectors serves all rows.
    /// </summary>
    static readonly Func<ClipStage, Vector3> s_timeScale = _ => new(Time.Scale, 0, 0);

    /// <summary>
    /// The component is there only after the row's Set has added it, so this can't be read on a
    /// fresh stage.
    /// </summary>
    static readonly Func<ClipStage, Vector3> s_transparency =
        s => new(s.Actor.Get<KZPrefabShaderFinderComponent>()!.GetTransparency(), 0, 0);

    /// <summary>
    /// The curve's value equals the clip's progress, so the middle of a row with this curve lies
    /// half way between its start and its end.
    /// </summary>
    static Curve Ramp => Curve.Linear(0, 0, 1, 1);

    /// <summary>Another actor, with a child to aim at. It stands at (4, 2, 0), turned by 90 degrees and twice as large.</summary>
    static void AddTarget(ClipStage stage)
    {
        var other = new SceneObject("toad");
        var chest = ClipStage.Below(other.Transform, "chest", new(4, 2, 0));
        chest.Transform.LocalEulerAngles = new(0, 90, 0);
        chest.Transform.LocalScale = new(2, 2, 2);
        // Two groups share the name "target", and the expected values are those of the second
        // one's actor. The first actor has no "chest", so a clip that took it would not end up at
        // (4, 2, 0).
        stage.AddGroup("target", new SceneObject("elsewhere"));
        stage.AddGroup("target", other);
    }

    /// <summary>
    /// Sets what the clips with a target have in common. The path is searched below the actor of
    /// the named group, here from "toad" to "chest".
    /// </summary>
    static void Aim(MatchClip clip)
    {
        clip.length = 2;
        clip.targetObjectActorName = "target";
        clip.targetObjectPath = "chest";
    }

    /// <summary>
    /// The key is both the name of the test case and the way back to its row. A row without a
    /// flipped value expects the same end in both directions.
    /// </summary>
    static readonly Dictionary<string, Course> s_rows = new()
    {
        ["without a curve the whole change comes at once"] =
            new(s => s.Add<CTranslateBy>(), s_place, new(0, 0, 2), new(0, 0, 2), new(0, 0, 2)),
        ["by, per second"] = new(s => s.Add<CTranslateBy>(c =>
        {
            c.length = 3;
            // The translation counts for each second: 3 seconds of (1, 0, 2) make (3, 0, 6).
            c.perSecond = true;
            c.curve = Ramp;
            c.translation = new(1, 0, 2);
        }), s_place, default, new(1.5f, 0, 3), new(3, 0, 6), new(-3, 0, 6)),
        ["to a place in the cutscene"] = new(s =>
        {
            // The target is relative to the cutscene, which stands one higher, so (3, 0, 0) means
            // (3, 1, 0) in the scene.
            s.Cutscene.Transform.Position = new(0, 1, 0);
            s.Add<CTranslateTo>(c =>
            {
                c.length = 2;
                c.curve = Ramp;
                c.targetPosition = new(3, 0, 0);
            });
        }, s_place, default, new(1.5f, 0.5f, 0), new(3, 1, 0), new(-3, 1, 0)),
        ["to a place without taking time"] = new(s => s.Add<CTranslateTo>(c =>
        {
            // Start and middle are the same moment here. The target must be reached at once,
            // although the curve begins at 0 and there is no length to divide by.
            c.length = 0;
            c.curve = Ramp;
            c.targetPosition = new(0.1234567f, 0, 0);
        }), s_place, new(0.1234567f, 0, 0), new(0.1234567f, 0, 0), new(0.1234567f, 0, 0),
            new(-0.1234567f, 0, 0)),
        ["to a place in the scene"] = new(s =>
        {
            s.Cutscene.Transform.Position = new(0, 1, 0);
            s.Add<CTranslateTo>(c =>
            {
                c.targetPosition = new(3, 0, 0);
                // In world space the raised cutscene doesn't count, and y stays 0.
                c.space = MiniTransformSpace.WorldSpace;
            });
        }, s_place, new(3, 0, 0), new(3, 0, 0), new(3, 0, 0), new(-3, 0, 0)),
        ["two offsets"] = new(s => s.Add<CTranslateOffset>(c =>
        {
            c.length = 2;
            c.curve = Ramp;
            c.offsetPosition = new(2, 0, 0);
            c.hasTwo = true;
            // The second offset runs in its own window: at half of the clip it is at (0.5 - 0.25)
            // / (0.75 - 0.25) = 0.5, so y is 0.5. After the window it stays at its full 1.
            c.startPercent = 0.25f;
            c.endPercent = 0.75f;
            c.curve2 = Ramp;
            c.offset2Positon = new(0, 1, 0);
        }), s_place, default, new(1, 0.5f, 0), new(2, 1, 0), new(-2, 1, 0)),
        ["an offset on one axis"] = new(s => s.Add<CTranslateAxisOffset>(c =>
        {
            c.length = 1;
            c.curve = Ramp;
            c.axis = MatchAxisEnum.Y;
            // Only the y of the offset may have an effect; the two fives would show up if the axis
            // were ignored.
            c.offsetPosition = new(5, 2, 5);
        }), s_place, default, new(0, 1, 0), new(0, 2, 0)),
        ["an offset and back"] = new(s => s.Add<TranslateOffset>(c =>
        {
            c.length = 2;
            c.offsetPosition = new(2, 0, 0);
        }), s_place, default, new(2, 0, 0), default, default(Vector3)),
        ["an offset that stays"] = new(s => s.Add<TranslateOffset>(c =>
        {
            c.length = 2;
            // Without a blend at its end the offset remains. The row before keeps the clip's
            // default and returns to zero.
            c.blendOut = 0;
            c.offsetPosition = new(2, 0, 0);
        }), s_place, default, new(2, 0, 0), new(2, 0, 0), new(-2, 0, 0)),
        ["turned per second"] = new(s => s.Add<CRotateBy>(c =>
        {
            c.length = 2;
            // The turn itself is the clip's default, 90 degrees around y for each second, and so
            // 180 after two.
            c.perSecond = true;
            c.curve = Ramp;
        }), s_angles, default, new(0, 90, 0), new(0, 180, 0)),
        ["turned to angles"] = new(s => s.Add<CRotateTo>(c =>
        {
            c.length = 1;
            c.curve = Ramp;
            // Angles are read back between 0 and 360, so the mirrored -80 appears as 280.
            c.targetRotation = new(80, 0, 0);
        }), s_angles, default, new(40, 0, 0), new(80, 0, 0), new(280, 0, 0)),
        ["around a point"] = new(s =>
        {
            s.Body.Position = new(2, 0, 0);
            // The clip adds the actor's position to its angles.
            s.Add<CRotateAround>(c =>
            {
                c.length = 1;
                c.curve = Ramp;
                // The -2 cancels the actor's x of 2, which leaves a turn of (0, 180, 0) around the
                // origin: a quarter leads to (0, 0, -2), the half to (-2, 0, 0).
                c.rotation = new(-2, 180, 0);
            });
        }, s_place, new(2, 0, 0), new(0, 0, -2), new(-2, 0, 0)),
        ["scaled by"] = new(s => s.Add<CScaleBy>(c => c.curve = Ramp), s_scale, new(1, 1, 1), new(1.5f, 1.5f, 1.5f), new(2, 2, 2)),
        ["scaled to"] = new(s => s.Add<CScaleTo>(c =>
        {
            c.curve = Ramp;
            c.targetScale = new(3, 3, 3);
        }), s_scale, new(1, 1, 1), new(2, 2, 2), new(3, 3, 3), new(-3, 3, 3)),
        ["slow motion by a curve"] = new(s => s.Add<CTimeScaleLerp>(c => c.scale = 0.5f),
            s_timeScale, new(0.5f, 0, 0), new(0.5f, 0, 0), new(1, 0, 0)),
        ["slow motion never stops the game"] = new(s => s.Add<CTimeScaleLerp>(),
            s_timeScale, new(0.001f, 0, 0), new(0.001f, 0, 0), new(1, 0, 0)),
        ["slow motion and on at the battle's speed"] = new(s =>
        {
            Preferences.SetFloat("BattleSpeed", 2);
            s.Add<TimeScaleLerp>(c =>
            {
                c.length = 2;
                c.scale = 0.2f;
                // The reset goes to the battle's speed, so the game continues at 2 and not at the
                // 1 from which it came.
                c.isResetToOne = true;
            });
        }, s_timeScale, new(1, 0, 0), new(0.2f, 0, 0), new(2, 0, 0)),
        ["slow motion from a slower game on at full speed"] = new(s =>
        {
            Time.Scale = 0.5f;
            s.Add<TimeScaleLerp>(c =>
            {
                c.length = 2;
                // The speed found at the start acts as a factor: 4 * 0.5 = 2 in the middle, and
                // 0.5 * 0.5 = 0.25 at the start. The reset then leads to 1 and not back to 0.5.
                c.scale = 4;
                c.isResetToOne = true;
            });
        }, s_timeScale, new(0.25f, 0, 0), new(2, 0, 0), new(1, 0, 0)),
        ["two slow motions that overlap"] = new(s =>
        {
            s.Add<TimeScaleLerp>(c =>
            {
                c.length = 2;
                c.scale = 0.2f;
            });
            s.Add<TimeScaleLerp>(c =>
            {
                // The clips last from 1 to 3 and from 2.5 to 3.5. The samples are taken at 1, 2
                // and 4, so the last one passes both ends, and neither clip may leave the other's
                // slow speed behind.
                c.startTime = 2.5f;
                c.length = 1;
                c.scale = 0.5f;
            });
        }, s_timeScale, new(1, 0, 0), new(0.2f, 0, 0), new(1, 0, 0)),
        ["transparency"] = new(s =>
        {
            // The clip starts from the value it finds: half way from 0.9 to 0.5 is 0.7.
            s.Actor.Add<KZPrefabShaderFinderComponent>().SetTransparency(0.9f);
            s.Add<ShaderTransparent>(c => c.transparent = 0.5f);
        }, s_transparency, new(0.9f, 0, 0), new(0.7f, 0, 0), new(0.5f, 0, 0)),
        ["onto another actor's height"] = new(s =>
        {
            AddTarget(s);
            s.Add<CMatchAxisToTarget>(c =>
            {
                Aim(c);
                c.matchAxis = MatchAxisEnum.Y;
                // Height 2 of the chest plus 1 makes 3. The chest's x of 4 must not be taken over.
                c.positionOffset = new(0, 1, 0);
                c.curve = Ramp;
            });
        }, s_place, default, new(0, 1.5f, 0), new(0, 3, 0)),
        ["onto a reference object"] = new(s =>
        {
            s.Cutscene.cutsceneRefObjects = new();
            s.Cutscene.cutsceneRefObjects.AddRef("gate", ClipStage.Below(s.Cutscene.Transform, "gate", new(0, 0, 6)));
            s.Add<CMatchAxisToTarget>(c =>
            {
                c.length = 2;
                // The object is registered as "gate", so the search has to ignore case. No actor
                // group has this name.
                c.targetObjectActorName = "Gate";
                c.matchAxis = MatchAxisEnum.ALL;
                c.positionOffset = new(1, 0, 0);
                c.curve = Ramp;
            });
        }, s_place, default, new(0.5f, 0, 3), new(1, 0, 6), new(-1, 0, 6)),
        ["turned as another actor"] = new(s =>
        {
            AddTarget(s);
            s.Add<CMatchRotateToTarget>(c =>
            {
                Aim(c);
                // The offset is added to the target's turn: 90 + 30 = 120.
                c.rotationOffset = new(0, 30, 0);
                c.curve = Ramp;
            });
        }, s_angles, default, new(0, 60, 0), new(0, 120, 0), new(0, 120, 0)),
        ["turned as another actor, with an offset that is mirrored"] = new(s =>
        {
            AddTarget(s);
            s.Add<CMatchTransformsToTarget>(c =>
            {
                Aim(c);
                // A flip mirrors the offset but not the target's own turn, so x becomes -30, read
                // as 330, while y stays 90.
                c.rotationOffset = new(30, 0, 0);
            });
        }, s_angles, new(30, 90, 0), new(30, 90, 0), new(30, 90, 0), new(330, 90, 0)),
        ["as large as another actor"] = new(s =>
        {
            AddTarget(s);
            s.Add<CMatchTransformsToTarget>(c =>
            {
                Aim(c);
                c.matchScale = true;
                // The offset is added to the scale of the target: 2 + 0.5 = 2.5, and half way from
                // 1 that is 1.75.
                c.scaleOffset = new(0.5f, 0.5f, 0.5f);
                c.curve = Ramp;
            });
        }, s_scale, new(1, 1, 1), new(1.75f, 1.75f, 1.75f), new(2.5f, 2.5f, 2.5f)),
        ["to another actor and back, with a hop"] = new(s =>
        {
            AddTarget(s);
            s.Add<MatchTransformsToTargetAndOffset>(c =>
            {
                Aim(c);
                c.targetPosOffset = new(-1, 0, 0);
                c.isPlusPosition = true;
                // The chest at (4, 2, 0) with an offset of -1 in x gives (3, 2, 0), and the hop
                // lifts it to (3, 3, 0) in the middle. Afterwards the actor is back at its start.
                c.plusPosOffset = new(0, 1, 0);
            });
        }, s_place, default, new(3, 3, 0), default),
        ["the weight of an animator's layer"] = new(s =>
        {
            var controller = DataAsset.Create<AnimatorController>();
            // The weight of 0.2 differs from both 0 and 1, so the end shows that the clip gives
            // back what it found.
            controller.layers = [new() { weight = 0.2f }];
            s.Actor.Add<Animator>().Controller = controller;
            s.Add<AnimateLayerWeight>();
        }, s => new(s.Actor.Get<Animator>()!.GetLayerWeight(0), 0, 0), new(0.2f, 0, 0), new(1, 0, 0), new(0.2f, 0, 0)),
        ["a hand's goal"] = new(s =>
        {
            // The animator sits on a child of the actor, so the clip has to search below the actor
            // to find it.
            ClipStage.Below(s.Body, "model").Add<Animator>().LeftHand = s.Body;
            s.Add<AnimateLimbIK>(c =>
            {
                c.IKGoal = Limb.LeftHand;
                c.weight = 0.5f;
            });
        }, s => new(s.Actor.GetBelow<Animator>()!.GetGoal(Limb.LeftHand).Weight, 0, 0), default, new(0.5f, 0, 0), default),
    };

    public static TheoryData<string> Names => [.. s_rows.Keys];

    /// <summary>
    /// Samples each row at the start, the middle and one second past the end. Flipped, only the end
    /// is compared. The stage is new for each direction, since a play leaves changes behind.
    /// </summary>
    [Theory, MemberData(nameof(Names))]
    public void Values(string name)
    {
        var course = s_rows[name];
        foreach (var flipped in new[] { false, true })
        {
            using var stage = new ClipStage();
            course.Set(stage);
            stage.Cutscene.SetFlip(flipped);
            // If a row has several clips, the first one found sets the moments for all of them.
            var length = Clip(stage).length;
            var before = course.Read(stage);

            stage.At(0);
            if (!flipped) Check(course.Start, "start");
            stage.At(length / 2);
            if (!flipped) Check(course.Middle, "middle");
            stage.At(length + 1);
            Check(flipped ? course.Flipped ?? course.End : course.End, flipped ? "flipped end" : "end");

            // A second play is undone from its middle. Only a changed transparency stays.
            stage.Cutscene.RewindNoUndo();
            // The value is read again because the first play stays in effect: after "by, per
            // second" the actor stands at (3, 0, 6), and that is where the undo must lead.
            before = course.Read(stage);
            stage.At(length / 2);
            stage.Cutscene.Rewind();
            if (Clip(stage) is not ShaderTransparent) Check(before, "rewound");
            Assert.Empty(stage.Game.Complaints);

            void Check(Vector3 expected, string where) => Assert.True(
                Vector3.Distance(expected, course.Read(stage)) < 1e-4f, $"{where}: expected {expected}, found {course.Read(stage)}");
        }

        static ActionClip Clip(ClipStage stage) => stage.Cutscene.GetBelow<ActionClip>()!;
    }

    [Fact]
    public void Slow_motion_comes_back_when_the_time_does_and_ends_before_its_start()
    {
        using var stage = new ClipStage();
        stage.Add<CTimeScaleLerp>(c => c.scale = 0.5f);
        // The order of the samples is the test: into the clip, past its end, back into it and then
        // before its start. Each depends on the state that the one before has left.
        float[] speeds = Array.ConvertAll([0.5f, 2, 0.5f, -0.5f], seconds =>
        {
            stage.At(seconds);
            return Time.Scale;
        });
        Assert.Equal([0.5f, 1, 0.5f, 1], speeds);
    }

    [Fact]
    public void Slow_motion_leaves_a_stopped_game_alone_and_ends_with_the_battle()
    {
        using var stage = new ClipStage();
        Preferences.SetFloat("BattleSpeed", 2);
        stage.Add<CTimeScaleLerp>(c =>
        {
            c.scale = 0.5f;
            c.isResetToOne = true;
        });
        stage.At(0.3f);
        // Something else stops the game while the clip is running. The next sample must not set it
        // going again.
        Time.Scale = 0;
        stage.At(0.5f);
        Assert.Equal(0, Time.Scale);
        KZGameBattleMgr.getInstance.OnExitBattle();
        stage.At(0.7f);
        SceneObject.DestroyNow(stage.Cutscene.Object);
        // The scale ends at 1, not at the battle speed of 2 to which the clip would otherwise
        // reset, and the destroyed cutscene doesn't bring its slow motion back.
        Assert.Equal(1, Time.Scale);
    }

    [Fact]
    public void The_next_play_looks_a_target_up_again_only_for_clips_with_a_curve()
    {
        // The first type finds the actor of the newly added group, and uses the actor itself as it
        // has no "chest". The second type keeps the chest that it found in the first play.
        Assert.Equal(new(0, 5, 0), PlaceInNextPlay<CMatchTransformsToTarget>());
        Assert.Equal(new(4, 2, 0), PlaceInNextPlay<MatchTransformsToTargetAndOffset>());

        static Vector3 PlaceInNextPlay<T>() where T : MatchClip, new()
        {
            using var stage = new ClipStage();
            AddTarget(stage);
            stage.Add<T>(Aim);
            // This first play goes past the end, so that the target has been looked up before the
            // new group exists.
            stage.At(3);
            stage.Cutscene.Rewind();
            stage.AddGroup("target", ClipStage.Below(stage.Cutscene.Transform, "frog", new(0, 5, 0)));
            stage.Cutscene.Validate();
            stage.At(1);
            return stage.Body.Position;
        }
    }

    [Fact]
    public void An_offset_that_counts_game_time_goes_twice_as_far_at_half_the_speed_and_rests_in_a_pause()
    {
        using var stage = new ClipStage();
        stage.Add<TranslateAxisOffset>(c => c.offsetPosition = new(1, 0, 0));
        // At half the speed the clip lasts twice as long in game time, so an offset of 1 leads to
        // about 2. The flip makes it negative.
        stage.Cutscene.playbackSpeed = 0.5f;
        stage.Cutscene.SetFlip(true);
        stage.Cutscene.Play();
        stage.Game.Step(75);
        var halfWay = stage.Body.Position.x;
        Assert.InRange(halfWay, -1.1f, -0.9f);
        stage.Cutscene.Pause();
        stage.Game.Step(30);
        // The comparison is exact, because a pause must not let even a small step through.
        Assert.Equal(halfWay, stage.Body.Position.x);
        stage.Cutscene.Resume();
        stage.Game.Step(60);
        Assert.InRange(stage.Body.Position.x, -2.2f, -2);
    }

    [Fact]
    public void An_offset_that_counts_game_time_is_taken_back_as_far_as_it_has_come()
    {
        using var stage = new ClipStage();
        stage.Add<TranslateAxisOffset>(c => c.offsetPosition = new(1, 0, 0));
        stage.Cutscene.Play();
        stage.Game.Step(38);
        // The range makes sure that the clip is interrupted on its way, neither untouched nor at
        // its full offset of 1. If the rewind took back the whole offset, the actor would end up
        // below zero.
        Assert.InRange(stage.Body.Position.x, 0.3f, 0.7f);
        stage.Cutscene.Rewind();
        Assert.Equal(0, stage.Body.Position.x, 0.001f);
    }
}
