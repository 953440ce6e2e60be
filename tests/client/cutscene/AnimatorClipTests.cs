/*
 * Checks how animator clips share the model with its own animation, with each other and with the
 * scripts' animation graph. The constructor gives the actor a default animation, three animations
 * bound by key and the chain "Combo". The tests put clips on an AnimatorTrack, sample or play the
 * cutscene and read Place, where a mixed value shows the weights of the animations that take part.
 * What a state tells the actor is read from ToldActor.
 */
using System;
using Engine;
using KZ;
using Reel.ActionClips;
using Tests.engine.animation;
using Xunit;

namespace Tests.client.cutscene;

/// <summary>
/// Every animation holds the model at an x of its own, so the model's position tells which one plays. The model's default animation holds
/// it at -50.
/// </summary>
public sealed class AnimatorClipTests : IDisposable
{
    readonly ClipStage _stage = new();
    readonly ToldActor _actor;

    public AnimatorClipTests()
    {
        // The actor is switched on only when the controller, the bindings and the ToldActor are in
        // place, so that they start up together with complete data.
        _stage.Actor.SetActive(false);
        _stage.Actor.Add<Animator>().Controller = Clips.Controller(Clips.Resting("own", -50));
        var binding = _stage.Actor.Add<KZPlayableGraphBindingComponent>();
        // Keys and values belong together by their index, so the two arrays have to keep the same
        // order and length.
        binding.customBindKeys = ["Idle", "Attack", "Walk"];
        binding.customBindValues =
            [Clips.Resting("idle", 1), Clips.Moving("attack", 10, 20), Clips.Moving("walk", 0, 100, 10, loops: true)];
        binding.playableChains =
        [
            new()
            {
                chainName = "Combo",
                itemContent = new()
                {
                    clips = [Clips.Resting("first", 100), Clips.Moving("last", 200, 300)],
                    clipsLength = [0.4f, 1],
                    clipsExitTime = [1, 1],
                },
            },
        ];
        _actor = _stage.Actor.Add<ToldActor>();
        _stage.Actor.SetActive(true);
    }

    public void Dispose() => _stage.Dispose();

    float Place => _stage.Body.LocalPosition.x;

    [Fact]
    public void A_clip_blends_over_the_actors_own_animation_which_shows_again_after_the_cutscene()
    {
        _stage.Add<AnimatorTrack, PlayAnimatorClip>(c =>
        {
            c.animationClip = Clips.Moving("walk", 50, 150, 2);
            c.length = 1;
            c.blendIn = 0.5f;
            c.playbackSpeed = 2;
        });
        // The clip runs from second 1 to 2. After the first step its weight is 0.5 and, at double
        // speed, its animation is 0.5 seconds in, at 75: (75 - 50) / 2 = 12.5. Then it stands
        // alone at 100 and 125. From second 2 on the default's -50 is back, also once the play has
        // ended at 2.5.
        _stage.Cutscene.Play(1, 2.5f, WrapMode.Once, null, Reel.Cutscene.PlayingDirection.Forwards);
        foreach (var place in new[] { 12.5f, 100, 125, -50, -50, -50 })
        {
            _stage.Game.Step(seconds: 0.25f);
            Assert.Equal(place, Place, 0.01f);
        }
    }

    [Fact]
    public void The_base_clip_shows_where_no_other_does_and_clips_may_turn_the_actor_and_hold()
    {
        var first = _stage.Add<AnimatorTrack, PlayAnimatorClip>(c =>
        {
            c.animationClip = Clips.Resting("first", 100);
            c.length = 2;
            c.steerLocalRotation = new(0, 30);
        });
        // Added straight to the first clip's track, so its start is a time of the cutscene itself:
        // it overlaps the first clip, which runs from 1 to 3.
        var second = first.Object.Add<PlayAnimatorClip>();
        second.animationClip = Clips.Resting("second", 200);
        second.startTime = 2;
        second.length = 2;
        second.blendIn = 1;
        // Makes the clip hold its last pose after its end at 4, which the sample at second 5
        // relies on.
        second.disableClipWhenExit = false;
        var track = (AnimatorTrack)first.parent!;
        track.baseAnimationClip = Clips.Moving("base", 0, 10, 10);
        track.basePlaybackSpeed = 2;
        track.useRootMotion = true;
        // Comes after the second clip and the track's settings, so that the cutscene takes them in
        // before the first sample.
        _stage.Cutscene.Validate();

        _stage.At(-0.5f);
        // No clip covers second 0.5. The base animation moves by 1 a second and plays at double
        // speed, so it stands at 1.
        Assert.Equal(1, Place, 0.01f);
        _stage.At(1.5f);
        // At second 2.5 the first clip has weight 1 and the second, halfway through its blend,
        // 0.5. The weights are divided by their sum: (100 + 0.5 · 200) / 1.5 = 133.3.
        Assert.Equal(200 / 1.5f, Place, 0.01f);
        Assert.Equal(30, _stage.Body.LocalEulerAngles.y, 0.01f);
        _stage.At(4);
        Assert.Equal(200, Place, 0.01f);
        _stage.Cutscene.Rewind();
        Assert.Equal(0, _stage.Body.LocalEulerAngles.y, 0.01f);
    }

    /// <summary>
    /// The graph through which scripts play the actor's animations by their keys. It has to be
    /// bound to the actor before it can play them.
    /// </summary>
    KZLuaPlayableGraph BindGraph()
    {
        var graph = new KZLuaPlayableGraph("", _stage.Actor, _stage.Actor.Get<Animator>(), 1);
        graph.BindPlayableGraph(_stage.Actor);
        return graph;
    }

