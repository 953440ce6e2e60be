/*
 * Checks single rules of a cutscene: which plays are refused, when clips enter and exit, who acts,
 * which tracks and layers count, which clock drives the time, and how blends, helpers and easing
 * get their values. A typical test adds clips to a ClipStage, moves the time with Sample, At or
 * Play and Step, and reads the stage's body, the cutscene or the game's complaints and errors.
 * Probe turns a clip's entry and exit into callbacks, and LateReader notes positions late in a
 * frame.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Reel;
using Reel.ActionClips;
using Tests.engine.animation;
using Xunit;

namespace Tests.client.cutscene;

public sealed class CutsceneRuleTests : IDisposable
{
    /// <summary>
    /// It does nothing to the actor. The callbacks may be null, and an exception in one leaves
    /// through OnEnter or OnExit, which the test of a failing clip relies on.
    /// </summary>
    sealed class Probe : ActorActionClip
    {
        [NotSaved] public float Length = 1;
        [NotSaved] public Action? Entered, Exited;

        public override float length { get => Length; set => Length = value; }

        protected override void OnEnter() => Entered?.Invoke();
        protected override void OnExit() => Exited?.Invoke();
    }

    /// <summary>Notes where its object stands when the picture is drawn.</summary>
    sealed class LateReader : ScriptComponent
    {
        public readonly List<float> Places = [];

        /// <summary>
        /// Rounding takes out small float errors, so the places can be compared with whole numbers.
        /// </summary>
        protected override void LateStep() => Places.Add(MathF.Round(Transform.Position.x));
    }

    readonly ClipStage _stage = new();

    Cutscene Cutscene => _stage.Cutscene;

    [Fact]
    public void A_play_that_can_t_begin_is_refused_with_its_reason_and_changes_nothing()
    {
        _stage.AddSections(new("first", 0), new("second", 4));
        _stage.Add<Probe>();

        // The reasons listed below follow the order of these calls. The NaN speed adds one of its
        // own beside that of the switched-off object.
        Assert.False(Cutscene.PlaySection("third"));
        Assert.False(Cutscene.Play(5, 4, WrapMode.Once, null, Cutscene.PlayingDirection.Forwards));
        Assert.False(Cutscene.Play(float.NaN));
        Cutscene.playbackSpeed = float.NaN;
        Cutscene.Object.SetActive(false);
        Assert.False(Cutscene.Play());
        Cutscene.Object.SetActive(true);
        Assert.Null(Cutscene.playingSection);

        // The name is found in spite of its case and the blanks around it. The section ends at 4,
        // where the second begins.
        Assert.True(Cutscene.PlaySection(Cutscene.GetSectionByName(" FIRST "), WrapMode.Once, out var end));
        Assert.False(Cutscene.PlaySection("second"));
        Assert.Equal((4, "first"), (end, Cutscene.playingSection!.name));
        Cutscene.Pause();
        // On a paused cutscene this only resumes: it returns true, yet the first section goes on
        // and still ends at 4.
        Assert.True(Cutscene.PlaySection("second"));
        Assert.Equal((false, "first", 4f), (Cutscene.isPaused, Cutscene.playingSection.name, Cutscene.playTimeEnd));
        Cutscene.Stop();
        Cutscene.Stop();

        string[] reasons =
        [
            "Null Section Provided", "End Time must be greater than Start Time.", "The start time NaN is refused", "The playback speed NaN",
            "The cutscene can't be played", "Cutscene is already Running.", "Play called on a Paused cutscene.",
            "Called Stop on a non-active",
        ];
        // Zip ends with the shorter list, so the counts have to be compared as well. The texts are
        // only the beginnings of the complaints.
        Assert.Equal(reasons.Length, _stage.Game.Complaints.Length);
        Assert.All(reasons.Zip(_stage.Game.Complaints), pair => Assert.StartsWith(pair.First, pair.Second));
    }

    [Fact]
    public void A_clip_timed_to_a_section_s_last_frame_enters_and_exits_with_it()
    {
        const float frame = 0.033333335f;
        _stage.AddSections(new("first", 0), new("second", 0.7f));
        var calls = new List<int>();
        // Clip i runs from frame i to frame 21, so the 21 ends are all about 0.7, but each is
        // rounded in its own way. An end that falls just behind the section's must not cost the
        // clip its exit.
        for (var i = 0; i < 21; i++)
        {
            // Each round needs its own copy, because the callbacks would otherwise share i and see
            // its last value.
            var start = i;
            _stage.Add<Probe>(clip =>
            {
                clip.startTime = start * frame;
                clip.length = (21 - start) * frame;
                clip.Entered = () => calls.Add(start);
                clip.Exited = () => calls.Add(-start);
            });
        }
        Cutscene.PlaySection("first");
        _stage.Game.Step(30);
        Assert.False(Cutscene.isActive);
        // These are 21 entries and 21 exits. Clip 0 notes 0 for both, so the list is judged by its
        // count.
        Assert.Equal(42, calls.Count);
    }

    [Fact]
    public void The_sections_of_a_status_play_one_after_another_wherever_the_figure_has_gone()
    {
        string[] names = ["hit", "stun", "dead"];
        _stage.AddSections([.. names.Select((name, i) => new Section(name, i))]);
        var calls = new List<string>();
        for (var i = 0; i < names.Length; i++)
        {
            var start = i;
            var name = names[i];
            _stage.Add<CTranslateOffset>(clip =>
            {
                clip.startTime = start;
                clip.length = 0.9f;
                clip.offsetPosition = new(0, 0.5f, 0);
                // The offset is full at 0.3, gone at 0.6 and stays so, which brings the body back
                // to its place before the section ends.
                clip.curve = new(new(0, 0), new(0.3f, 1), new(0.6f, 0), new(0.9f, 0));
            });
            _stage.Add<Probe>(clip =>
            {
                clip.startTime = start;
                clip.length = 0.5f;
                clip.Entered = () => calls.Add(name);
            });
        }
        var reached = new List<string>();
        Cutscene.OnSectionReached += section => reached.Add(section.name);
        foreach (var name in new[] { "hit", "hit", "stun", "dead", "stun" })
        {
            var isLoop = name == "stun";
            // The body moves before every play. An origin kept from an earlier play would throw it
            // back and fail the check of x.
            _stage.Body.Position += Vector3.Right;
            var place = _stage.Body.Position;
            Cutscene.RewindNoUndo();
            Cutscene.PlaySection(name, isLoop ? WrapMode.Loop : WrapMode.Once, () => calls.Add("done"));
            for (var frame = 0; frame < 40; frame++)
            {
                _stage.Game.Step();
                // The offset is 0.5 times a curve from 0 to 1, with 0.01 to spare on either side.
                Assert.InRange((_stage.Body.Position - place).y, -0.01f, 0.51f);
                Assert.Equal(place.x, _stage.Body.Position.x);
            }
            // A loop doesn't end by itself, so Stop has to bring its "done".
            if (isLoop) Cutscene.Stop();
            Assert.Equal(place, _stage.Body.Position);
        }
        Assert.Equal("hit done hit done stun done dead done stun done", string.Join(' ', calls));
        // "hit" at 0 isn't reported. Playing it ends at 1, where "stun" begins, and on the way to
        // "dead" at 2 the time passes "stun" first.
        Assert.Equal("stun stun stun dead stun dead stun dead", string.Join(' ', reached));
    }

    [Fact]
    public void A_status_that_is_replayed_never_lets_the_figure_s_own_animation_through()
    {
        // The actor's own animation rests at 1 and the clip's at 5, so each noted place tells
        // which of the two was in effect.
        _stage.Actor.Add<Animator>().Controller = Clips.Controller(Clips.Resting("own", 1));
        _stage.Add<AnimatorTrack, PlayAnimatorClip>(clip =>
        {
            clip.startTime = 0;
            clip.length = 10;
            clip.animationClip = Clips.Resting("hit", 5);
        });
        var seen = _stage.Actor.Add<LateReader>().Places;
        for (var i = 0; i < 3; i++)
        {
            Cutscene.RewindNoUndo();
            Cutscene.Play();
            _stage.Game.Step(3);
        }
        Cutscene.Stop(Cutscene.StopMode.Hold);
        _stage.Game.Step(2);
        // Three times three frames and two after the hold make 11 places. The first play needs a
        // frame to take effect, but the restarts before the fourth and the seventh frame must not
        // let a 1 through.
        Assert.Equal([1, 5, 5, 5, 5, 5, 5, 5, 5, 1, 1], seen);
    }

    [Fact]
    public void A_clip_that_fails_is_logged_with_its_path_and_the_play_goes_on()
    {
        var exits = 0;
        var isDone = false;
        // Only the first probe throws. The second must still exit once, and the play must still
        // reach its callback.
        _stage.Add<Probe>(clip => clip.Entered = () => throw new InvalidOperationException("broken"));
        _stage.Add<Probe>(clip => clip.Exited = () => exits++);
        Cutscene.Play(0, 3, WrapMode.Once, () => isDone = true, Cutscene.PlayingDirection.Forwards);
        _stage.Game.Step(100);
        Assert.True(isDone);
        Assert.Equal(1, exits);
        // Single also demands that the failure is logged once and not again in later frames.
        Assert.Contains("cutscene/__GroupsRoot__/self/Probe: Probe", Assert.Single(_stage.Game.Errors));
    }

    [Fact]
    public void Blends_are_never_negative_when_a_clip_is_shortened()
    {
        var clip = _stage.Add<AnimateProperties>(clip =>
        {
            clip.length = 2;
            clip.blendIn = 0.5f;
            clip.blendOut = 1;
        });
        // The blends are cut to fit into 0.25: the blend-in of 0.5 shrinks to the whole length,
        // and the blend-out gets the 0 that is left. The new length minus the old blend-in would
        // be -0.25.
        clip.endTime = clip.startTime + 0.25f;
        Assert.Equal((0.25f, 0.25f, 0), (clip.length, clip.blendIn, clip.blendOut));
    }

    [Theory]
    [InlineData("", true)]
    [InlineData("Hit:1", false)]
    [InlineData("Miss:1,Hit:0", true)]
    [InlineData("Hit,0:Miss,1", true)]
    [InlineData("Crit:1", true)]
    [InlineData("Miss:yes", false)]
    [InlineData("Miss", false)]
    public void Tags_decide_which_tracks_play(string condition, bool plays)
    {
        var entries = 0;
        _stage.Add<Probe>(clip => clip.Entered = () => entries++).parent!.tagParameter = condition;
        // With these tags "Hit:1" fails. The row "Hit,0:Miss,1" shows that the two separators may
        // trade places. A tag that isn't set, such as Crit, doesn't hold a track back, but a
        // missing value or one that is no number does.
        Cutscene.cutsceneTags = new() { keyValue = { ["Hit"] = 0, ["Miss"] = 1 } };
        _stage.At(0.5f);
        Assert.Equal(plays ? 1 : 0, entries);
        // The clip must be left before it can count another entry. Without tags the condition no
        // longer matters, so both cases gain one entry.
        Cutscene.Rewind();
        Cutscene.cutsceneTags = null;
        _stage.At(0.5f);
        Assert.Equal(plays ? 2 : 1, entries);
    }

    [Fact]
    public void Actors_are_bound_by_group_name_while_the_time_is_0()
    {
        var other = new SceneObject("other");
        _stage.Add<Probe>();
        // The group is called "self" and is found in spite of the capitals.
        Cutscene.SetGroupActorOfName("SELF", other);
        Assert.Equal([other], Cutscene.GetAffectedActors());
        Cutscene.SetGroupActorOfName("nobody", other);
        _stage.At(1);
        // The time is 1 by now, so the group keeps its actor. This is the second error, after the
        // one for the unknown group.
        Cutscene.SetGroupActorOfName("self", _stage.Actor);
        Assert.Equal([other], Cutscene.GetAffectedActors());
        Assert.Equal(2, _stage.Game.Errors.Length);
    }

    [Theory]
    [InlineData("exit")]
    [InlineData("rewind")]
    [InlineData("switch off")]
    public void A_stand_in_plays_for_the_hidden_actor_until_the_cutscene_ends(string ending)
    {
        var parent = new SceneObject("parent");
        parent.Transform.Position = new(5, 0, 0);
        _stage.Body.SetParent(parent.Transform);
        Cutscene.Transform.Position = new(1, 0, 0);
        Cutscene.Validate();
        var group = (ActorGroup)Cutscene.groups[0];
        group.referenceMode = ActorGroup.ActorReferenceMode.UseInstanceHideOriginal;
        group.initialCoordinates = ActorGroup.ActorInitialTransformation.UseLocal;
        group.initialLocalPosition = new(0, 2, 0);
        Cutscene.Sample(1);
        Assert.NotEqual(_stage.Actor, group.actor);
        Assert.Equal(parent.Transform, group.actor!.Transform.Parent);
        Assert.Equal(new(1, 2, 0), group.actor.Transform.Position);
        Assert.False(_stage.Actor.Active);

        if (ending == "exit") Cutscene.SkipAll();
        if (ending == "rewind") Cutscene.Rewind();
        if (ending == "switch off") Cutscene.Object.SetActive(false);
        Assert.Equal(_stage.Actor, group.actor);
        Assert.True(_stage.Actor.Active);
        Assert.Equal(1, parent.Transform.ChildCount);
        // After each of the endings a new sample must be able to hide the actor again.
        Cutscene.Sample(1);
        Assert.False(_stage.Actor.Active);
    }

    [Fact]
    public void An_actor_may_be_placed_in_the_cutscene_before_it_plays()
    {
        Cutscene.Transform.EulerAngles = new(0, 90, 0);
        Cutscene.Validate();
        var group = (ActorGroup)Cutscene.groups[0];
        group.initialCoordinates = ActorGroup.ActorInitialTransformation.UseLocal;
        group.initialLocalPosition = new(0, 0, 2);
        group.initialLocalRotation = new(0, 45, 0);
        Cutscene.Sample(1);
        // The cutscene's quarter turn around y carries the local (0, 0, 2) to x 2, and the angles
        // add up: 90 + 45 = 135.
        Assert.Equal(2, _stage.Body.Position.x, 0.001f);
        Assert.Equal(135, _stage.Body.EulerAngles.y, 0.001f);
    }

    [Theory]
    [InlineData(Cutscene.UpdateMode.Normal, 0.5f)]
    [InlineData(Cutscene.UpdateMode.UnscaledTime, 1)]
    [InlineData(Cutscene.UpdateMode.AnimatePhysics, 0.167f)]
    public void The_time_follows_the_game_s_clock_the_real_one_or_the_physics(Cutscene.UpdateMode mode, float time)
    {
        Time.Scale = 0.5f;
        Cutscene.updateMode = mode;
        Cutscene.Play();
        // Ten frames of 0.1 make one real second. At half speed the game's clock gets 0.5 of it,
        // and the physics mode comes to 0.167, about 0.0167 a frame.
        _stage.Game.Step(10, 0.1f);
        Assert.Equal(time, Cutscene.currentTime, 0.01f);
    }

    [Fact]
    public void Layers_are_shown_only_while_the_cutscene_is_sampled()
    {
        var hidden = new SceneObject("hidden") { Layer = 5 };
        var other = new SceneObject("other") { Layer = 6 };
        hidden.SetActive(false);
        other.SetActive(false);
        Cutscene.explicitActiveLayers = true;
        // The mask has one bit for each layer. Only bit 5 is set, so the object on layer 6 stays
        // off.
        Cutscene.activeLayers = 1 << 5;
        Cutscene.Sample(1);
        Assert.Equal((true, false), (hidden.Active, other.Active));
        // Rewind must also undo the switch and turn the object off as it was before.
        Cutscene.Rewind();
        Assert.False(hidden.Active);
    }

    [Fact]
    public void Helpers_round_and_set_bits()
    {
        // Bit 33 wraps around to 33 - 32 = 1, and bit 1 has the value 2.
        Assert.Equal(2, ReelUtils.SetBitMask(0, 33));
        Assert.True(ReelUtils.TestBitMask(2, 1));
        // Each part is rounded to five decimals, which turns -2.5e-6 into 0.
        Assert.True(ReelUtils.ClipPrecision(new(0.3141593f, -2.5e-6f, 7.891011f)).Equals(new(0.31416f, 0, 7.89101f)));
    }

    [Theory]
    [InlineData(EaseType.Linear, 0.25f, 0.25f)]
    [InlineData(EaseType.QuadraticIn, 0.5f, 0.25f)]
    [InlineData(EaseType.QuarticOut, 0.5f, 0.9375f)]
    [InlineData(EaseType.CubicInOut, 0.25f, 0.0625f)]
    [InlineData(EaseType.SinusoidalOut, 1 / 3f, 0.5f)]
    [InlineData(EaseType.BackIn, 0.5f, -0.0877f)]
    [InlineData(EaseType.BounceOut, 1 / 2.75f, 1)]
    [InlineData(EaseType.ElasticIn, -1, 0)]
    [InlineData(EaseType.BackInOut, 2, 1)]
    public void Easing_goes_by_the_number_of_its_kind(EaseType type, float time, float share)
    {
        // The share is spread over 3 to 7, so QuadraticIn at 0.5 gives 3 + 4 * 0.25 = 4. BackIn
        // may leave that range, as 3 - 4 * 0.0877 = 2.649 does, while the times -1 and 2 give the
        // start and the end.
        Assert.Equal(3 + 4 * share, Reel.Easing.Ease(type, 3, 7, time), 1e-3f);
        Assert.Equal(3 + 4 * share, Reel.Easing.Ease(type, new Vector3(3, 0, 0), new Vector3(7, 0, 0), time).x, 1e-3f);
    }

    public void Dispose() => _stage.Dispose();
}
