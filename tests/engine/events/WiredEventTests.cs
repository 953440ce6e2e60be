/*
 * Checks events whose calls are wired by data, as target, method name and argument, along with
 * listeners added in code and messages sent by name. All three end in the methods of Receiver,
 * which note what they were given in Got. Only methods marked with Message can be reached by name.
 * The test class is created anew for each test, so each has its own game and receiver.
 */
using System;
using System.Collections.Generic;
using Engine;
using Engine.Events;
using Xunit;

namespace Tests.engine.events;

public sealed class WiredEventTests : IDisposable
{
    /// <summary>
    /// Methods differ in access on purpose: private and protected ones count when marked, while the
    /// public Secret doesn't, since it has no mark.
    /// </summary>
    class Receiver : ScriptComponent
    {
        public readonly List<object?> Got = [];
        public WiredEvent Wired = new();
        public float Level;

        [Message] void Plain() => Got.Add("plain");
        [Message] protected void Count(int value) => Got.Add(value);
        [Message] public void Scale(float value) => Got.Add(value);
        [Message] public void Say(string value) => Got.Add(value);
        [Message] public void Switch(bool value) => Got.Add(value);
        [Message] public void Take(EngineObject? value) => Got.Add(value);
        [Message] public void Fail() => throw new InvalidOperationException("on purpose");
        /// <summary>
        /// A property that can only be set is reached by its name like a method with one parameter.
        /// It fills Level and leaves Got alone.
        /// </summary>
        [Message] float Volume { set => Level = value; }
        public void Secret() => Got.Add("secret");
    }

    /// <summary>
    /// Used as the receiver, so that methods, even private ones, have to be found in the base
    /// class.
    /// </summary>
    sealed class Heir : Receiver;

    /// <summary>
    /// Must stand before the receiver: fields are set in the order they are written, and the scene
    /// object is made within the running game.
    /// </summary>
    readonly TestGame _game = new();
    readonly Receiver _receiver = new SceneObject("receiver").Add<Heir>();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Wired_calls_hand_over_their_constant_or_the_value_of_the_event()
    {
        var wired = new WiredEvent<float>
        {
            Calls =
            [
                new() { Target = _receiver, Method = "Plain" },
                new() { Target = _receiver, Method = "Count", Pass = WiredArgument.Int, Int = 3 },
                new() { Target = _receiver, Method = "Scale", Pass = WiredArgument.Float, Float = 1.5f },
                new() { Target = _receiver, Method = "Say", Pass = WiredArgument.Text, Text = "hello" },
                new() { Target = _receiver, Method = "Switch", Pass = WiredArgument.Bool, Bool = true },
                new() { Target = _receiver, Method = "Take", Pass = WiredArgument.Object, Object = _receiver.Object },
                new() { Target = _receiver, Method = "Take", Pass = WiredArgument.Object },
                new() { Target = _receiver, Method = "Scale", Pass = WiredArgument.Value },
                new() { Target = _receiver, Method = "Volume", Pass = WiredArgument.Value },
                new() { Target = _receiver, Method = "Plain", Pass = WiredArgument.Value },
                new() { Target = _receiver.Object, Method = "SetActive", Pass = WiredArgument.Bool },
            ],
        };
        // Pass decides which argument arrives: a constant of the call or the event's 0.25. The
        // second Plain takes no parameter and drops the value, a Take without an object gets null,
        // and SetActive gets the unset Bool, false, which switches the object off.
        wired.Invoke(0.25f);
        Assert.Equal(["plain", 3, 1.5f, "hello", true, _receiver.Object, null, 0.25f, "plain"], _receiver.Got);
        Assert.Equal((0.25f, false), (_receiver.Level, _receiver.Object.Active));
    }

    [Fact]
    public void Listeners_come_after_wired_calls_and_a_fault_or_a_destroyed_target_stops_only_itself()
    {
        var gone = new SceneObject("gone").Add<Receiver>();
        var wired = new WiredEvent
        {
            Calls =
            [
                new() { Target = _receiver, Method = "Fail" },
                new() { Target = gone, Method = "Plain" },
                new() { Target = _receiver, Method = "Secret" },
                new() { Target = _receiver, Method = "Count", Pass = WiredArgument.Text, Text = "three" },
                new() { Target = _receiver, Method = "Plain" },
            ],
        };
        wired.Add(() => throw new InvalidOperationException("listener"));
        wired.Add(gone.Fail);
        wired.Add(() => _receiver.Got.Add("listener"));
        // Destroyed only after wiring, so the event still holds a call and a listener that lead to
        // it.
        SceneObject.DestroyNow(gone.Object);
        wired.Invoke();
        wired.Invoke();
        // Of five calls and three listeners only the last of each leaves a trace, in both rounds:
        // the failures before them were passed over.
        Assert.Equal(["plain", "listener", "plain", "listener"], _receiver.Got);
        Assert.Empty(gone.Got);
        Assert.Contains(_game.Log, line => line.Text.Contains("receiver: Heir: 'Count' takes Int32, given String"));
        // The event was raised twice, but the unmarked method is reported once.
        Assert.Single(_game.Log, line => line.Text.Contains("Heir.Secret"));
    }

