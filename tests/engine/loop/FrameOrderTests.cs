/*
 * Pins down the order in which a frame runs component steps, posted work, routines, later calls
 * and tweens. Recorder adds a word to its static list at each of these, and the test adds a "|"
 * before each frame, so the joined list reads as a timeline. Two further tests cover frame lengths
 * that are refused and a very long frame.
 */
using System;
using System.Collections;
using System.Collections.Generic;
using Engine;
using Xunit;

namespace Tests.engine.loop;

public class FrameOrderTests
{
    sealed class Recorder : ScriptComponent
    {
        public static readonly List<string> Calls = [];

        protected override void CreateStep() => Calls.Add("create");
        protected override void EnableStep() => Calls.Add("enable");
        protected override void StartStep()
        {
            Calls.Add("start");
            Run(Waits("next", () => null));
            // Begun in the first frame, this has waited 0.034 seconds after the second and 0.068
            // after the third, so it ends in the third. The tween of 0.05 seconds ends there for
            // the same reason.
            Run(Waits("seconds", () => new Seconds(0.04f)));
            Run(Waits("physics", () => Wait.Physics));
            Run(Waits("frame end", () => Wait.FrameEnd));
            // Even with no delay the call comes in the next frame, not in this one.
            CallLater(() => Calls.Add("later"), 0);
            Tweens.Value(Object, 0, 1, 0.05f, _ => Calls.Add("tween"), () => Calls.Add("tween end"));
        }

        protected override void FixedStep() => Calls.Add("fixed");
        protected override void FrameStep() => Calls.Add("frame");
        protected override void LateStep() => Calls.Add("late");

        static IEnumerator Waits(string name, Func<object?> yielded)
        {
            yield return yielded();
            Calls.Add("after " + name);
        }
    }

    [Fact]
    public void Three_frames_run_in_the_stated_order()
    {
        using var game = new TestGame();
        Recorder.Calls.Clear();
        MainThread.Post(() => Recorder.Calls.Add("posted"));
        // Create and enable run inside Add, before the first "|".
        new SceneObject("recorder").Add<Recorder>();
        for (var frame = 0; frame < 3; frame++)
        {
            Recorder.Calls.Add("|");
            game.Step(seconds: frame == 0 ? 0.01f : 0.034f);
        }
        Assert.Equal(
            "create enable"
            // The frame is too short for a fixed step, so the start step comes right before the frame step.
            + " | posted start frame tween late after frame end"
            + " | fixed after physics frame after next later tween late"
            + " | fixed frame after seconds tween tween end late",
            string.Join(' ', Recorder.Calls));
    }

    [Theory]
    [InlineData(-1f)]
    [InlineData(float.NaN)]
    [InlineData(float.PositiveInfinity)]
    public void A_frame_without_a_real_length_is_refused(float seconds)
    {
        using var game = new TestGame();
        Assert.Throws<ArgumentOutOfRangeException>(() => game.Step(seconds: seconds));
    }

    [Fact]
    public void A_stall_is_not_caught_up_in_full()
    {
        using var game = new TestGame();
        var counter = new SceneObject().Add<FixedCounter>();
        // The fixed steps are capped, but the real clock still moves on by the full 100 seconds.
        game.Step(seconds: 100);
        Assert.InRange(counter.Steps, 1, 10);
        Assert.Equal(100, Time.RealNow);
    }

    sealed class FixedCounter : ScriptComponent
    {
        public int Steps;
        protected override void FixedStep() => Steps++;
    }
}
