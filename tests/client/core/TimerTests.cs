/*
 * Checks when tweens, timeouts, timers and pool timers call back, and in which order. The
 * constructor puts a hand-moved clock in place of the wall clock, and Pass moves it together with
 * the game time, so the speed of the machine does not matter. Callbacks add letters to _heard and
 * Who_fires_when adds a dot per second: "..A.." is a call in the third second. The pool timer is
 * the exception; its test waits in real time.
 */
using System;
using System.Threading;
using Engine;
using KZ;
using Veltra;
using Xunit;

namespace Tests;

public sealed class TimerTests : IDisposable
{
    readonly TestGame _game = new();
    readonly HandClock _clock = new();
    readonly SceneObject _object = new();
    string _heard = "";

    public TimerTests()
    {
        WallClock.Source = _clock;
        _object.Add<KZTimeoutManager>();
        _object.Add<AppRoot>();
    }

    static KZTimeoutManager Timeouts => KZTimeoutManager.instance!;

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// What is set up, and which callbacks are called in four seconds. Each adds its letter, and a dot is added after each second.
    /// </summary>
    public static TheoryData<string, Action<TimerTests>, string> Courses => new()
    {
        { "tween: beside one of its name", t => { t.Tween("A", 0.5f); t.Tween("A", 2.5f); }, "A..A.." },
        {
            "tween: started anew", t =>
            {
                t.Tween("A", 0.5f);
                t.Tween("B", 0.5f);
                // Clears by object and short name: the first A is gone, B fires in the first
                // second, and the new A at 1.5 s in the second.
                ITweenHelper.ClearTimeout(t._object, "A");
                t.Tween("A", 1.5f);
            },
            "B.A..."
        },
        {
            "tween: cancelled by its whole name", t =>
            {
                t.Tween("A", 0.5f);
                t.Tween("B", 0.5f);
                // The short name matches nothing here, so A still fires; B goes because its prefix
                // is given too.
                ITweenHelper.Cancel("A");
                ITweenHelper.Cancel("_ITween_Timeout_B");
            },
            "A...."
        },
        { "tween: all cancelled", t => { t.Tween("A", 0.5f); ITweenHelper.Cancel(null); }, "...." },

        {
            "timeouts by their time, then their order", t =>
            {
                t.Timeout("A", 2.5f);
                t.Timeout("B", 0.5f);
                t.Timeout("C", 0.5f);
            },
            "BC..A.."
        },
        { "timeout: cleared with its call", t => Timeouts.ClearTimeout(t.Timeout("A", 1.5f), true), "A...." },
        { "timeout: cleared without", t => { Timeouts.ClearTimeout(t.Timeout("A", 0.5f), false); t.Timeout("B", 1.5f); }, ".B..." },
        { "timeout: all cleared", t => { t.Timeout("A", 0.5f); Timeouts.ClearAllTimeout(); }, "...." },
        {
            "timeout: cleared by one that is due with it", t =>
            {
                // B has the id 2 as the second timeout of this manager. It is due in the same
                // frame, but is no longer called.
                t.Timeout("A", 0.5f, () => Timeouts.ClearTimeout(2, false));
                t.Timeout("B", 0.5f);
            },
            "A...."
        },
        { "timeout: made by another", t => t.Timeout("A", 0.5f, () => t.Timeout("B", 2)), "A..B.." },
        {
            "timeout: after one that fails", t =>
            {
                // The letter is added before the throw, so A is heard; B, due in the same frame,
                // and the later C still get their calls.
                t.Timeout("A", 0.5f, () => throw new FormatException());
                t.Timeout("B", 0.5f);
                t.Timeout("C", 1.5f);
            },
            "AB.C..."
        },
        { "timeout: game time runs ahead", t => { Time.Scale = 4; t.Timeout("A", 2.5f); }, "..A.." },

        { "timer: not started", t => t.Timer("A"), "...." },
        { "timer: once", t => t.Timer("A").Start(1.2f), ".A..." },
        { "timer: looping", t => t.Timer("A", loop: true).Start(1.2f), ".A.A.A." },
        {
            "timer: looping, but released", t =>
            {
                // Release wins over loop: A fires once at 1.2 s, where the plain loop above goes
                // on at 2.4 s and 3.6 s.
                t.Timer("A", loop: true, release: true).Start(1.2f);
                t.Timer("B").Start(1.2f);
            },
            ".AB..."
        },
        { "timer: stopped and started again", t => { var a = t.Timer("A", loop: true); a.Stop(); a.Start(0.5f); }, "A...." },
        {
            "timer: removes itself and the next", t =>
            {
                // Assigned first because the lambda uses the variable. When it fires, all holds
                // the three timers, and the slice names the firing one and B. C must still get its
                // turn in that pass.
                Veltra.Timer[] all = [];
                all = [Timers.Instance.Create(() => Array.ForEach(all[..2], Timers.Instance.Destory), true), t.Timer("B"), t.Timer("C")];
                foreach (var timer in all) timer.Start(0.5f);
            },
            "C...."
        },
    };

