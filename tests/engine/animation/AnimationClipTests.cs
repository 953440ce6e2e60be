/*
 * Checks how clips write to objects: which members they reach, how packed frames are joined, what
 * is refused, and when events are sent. Show builds an object with a Probe and a child "Arm",
 * plays a clip at a fixed time and returns the Probe to be examined. The Probe's setters are built
 * to show whether and how they were called: one changes its value and two throw. Tests that count
 * log entries rely on the TestGame they create first.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine;
using Engine.Events;
using Tests.engine.templates;
using Xunit;

namespace Tests.engine.animation;

public class AnimationClipTests
{
    enum Mood { Calm }

    sealed class Probe : ScriptComponent
    {
        public float number;
        public int count;
        public bool flag;
        public Color color = new(0.5f, 0.5f, 0.5f, 1);
        public Sprite? sprite;
        public Mood mood;
        public readonly List<string> Heard = [];
        float _checked;

        /// <summary>
        /// Adds 1, so that a clip writing past the setter, straight to the field, would be noticed:
        /// 1.75 has to arrive as 2.75.
        /// </summary>
        [Saved] float Checked { get => _checked; set => _checked = value + 1; }

        public float Seen => _checked;

        [Animated] internal Vector2 Passed { get; set; }

        /// <summary>
        /// Has no attribute, so a clip must refuse it without calling the setter; the exception
        /// would show up in the log.
        /// </summary>
        int Unmarked { get => 0; set => throw new InvalidOperationException("unmarked"); }

        /// <summary>
        /// May be animated, but its setter fails. That must be logged once and must not keep the
        /// other tracks from moving.
        /// </summary>
        [Saved] float Closed { get => 0; set => throw new InvalidOperationException("closed"); }

        [Message] void Count(int value) => Heard.Add("count " + value);
        [Message] void Say(string text) => Heard.Add(text);
    }

    /// <summary>Applies a clip at the given time to an object with a child "Arm".</summary>
    static Probe Show(float time, params ClipTrack[] tracks) =>
        Show(time, new AnimationClip { Name = "clip", Length = 4, Tracks = tracks });

    static Probe Show(float time, AnimationClip clip)
    {
        var o = new SceneObject("probe");
        var probe = o.Add<Probe>();
        new SceneObject("Arm").Transform.SetParent(o.Transform);
        var player = o.Add<ClipPlayer>();
        // The time is set before Play, which doesn't rewind it.
        player.Add(clip, "clip").Time = time;
        player.Play("clip");
        // A step of no length applies the clip at exactly the given time.
        Game.Step(0);
        return probe;
    }

    [Fact]
    public void Tracks_set_members_through_their_setters()
    {
        using var game = new TestGame();
        var picture = new Sprite(new Texture2D(1, 1), default, default);
        // Rises by 1 a second, so at 1.75 the value is 1.75. An int gets 1, cut off and not
        // rounded, and a bool gets true.
        var ramp = Curve.Linear(0, 0, 4, 4);
        var probe = Show(1.75f,
            new() { member = "Probe.number", x = ramp },
            new() { member = "Probe.count", x = ramp },
            new() { member = "Probe.flag", x = ramp },
            new() { member = "Probe.checked", x = ramp },
            new() { member = "Probe.passed", y = ramp },
            new() { member = "Probe.color", w = ramp },
            new() { member = "Probe.sprite", sprites = [new(), new() { time = 1.5f, sprite = picture }, new() { time = 2 }] },
            new() { path = "Arm", member = "active", x = Curve.Constant(0) },
            new() { path = "Arm", member = "rotation", y = Curve.Linear(0, 0, 1.75f, 270) });
        Assert.Equal((1.75f, 1, true, 2.75f), (probe.number, probe.count, probe.flag, probe.Seen));
        // Only y has a curve, so x keeps its value. In the same way the color changes just its
        // alpha, which w drives.
        Assert.Equal(new Vector2(0, 1.75f), probe.Passed);
        Assert.Equal(new Color(0.5f, 0.5f, 0.5f, 1.75f), probe.color);
        // A sprite stays until the next key: at 1.75 the key at 1.5 holds, and the empty one at 2
        // hasn't come yet.
        Assert.Same(picture, probe.sprite);
        var arm = probe.Transform.Find("Arm")!;
        Assert.False(arm.Object.Active);
        Assert.True(Quaternion.Euler(0, 270, 0) == arm.LocalRotation);
        Assert.Empty(game.Log);
    }

    [Fact]
    public void A_material_is_animated_for_one_renderer_alone()
    {
        using var game = new TestGame();
        var shared = new Material(Shader.Find("Engine/Unlit"));
        var renderer = new SceneObject().Add<MeshRenderer>();
        // The same material fills both slots, so the test sees that each of them is animated and
        // that the shared one keeps its 0.
        renderer.SharedMaterials = [shared, shared];
        var player = renderer.Object.Add<ClipPlayer>();
        player.Add(Clips.Resting("fade", 0.25f, member: "Material._Fade"), "fade");
        player.Play("fade");
        game.Step();
        Assert.Equal((0, 0.25f, 0.25f),
            (shared.GetFloat("_Fade"), renderer.SharedMaterials[0]!.GetFloat("_Fade"), renderer.SharedMaterials[1]!.GetFloat("_Fade")));
    }

    [Fact]
    public void What_is_missing_or_closed_is_told_once_and_the_rest_moves()
    {
        using var game = new TestGame();
        var probe = Show(1,
            new() { path = "Leg", member = "position", x = Curve.Constant(1) },
            new() { member = "Probe.Heard", x = Curve.Constant(1) },
            new() { member = "Probe.mood", x = Curve.Constant(1) },
            new() { member = "Probe.unmarked", x = Curve.Constant(1) },
            new() { member = "Probe.sprite", x = Curve.Constant(1) },
            new() { member = "String.Length", x = Curve.Constant(1) },
            new() { member = "Probe.closed", x = Curve.Constant(1) },
            new() { member = "Probe.number", x = Curve.Constant(1) });
        // Playing the clip again must not repeat the messages.
        probe.Get<ClipPlayer>()!.Stop();
        probe.Get<ClipPlayer>()!.Play("clip");
        game.Step();
        Assert.Equal(1, probe.number);
        // Six tracks can't be bound: a missing child, a list, an enum, an unmarked property, a
        // sprite with a number curve and a type that is no component. The failing setter adds the
        // one exception, which makes 7. The last track still sets number.
        Assert.Equal(6, game.Log.Count(l => l.Text.StartsWith("probe: ClipPlayer: ", StringComparison.Ordinal)));
        Assert.Single(game.Log, l => l.Kind == LogKind.Exception && l.Text.StartsWith("probe: Probe, ", StringComparison.Ordinal));
        Assert.Equal(7, game.Log.Count);
    }

    /// <summary>
    /// A row holds 10 values for each time: 3 for the position, since that is the width if none is
    /// given, 4 for the rotation and 3 for the scale.
    /// </summary>
    static ClipFrames Frames(float[] times, float[] values) => new()
    {
        times = times,
        members = [new() { member = "position" }, new() { path = "Arm", member = "rotation", width = 4 }, new() { member = "scale" }],
        values = values,
    };

    [Theory]
    [InlineData(0, 0, 0, 1)]
    [InlineData(1, 0, 0, 1)]
    [InlineData(1.5f, 2, 45, 2)]
    [InlineData(2, 4, 90, 3)]
    [InlineData(2.25f, 4, 67.5f, 3)]
    [InlineData(4, 4, 0, 3)]
    public void Frames_are_joined_by_straight_lines_and_even_turns(float time, float place, float angle, float scale)
    {
        using var game = new TestGame();
        var turned = Quaternion.Euler(0, 90, 0);
        // The second quaternion is negated, which means the same rotation.
        var probe = Show(time, new AnimationClip
        {
            Length = 4,
            Frames =
            [
                Frames([1, 2, 3],
                [
                    0, 0, 0, 0, 0, 0, 1, 1, 1, 1,
                    4, 0, 0, -turned.x, -turned.y, -turned.z, -turned.w, 3, 1, 1,
                    4, 0, 0, 0, 0, 0, 1, 3, 1, 1,
                ]),
            ],
        });
        Assert.Equal((place, scale), (probe.Transform.LocalPosition.x, probe.Transform.LocalScale.x));
        Assert.Equal(0, Quaternion.Angle(Quaternion.Euler(0, angle, 0), probe.Transform.Find("Arm")!.LocalRotation), 0.01f);
    }

    [Theory]
    [InlineData("expected 20 values for 2 times, found 19", 2, 19, 3)]
    [InlineData("expected a width of 1 to 4, found 400", 2, 20, 400)]
    [InlineData("expected times that rise, found 0 as number 1", 0, 20, 3)]
    public void A_damaged_clip_is_refused(string reason, float secondTime, int values, int width)
    {
        using var game = new TestGame();
        // With widths of 3, 4 and 3, two times need 20 values. The width of 400 doesn't fit 20
        // values either, but its own message is expected, so widths must be checked before the
        // values are counted.
        var frames = Packed.Record<ClipFrames>(
            ("times", Packed.List(0f, secondTime)),
            ("values", Packed.List([.. Enumerable.Repeat<object?>(1f, values)])),
            ("members", Packed.List(
                Packed.Record<FrameMember>(("member", "position")),
                Packed.Record<FrameMember>(("member", "rotation"), ("width", 4)),
                Packed.Record<FrameMember>(("member", "scale"), ("width", width)))));
        var tree = new DraftTree();
        tree.Records.Add(Packed.Record<AnimationClip>(("frames", Packed.List(frames))));
        var clip = new AnimationClip { State = EngineObject.Life.Awaited };
        var fault = Assert.Throws<InvalidDataException>(() => ((IPackedAsset)clip).Load(new("Test.anim", Packed.Bytes(tree), [])));
        Assert.Contains(reason, fault.Message);
    }

    [Theory]
    [InlineData(WrapMode.Hold, 1, "start,count 3,end", "")]
    [InlineData(WrapMode.Loop, 1, "start,count 3,end,start", "count 3,end,start", "count 3,end,start")]
    [InlineData(WrapMode.PingPong, 1, "start,count 3,end", "count 3,start", "count 3,end", "count 3,start")]
    [InlineData(WrapMode.Loop, -1, "end,count 3,start,end", "count 3,start,end", "count 3,start,end")]
    public void Events_are_sent_once_as_they_are_passed(WrapMode wrap, float speed, params string[] heard)
    {
        using var game = new TestGame();
        var clip = new AnimationClip
        {
            Length = 1,
            Events =
            [
                new() { Method = "Say", Pass = WiredArgument.Text, Text = "start" },
                new() { Time = 0.5f, Method = "Count", Pass = WiredArgument.Int, Int = 3 },
                new() { Time = 1, Method = "Say", Pass = WiredArgument.Text, Text = "end" },
            ],
        };
        var probe = new SceneObject().Add<Probe>();
        var player = probe.Object.Add<ClipPlayer>();
        var state = player.Add(clip, "clip");
        state.Wrap = wrap;
        state.Speed = speed;
        // A clip that runs backwards has to start at its end, or it would have nothing to pass.
        state.NormalizedTime = speed < 0 ? 1 : 0;
        player.Play("clip");
        game.Step(seconds: 0.25f);
        foreach (var expected in heard)
        {
            // Four steps of a quarter are one length of the clip. Heard is cleared after each
            // group, so an event sent twice, or too late, shows up in the next. Where a loop
            // wraps, both "end" and "start" are sent; where PingPong turns, the event there is
            // sent only once.
            game.Step(4, 0.25f);
            Assert.Equal(expected, string.Join(',', probe.Heard));
            probe.Heard.Clear();
        }
    }
}