    [Fact]
    public void After_a_cutscene_the_scripts_can_request_the_same_loop_again()
    {
        var graph = BindGraph();
        graph.PlayAnimation("Walk");
        _stage.Game.Step(30);
        _stage.Add<AnimatorTrack, PlayAnimatorStateClip>(c => c.animationStateName = "Idle");
        _stage.At(0.5f);
        _stage.Cutscene.SkipAll();
        // The graph was playing "Walk" before the cutscene, so this request names what it already
        // had. It must start the loop anew all the same: at 10 a second, a place below 0.9 is just
        // after the beginning.
        graph.PlayAnimation("Walk");
        _stage.Game.Step();
        Assert.InRange(Place, 0, 0.9f);
    }

    [Fact]
    public void A_state_changes_its_animation_with_the_chain_and_then_sends_the_actor_on()
    {
        var clip = _stage.Add<AnimatorTrack, PlayAnimatorStateClip>(c =>
        {
            c.animationStateName = "Combo";
            c.animationStateExitName = "Idle";
            c.animationCrossTime = 0.2f;
            c.isPlayAllStateAnimation = true;
        });
        _stage.At(0.4f);
        // The clip takes its length from the chain, 0.4 + 1 = 1.4 seconds, because it plays the
        // whole state.
        Assert.Equal(("Combo begins", 100, 1.4f), (_actor.Told(), Place, clip.length));
        _stage.At(0.5f);
        // The second animation is first shown by this sample, halfway through the cross time of
        // 0.2 and at its own start: (100 + 200) / 2 = 150. It runs from here on, so at 0.7 it is
        // 0.2 seconds in, at 220. The actor's Mirrored holds the time within the whole state.
        Assert.Equal(150, Place, 0.01f);
        _stage.At(0.7f);
        Assert.Equal(220, Place, 0.01f);
        Assert.Equal(0.7f, _actor.Mirrored, 0.001f);
        _stage.At(1.3f);
        Assert.Equal("", _actor.Told());
        _stage.At(1.5f);
        // Past its end the state sends the actor on once, with the exit state and the cross time.
        Assert.Equal("ForceIdle Idle&0.2", _actor.Told());
        Assert.InRange(Place, 280, 290);

        // A second play finds no animation left.
        _stage.Cutscene.RewindNoUndo();
        _stage.At(0.5f);
        Assert.Equal("", _actor.Told());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_last_pose_of_a_state_goes_when_the_actor_does_as_it_was_told(bool early)
    {
        var graph = BindGraph();
        _stage.Add<AnimatorTrack, PlayAnimatorStateClip>(c =>
        {
            c.animationStateName = "Attack";
            c.animationStateExitName = "Walk";
        });
        _stage.At(0.5f);
        // A request for the exit state that comes while "Attack" still runs doesn't count as the
        // actor's answer. The last pose, 20, is held after the end in both cases, and only the
        // request after that frees the model.
        if (early) graph.PlayAnimation("Walk");
        _stage.At(2);
        Assert.Equal(20, Place, 0.01f);
        graph.PlayAnimation("Walk");
        _stage.At(3);
        _stage.Game.Step();
        Assert.InRange(Place, 0, 0.9f);
    }

    /// <param name="between">A state that begins and ends before the next one does. The actor has no animation for "Fly".</param>
    [Theory]
    [InlineData("")]
    [InlineData("Fly")]
    public void The_next_state_takes_the_place_of_one_that_is_over(string between)
    {
        var first = _stage.Add<AnimatorTrack, PlayAnimatorStateClip>(c => c.animationStateName = "Idle");
        var second = first.Object.Add<PlayAnimatorStateClip>();
        second.animationStateName = "Attack";
        // Starts a while after "Idle" has ended. Until then the ended state keeps its pose, and at
        // 3.5 "Attack" alone must show, halfway from 10 to 20.
        second.startTime = 3;
        var missing = first.Object.Add<PlayAnimatorStateClip>();
        missing.animationStateName = between;
        missing.startTime = 2.2f;
        missing.length = 0.2f;
        _stage.Cutscene.Validate();
        _stage.At(1.5f);
        Assert.Equal(1, Place);
        _stage.Cutscene.Sample(3.5f);
        Assert.Equal(15, Place, 0.01f);
        // This also passes without complaints, since the empty name may give none. Anything logged
        // has to be about "Fly".
        Assert.All(_stage.Game.Complaints, line => Assert.Contains("Fly", line));
    }

    [Fact]
    public void A_legacy_clip_isn_t_played()
    {
        _stage.Add<AnimatorTrack, PlayAnimatorClip>(c =>
        {
            c.animationClip = Clips.Resting("old", 5);
            c.animationClip.Legacy = true;
        });
        _stage.At(0.5f);
        _stage.Game.Step();
        Assert.Equal(-50, Place);
    }

    [Fact]
    public void Missing_animations_are_logged_and_neither_show_nor_turn_anything()
    {
        _stage.Add<AnimatorTrack, PlayAnimatorStateClip>(c => c.animationStateName = "Fly");
        // The clip never plays, so its rewind must leave this angle alone and not put another in
        // its place.
        _stage.Body.LocalEulerAngles = new(0, 30, 0);
        _stage.At(0.5f);
        _stage.At(2);
        Assert.Contains("Fly", Assert.Single(_stage.Game.Errors));
        _stage.Cutscene.Rewind();
        Assert.Equal(30, _stage.Body.LocalEulerAngles.y, 0.01f);
    }
}