    [Theory]
    [MemberData(nameof(Courses))]
    public void Who_fires_when(string what, Action<TimerTests> setUp, string expected)
    {
        setUp(this);
        for (var i = 0; i < 4; i++, _heard += ".") Pass(1);
        Assert.Equal((what, expected), (what, _heard));
    }

    [Fact]
    public void A_waiting_timer_tells_how_long_it_still_has()
    {
        var left = 0f;
        // The callback gets the elapsed time minus the whole: 1 - 2.5 = -1.5 after one second.
        Timers.Instance.Create(null, cbt: time => left = time).Start(2.5f);
        Pass(1);
        Assert.Equal(-1.5f, left, 0.001f);
    }

    [Fact]
    public void Moves_show_their_object_and_end_in_the_space_that_was_asked_for()
    {
        // Away from the origin, so that a world target and a local one end apart: x is 1 for the
        // first mover and 101 for the second.
        _object.Transform.Position = new(100, 0, 0);
        SceneObject[] movers = [new(), new(), new()];
        foreach (var mover in movers)
        {
            mover.Transform.SetParent(_object.Transform, false);
            mover.SetActive(false);
        }
        ITweenHelper.MoveTo(movers[0], 1, 2, 3, 0.5f, () => _heard += "A");
        ITweenHelper.MoveTo(movers[1], 1, 2, 3, 0.5f, () => _heard += "B", Ease.Linear, null, local: true);
        // One of two seconds leads halfway from 10 to 30, so to 20, and C is not called yet.
        ITweenHelper.MovePath(movers[2], [new(0, 10, 0), new(0, 30, 0)], 2, () => _heard += "C");
        var value = 0f;
        // One of four seconds leads a quarter of the way from 10 to 50, which is 20 as well.
        ITweenHelper.TickValue(_object, 4, 10, 50, now => value = now, null);
        Pass(1);
        Assert.Equal(("AB", new Vector3(1, 2, 3), new Vector3(101, 2, 3)),
            (_heard, movers[0].Transform.Position, movers[1].Transform.Position));
        Assert.Equal(20, movers[2].Transform.Position.y, 0.5f);
        Assert.Equal(20, value, 0.5f);
    }

    [Fact]
    public void A_pool_timer_repeats_on_the_main_thread_until_its_manager_goes()
    {
        MainThreadManager.Create();
        var timer = TimerManager.getInstance.CreateTimer(() => _heard += MainThread.IsCurrent ? "m" : "?", 1);
        Assert.False(timer.Enabled);
        TimerManager.getInstance.StartTimer(timer);
        // The outcome is not checked here, since the pattern below fails when fewer than two calls
        // came.
        SpinWait.SpinUntil(() =>
        {
            _game.Step();
            return _heard.Length > 1;
        }, 10_000);
        TimerManager.DestroyInstance();
        Assert.Matches("^mm+$", _heard);
        Assert.False(timer.Enabled);
    }

    void Pass(int seconds)
    {
        // Each second is 25 frames of 40 ms. The clock moves before the frame, so that the frame
        // already sees the new time.
        for (var i = 0; i < 25 * seconds; i++)
        {
            _clock.Move(TimeSpan.FromMilliseconds(40));
            _game.Step(1, 0.04f);
        }
    }

    void Tween(string name, float seconds) => ITweenHelper.CreateTimeout(_object, () => _heard += name, seconds, name);

    /// <summary>
    /// The name travels as the parameter and comes back to the callback; the returned id is what
    /// ClearTimeout takes. Time.Scale has no effect: at scale 4, a timeout of 2.5 s still fires in
    /// the third second.
    /// </summary>
    long Timeout(string name, float seconds, Action? then = null) => Timeouts.CreateTimeout((_, parameter) =>
    {
        _heard += parameter;
        then?.Invoke();
    }, seconds, name);

    /// <summary>
    /// The timer stands still until Start is called on it.
    /// </summary>
    Veltra.Timer Timer(string name, bool loop = false, bool release = false) =>
        Timers.Instance.Create(() => _heard += name, loop, null, release);
}
