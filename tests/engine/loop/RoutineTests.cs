/*
 * Checks routines, which are enumerators run by a component that pause at each yielded value until
 * it is satisfied. Run carries a routine to its first open wait at once, and the tests then move
 * the game on by hand with Step. Most routines come from Say, which notes its progress in the
 * shared list, and Said returns that list as text and empties it, so each check sees only what
 * happened since the one before. Until and Work are waits that the test itself opens.
 */
using System;
using System.Collections;
using System.Collections.Generic;
using Engine;
using Xunit;

namespace Tests.engine.loop;

public class RoutineTests
{
    sealed class Host : ScriptComponent;

    sealed class Until(Func<bool> done) : CustomWait
    {
        public override bool KeepWaiting => !done();
    }

    /// <summary>
    /// Ends when the test calls Complete, since finishing early does nothing here.
    /// </summary>
    sealed class Work : AsyncOperation
    {
        protected override void FinishNow() { }
    }

    readonly List<string> _said = [];

    static Host NewHost() => new SceneObject("host").Add<Host>();

    /// <summary>A routine that logs its text with a number: "a0" when it begins, "a1" after the first wait, and so on.</summary>
    IEnumerator Say(string text, params object?[] yields)
    {
        // The body of an iterator runs only when it is first advanced, so a nested Say notes its
        // "0" when the outer routine reaches it, not when it is passed in.
        _said.Add(text + "0");
        for (var i = 0; i < yields.Length; i++)
        {
            yield return yields[i];
            _said.Add($"{text}{i + 1}");
        }
    }

    /// <summary>
    /// Empties the list as well, so a bare call just drops the words noted so far.
    /// </summary>
    string Said()
    {
        var text = string.Join(' ', _said);
        _said.Clear();
        return text;
    }

    [Fact]
    public void What_is_satisfied_already_goes_on_in_the_same_step()
    {
        using var game = new TestGame();
        var host = NewHost();
        var ended = host.Run(Say("x"));
        var done = new Work();
        done.Complete();
        Said();
        // The first four yields are satisfied already, the nested routine because it has no waits
        // of its own, so "a4" is reached inside Run. Only the null waits for a frame.
        host.Run(Say("a", new Until(() => true), ended, done, Say("inner"), null));
        Assert.Equal("a0 a1 a2 a3 inner0 a4", Said());
        game.Step();
        Assert.Equal("a5", Said());
    }

    [Fact]
    public void What_is_not_there_yet_is_waited_for()
    {
        using var game = new TestGame();
        var host = NewHost();
        var open = false;
        var work = new Work();
        var other = host.Run(Say("other", new Until(() => open)));
        host.Run(Say("cond", new Until(() => open)));
        host.Run(Say("seconds", new Seconds(0.05f)));
        host.Run(Say("routine", other));
        host.Run(Say("work", work));
        host.Run(Say("nested", Say("inner", null, null)));
        Said();
        game.Step();
        // The nested routine needs two frames for its two nulls, and 0.05 seconds is longer than
        // one default frame.
        Assert.Equal("inner1", Said());
        work.Complete();
        open = true;
        game.Step();
        // In starting order. A routine that waits for another is resumed in the call in which that one ends.
        Assert.Equal("other1 routine1 cond1 seconds1 work1 inner2 nested1", Said());
    }

    [Fact]
    public void Every_wait_ends_in_the_frame_that_makes_its_time_full()
    {
        using var game = new TestGame();
        var host = NewHost();
        var doomed = new SceneObject();
        // Four ways to wait 0.1 seconds begin together and must all come due in the fifth frame of
        // 0.02.
        host.Run(Say("routine", new Seconds(0.1f)));
        host.CallLater(() => _said.Add("later"), 0.1f);
        Tweens.After(host.Object, 0.1f, () => _said.Add("tween"));
        SceneObject.Destroy(doomed, 0.1f);
        // By rounding, the sum of five such frames is a little less than 0.1.
        game.Step(4, 0.02f);
        // A scene object counts as true while it exists and as false once it is destroyed.
        Assert.Equal(("routine0", true), (Said(), doomed));
        game.Step(1, 0.02f);
        Assert.Equal(("routine1 later tween", false), (Said(), doomed));
    }

    [Fact]
    public void Waiting_for_the_end_of_the_frame_twice_takes_two_frames()
    {
        using var game = new TestGame();
        NewHost().Run(Say("a", Wait.FrameEnd, Wait.FrameEnd));
        game.Step();
        // The second wait begins at the end of this frame and must not be satisfied by that same
        // end.
        Assert.Equal("a0 a1", Said());
        game.Step();
        Assert.Equal("a2", Said());
    }

