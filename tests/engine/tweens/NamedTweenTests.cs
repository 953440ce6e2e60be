/*
 * Checks the tweens that are started through static calls on Tweens and can be stopped by object
 * and name. Each test starts some, lets the game take frames of a chosen length and compares the
 * calls noted in _calls, whose order counts too. It matters where a tween starts: one begun
 * between two steps counts the next frame in full, while one begun through InFrame gets no time
 * from the frame that starts it. The game is created before the object and disposed after each
 * test.
 */
using System;
using System.Collections.Generic;
using Engine;
using Xunit;

namespace Tests.engine.tweens;

public sealed class NamedTweenTests : IDisposable
{
    readonly TestGame _game = new();
    readonly SceneObject _object = new("panel");
    readonly List<string> _calls = [];

    public void Dispose() => _game.Dispose();

    Action Note(string call) => () => _calls.Add(call);

    /// <summary>Calls <paramref name="start"/> inside a frame, before the tweens run, as the game does.</summary>
    void InFrame(Action start, float seconds = TestGame.Frame)
    {
        // The posted action runs at the beginning of the coming step, ahead of the tweens.
        MainThread.Post(start);
        _game.Step(1, seconds);
    }

    [Fact]
    public void A_timeout_cleared_and_set_again_calls_once_after_its_full_time()
    {
        Tweens.After(_object, 2, Note("first"), "tip");
        _game.Step(10, 0.1f);
        Tweens.Stop(_object, "tip");
        InFrame(() => Tweens.After(_object, 2, Note("second"), "tip"));
        // With the frame that started it, 2 seconds would now be over; without it only 1.9 are, so
        // nothing may have been called.
        _game.Step(19, 0.1f);
        Assert.Empty(_calls);
        _game.Step(30, 0.1f);
        Assert.Equal(["second"], _calls);
    }

    [Fact]
    public void A_value_runs_from_its_first_frame_to_the_exact_end_before_the_final_call()
    {
        var values = new List<float>();
        InFrame(() =>
        {
            // The -1 marks the final call, so the list shows that it comes after the last value
            // and only once.
            Tweens.Value(_object, 10, 10.3f, 0.3f, values.Add, () => values.Add(-1));
            Assert.Empty(values);
        });
        _game.Step(8, 0.1f);
        // The starting frame reports 10 and three frames of 0.1 the rest; the other five steps
        // must add nothing. In between rounding is allowed, but the end has to be exactly 10.3.
        Assert.Equal([10, 10.1f, 10.2f, 10.3f, -1], values, (a, b) => MathF.Abs(a - b) < 1e-5f);
        Assert.Equal(10.3f, values[^2]);
    }

    [Fact]
    public void Nothing_ends_inside_the_call_or_the_frame_that_starts_it()
    {
        // The frame lasts a full second and the timeout none, yet the call waits for the next
        // frame, which may itself take no time.
        InFrame(() => Tweens.After(_object, 0, Note("now")), 1);
        Assert.Empty(_calls);
        _game.Step(1, 0);
        Assert.Equal(["now"], _calls);
    }

    [Fact]
    public void Time_counts_only_while_the_object_is_active_and_the_game_runs()
    {
        var parent = new SceneObject();
        _object.Transform.SetParent(parent.Transform);
        Tweens.After(_object, 1, Note("done"));
        _game.Step(2, 0.25f);
        parent.SetActive(false);
        _game.Step(5, 0.25f);
        parent.SetActive(true);
        Time.Scale = 0;
        _game.Step(5, 0.25f);
        Time.Scale = 1;
        // Of the frames so far only 2 + 1 count, 0.75 seconds together; the five while inactive
        // and the five at scale 0 do not. The next one completes the second, so the timeout went
        // on from where it was held.
        _game.Step(1, 0.25f);
        Assert.Empty(_calls);
        _game.Step(1, 0.25f);
        Assert.Equal(["done"], _calls);
    }

    [Fact]
    public void Tweens_end_silently_with_their_object()
    {
        Tweens.Move(_object, Vector3.One, 0.1f, Note("moved"));
        Tweens.After(_object, 0.1f, Note("late"));
        _game.Step(1, 0.05f);
        SceneObject.DestroyNow(_object);
        _game.Step(5, 0.1f);
        Assert.Empty(_calls);
        // A tween that still touched the destroyed object would leave a warning or an error here.
        Assert.DoesNotContain(_game.Log, line => line.Kind != LogKind.Log);
    }