    [Fact]
    public void What_changes_while_it_is_raised_counts_from_the_next_time()
    {
        var wired = new WiredEvent();
        var calls = "";
        void Late() => calls += "late ";
        void Last() => calls += "last ";
        // In the first round Last still runs, although removed, and Late doesn't yet. In the
        // second Late is removed and added again while the round goes on, and still runs just
        // once.
        wired.Add(() =>
        {
            calls += "first ";
            wired.Remove(Last);
            wired.Remove(Late);
            wired.Add(Late);
        });
        wired.Add(Last);
        wired.Invoke();
        wired.Invoke();
        Assert.Equal("first last first late ", calls);
        wired.Calls = [new() { Target = _receiver, Method = "Plain" }];
        // Removes the listeners only; the wired call stays and adds the one entry in Got.
        wired.RemoveAll();
        wired.Invoke();
        Assert.Equal(("first last first late ", 1), (calls, _receiver.Got.Count));
    }

    [Fact]
    public void A_copy_calls_itself_where_the_original_does_and_leaves_the_listeners_behind()
    {
        _receiver.Wired.Calls = [new() { Target = _receiver, Method = "Take", Pass = WiredArgument.Object, Object = _receiver.Object }];
        _receiver.Wired.Add(() => _receiver.Got.Add("listener"));
        // Target and argument lay within the copied object, so in the copy both point to the
        // copy's own parts.
        var copy = SceneObject.Copy(_receiver);
        copy.Wired.Invoke();
        Assert.Equal((1, 0), (copy.Got.Count, _receiver.Got.Count));
        Assert.Same(copy.Object, copy.Got[0]);
        // Replacing the copy's event must leave the original's alone: that one still runs its
        // wired call and its listener, hence 2.
        copy.Wired = new();
        copy.Wired.Invoke();
        _receiver.Wired.Invoke();
        Assert.Equal((1, 2), (copy.Got.Count, _receiver.Got.Count));
    }

    [Fact]
    public void Messages_reach_every_marked_method_of_that_name()
    {
        var second = _receiver.Object.Add<Receiver>();
        var above = new SceneObject("above");
        var third = above.Add<Receiver>();
        _receiver.Transform.SetParent(above.Transform);
        // Send reaches both receivers on the object; SendUp also goes on to the parent's, which
        // makes three.
        Assert.Equal(2, _receiver.Send("Count", 7));
        Assert.Equal(3, _receiver.SendUp("Volume", 0.5f));
        Assert.Equal(0, above.Send("Nothing"));
        Assert.Equal(0, above.Send("Secret"));
        // The result counts methods that ran to their end: a wrong argument type and a method that
        // throws both give 0.
        Assert.Equal(0, above.Send("Count", "seven"));
        Assert.Equal(0, above.Send("Fail"));
        Assert.Equal((7, 7, 0), (_receiver.Got[0], second.Got[0], third.Got.Count));
        Assert.Equal(0.5f, third.Level);
        Assert.Equal((typeof(float), null),
            (Messages.Find(typeof(Heir), "Volume")?.Parameter, Messages.Find(typeof(Heir), "Plain")?.Parameter));
    }

    [Fact]
    public void Raising_an_event_costs_no_memory()
    {
        var wired = new WiredEvent<float>
        {
            Calls =
            [
                new() { Target = _receiver, Method = "Volume", Pass = WiredArgument.Value },
                new() { Target = _receiver, Method = "Volume", Pass = WiredArgument.Float },
            ],
        };
        var sum = 0f;
        wired.Add(value => sum += value);
        wired.Add(value => sum -= value);
        // Raised once before measuring, so that one-time costs of the first call, such as
        // compiling, aren't counted.
        wired.Invoke(1);
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 1000; i++) wired.Invoke(i);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