    [Fact]
    public void Deactivating_ends_routines_and_disabling_does_not()
    {
        using var game = new TestGame();
        var host = NewHost();
        host.Run(Say("a", null, null, null));
        // A disabled component's routine still goes on to "a1". Deactivating the object ends it,
        // and activating the object again doesn't bring it back.
        host.Enabled = false;
        game.Step();
        host.Object.SetActive(false);
        host.Object.SetActive(true);
        game.Step();
        Assert.Equal("a0 a1", Said());
        host.Object.SetActive(false);
        // On an inactive object the routine doesn't even begin: nothing is said, and one error is
        // logged.
        Assert.False(host.Run(Say("b")).IsRunning);
        Assert.Equal("", Said());
        Assert.Single(game.Log, line => line.Kind == LogKind.Error);
    }

    [Fact]
    public void A_failure_takes_those_along_who_wait_for_it()
    {
        using var game = new TestGame();
        var host = NewHost();
        IEnumerator Fail()
        {
            // Puts the failure into a later step, so that another routine can already be waiting
            // by then.
            yield return null;
            throw new InvalidOperationException("broken on purpose");
        }
        var failing = host.Run(Fail());
        var waiting = host.Run(Say("a", failing));
        // The brackets make an array holding one null. A bare null would be taken for the array
        // itself.
        host.Run(Say("b", [null]));
        game.Step();
        Assert.Equal("a0 b0 b1", Said());
        Assert.False(waiting.IsRunning);
        // Waiting for a routine that has failed already ends the newcomer too, after its first
        // word.
        Assert.False(host.Run(Say("late", failing)).IsRunning);
        Assert.Equal("late0", Said());
        Assert.Single(game.Log, line => line.Kind == LogKind.Exception);
    }

    [Theory]
    [InlineData("stop all")]
    [InlineData("deactivate")]
    [InlineData("destroy")]
    public void Nobody_goes_on_because_the_routine_that_it_waits_for_is_stopped_with_it(string how)
    {
        using var game = new TestGame();
        var host = NewHost();
        var child = NewHost();
        // As a child it is reached when the host is deactivated or destroyed, but StopAll on the
        // host leaves its routines alone.
        child.Transform.SetParent(host.Transform);
        var inner = host.Run(Say("inner", [null]));
        host.Run(Say("outer", inner));
        var below = child.Run(Say("below", inner));
        Said();
        if (how == "stop all") host.StopAll();
        else if (how == "deactivate") host.Object.SetActive(false);
        else SceneObject.DestroyNow(host.Object);
        // The child's own routine isn't stopped with those of its parent, but has nothing left to wait for.
        Assert.Equal(how == "stop all" ? "below1" : "", Said());
        Assert.False(below.IsRunning);
    }

    [Fact]
    public void Finally_blocks_run_once_also_when_a_routine_stops_itself()
    {
        using var game = new TestGame();
        var host = NewHost();
        IEnumerator Guarded(string name, Func<Routine?>? stop)
        {
            try
            {
                // Run returns only at this yield, so "self" is assigned before the stop function
                // reads it.
                yield return null;
                // A routine can't be closed while its own code is running, so one that stops
                // itself goes on to its next yield and is closed there. A null does nothing.
                host.Stop(stop?.Invoke());
                _said.Add(name + " goes on to its yield");
                yield return null;
                _said.Add("never");
            }
            finally { _said.Add(name + " closed"); }
        }
        Routine? self = null!;
        self = host.Run(Guarded("self", () => self));
        var other = host.Run(Guarded("other", null));
        game.Step();
        Assert.Equal("self goes on to its yield,self closed,other goes on to its yield", string.Join(',', _said));
        _said.Clear();
        other.Stop();
        // Stopping again must not run the finally block a second time.
        other.Stop();
        Assert.Equal("other closed", Said());
    }

    [Fact]
    public void An_endless_routine_does_not_hang_the_frame()
    {
        using var game = new TestGame();
        static IEnumerator Endless()
        {
            while (true) yield return new Until(() => true);
        }
        NewHost().Run(Endless());
        game.Step(2);
        // Each wait is satisfied at once, so the routine would never leave the step by itself. A
        // single error after two frames shows that it isn't taken up again.
        Assert.Single(game.Log, line => line.Kind == LogKind.Error);
    }

    [Fact]
    public void Later_calls_come_once_and_can_be_taken_back()
    {
        using var game = new TestGame();
        var host = NewHost();
        void Ring() => _said.Add("ring");
        host.CallLater(Ring, 0.05f);
        // All three are due in the same frame and run in order, so the first ring comes before the
        // cancelling and the last is taken back. Each mention of Ring makes a delegate equal to
        // the others, which is how it is found.
        host.CallLater(() => host.CancelLater(Ring), 0.05f);
        host.CallLater(Ring, 0.05f);
        game.Step(4);
        Assert.Equal("ring", Said());
        host.CallLater(Ring, 0.05f);
        host.CallLater(GiveUp, 0.05f);
        host.CallLater(Ring, 0.05f);
        game.Step(4);
        Assert.Equal("ring ring", Said());

        void GiveUp()
        {
            // Cancelling itself while it runs, and then failing, must not cost the ring that comes
            // after it.
            host.CancelLater(GiveUp);
            throw new InvalidOperationException("gives up");
        }
    }
}