    [Fact]
    public void Stopping_reaches_exactly_what_it_names()
    {
        var other = new SceneObject();
        // The name "ab" is there to show that names are compared whole, not by their beginning.
        foreach (var (o, name) in new[] { (_object, "a"), (_object, "b"), (other, "a"), (other, "b"), (other, "c"), (other, "ab") })
            Tweens.After(o, 0.1f, Note($"{o.Name}.{name}"), name);
        // Two tweens may have the same name on the same object.
        Tweens.After(other, 0.1f, Note("again"), "b");
        Tweens.Stop(_object, "a");
        Tweens.StopNamed("c");
        _game.Step(3, 0.1f);
        // Stop with an object spares the same name on another, StopNamed reaches across objects,
        // and calls due in one frame come in the order in which their tweens were started.
        Assert.Equal(["panel.b", "New Object.a", "New Object.b", "New Object.ab", "again"], _calls);
        Tweens.After(other, 0.1f, Note("never"));
        Tweens.StopAll();
        _game.Step(3, 0.1f);
        Assert.DoesNotContain("never", _calls);
    }

    [Fact]
    public void A_move_takes_over_from_an_older_one_and_ends_exactly_there()
    {
        var parent = new SceneObject();
        parent.Transform.Position = new(10, 0, 0);
        _object.Transform.SetParent(parent.Transform, false);
        Tweens.Move(_object, new(0, 9, 0), 1, Note("first"));
        _game.Step(2, 0.1f);
        // The new move has another name and counts in the parent's space, yet it ends the older
        // one, whose final call is never made. OutBack shoots past its goal, and the goal can't be
        // written exactly in binary, so an end that is only calculated might miss it.
        Tweens.Move(_object, new(0.1f, 0.7f, 0.3f), 0.5f, Note("second"), Ease.OutBack, "other", local: true);
        _game.Step(20, 0.1f);
        Assert.Equal(["second"], _calls);
        Assert.True(_object.Transform.LocalPosition.Equals(new(0.1f, 0.7f, 0.3f)));
    }

    [Fact]
    public void A_path_starts_at_its_first_point_and_is_covered_at_even_speed()
    {
        var places = new List<Vector3>();
        // The path is 1 + 3 = 4 long and takes 2 seconds, so each quarter second covers 0.5. With
        // equal time for each section the first would take a whole second instead of half of one.
        InFrame(() => Tweens.MovePath(_object, [new(5, 0, 0), new(6, 0, 0), new(6, 3, 0)], 2));
        for (var i = 0; i < 5; i++)
        {
            places.Add(_object.Transform.LocalPosition);
            _game.Step(1, 0.25f);
        }
        _game.Step(5, 0.25f);
        places.Add(_object.Transform.LocalPosition);
        Assert.Equal("(5, 0, 0) (5.5, 0, 0) (6, 0, 0) (6, 0.5, 0) (6, 1, 0) (6, 3, 0)", string.Join(" ", places));
    }

    [Fact]
    public void A_recycled_tween_keeps_nothing_of_its_past()
    {
        Tweens.Start(true, true, LogKind.Error);
        Tweens.Value(_object, 0, 1, 0.1f, _ => _calls.Add("step"), Note("old"), name: "old");
        _game.Step(2, 0.1f);
        _calls.Clear();
        Tweens.After(_object, 0.2f, Note("new"), "new");
        // If the new tween reused the finished one with its name still set, this would stop it.
        Tweens.StopNamed("old");
        _game.Step(5, 0.1f);
        Assert.Equal(["new"], _calls);
    }

    [Fact]
    public void Calls_that_fail_or_start_more_do_not_hold_up_the_others()
    {
        // Each step starts the next tween of no duration. If that ran within the same frame, the
        // frame would never end, which the upper bound of 20 calls guards against.
        void Again() => Tweens.Value(_object, 0, 1, 0, _ =>
        {
            _calls.Add("again");
            Again();
        });
        Tweens.Value(_object, 0, 1, 0, _ => throw new InvalidOperationException("step"), () => throw new InvalidOperationException("end"));
        Again();
        Tweens.After(_object, 0, Note("other"));
        _game.Step(2);
        Assert.Contains("other", _calls);
        Assert.InRange(_calls.Count, 2, 20);
        // The final call is made although the step before it threw, and the log names the object
        // concerned.
        Assert.Contains(_game.Log, line => line.Kind == LogKind.Exception && line.Text.Contains("panel") && line.Text.Contains("end"));
    }

    [Fact]
    public void Waiting_timeouts_cost_no_memory()
    {
        for (var i = 0; i < 100; i++) Tweens.After(_object, 1e6f, null);
        // These first frames take up what is allocated only once, so that the measured ones show
        // the steady cost.
        _game.Step(50);
        var before = GC.GetAllocatedBytesForCurrentThread();
        _game.Step(1000);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
