/*
 * Registers handlers that each append a letter to _heard, pushes events and compares the text, so
 * both who was called and in which order count. Events are pushed at once or with a delay that is
 * counted in ticks, which come from a direct TickEventCmd call or from a ticker component in the
 * running game. The bus is static, so each test works inside its own TestGame, which Dispose ends.
 */
using System;
using System.Linq;
using System.Threading;
using Engine;
using KZ;
using Xunit;
using static KZ.KZSysEventMgr;
using static KZ.KZSysEventType;

namespace Tests;

public sealed class EventBusTests : IDisposable
{
    /// <summary>
    /// Being a record, two new holders are equal to each other. The bus must therefore tell holders
    /// apart by reference, or removing one would take the other's handlers too.
    /// </summary>
    sealed record AlikeHolder : KZSysEventHolder;

    readonly TestGame _game = new();
    string _heard = "";

    public void Dispose() => _game.Dispose();

    /// <summary>What is done after the handlers A and B were registered, and which handlers each of two pushes then calls.</summary>
    public static TheoryData<string, Action<EventBusTests>, string> Registrations => new()
    {
        { "twice runs twice", t => RegEvent(BATTLE_START, t.A), "ABA|ABA|" },
        { "the last of two goes", t => { RegEvent(BATTLE_START, t.A); UnRegEvent(BATTLE_START, t.A); }, "AB|AB|" },
        {
            "what isn't there", t =>
            {
                UnRegEvent(BATTLE_START, t.C);
                // A is registered, but for another type, so it stays.
                UnRegEvent(BATTLE_SUMMON, t.A);
                UnRegByHolder(new KZSysEvtObj());
            },
            "AB|AB|"
        },
        { "one by one", t => { UnRegEvent(BATTLE_START, t.A); UnRegEvent(BATTLE_START, t.B); }, "||" },
        { "all at once", _ => UnRegAll(BATTLE_START), "||" },
        { "added in a push", t => RegEvent(BATTLE_START, _ => RegEvent(BATTLE_START, t.C)), "AB|ABC|" },
        {
            "removed in a push", t =>
            {
                // The push that is under way still calls C, and only the next one goes without it.
                // In the same way, a handler added in a push is first called by the next push.
                RegEvent(BATTLE_START, _ => UnRegEvent(BATTLE_START, t.C));
                RegEvent(BATTLE_START, t.C);
            },
            "ABC|AB|"
        },
        {
            "a holder takes its own away, once", t =>
            {
                AlikeHolder mine = new(), other = new();
                RegEvent(BATTLE_START, t.C, other);
                RegEvent(BATTLE_START, t.A, mine);
                RegEvent(BATTLE_START, t.B, mine);
                UnRegByHolder(mine);
                // The second call finds nothing left and must not touch the other holder's C.
                UnRegByHolder(mine);
            },
            "ABC|ABC|"
        },
        { "the type None", t => { RegEvent(None, t.C); PushEvent(None); }, "AB|AB|" },
        { "another run", _ => NextRun(), "||" },
    };

    [Theory]
    [MemberData(nameof(Registrations))]
    public void Who_hears_a_push(string what, Action<EventBusTests> change, string expected)
    {
        RegEvent(BATTLE_START, A);
        RegEvent(BATTLE_START, B);
        change(this);
        for (var i = 0; i < 2; i++, _heard += "|") PushEvent(BATTLE_START);
        // The name of the case stands on both sides only to show up in the message of a failure.
        Assert.Equal((what, expected), (what, _heard));
    }

    /// <summary>The delays of the events, and when they fire. Each adds its number, from 1, and a dot is added after each tick.</summary>
    [Theory]
    [InlineData(new[] { 5 }, "....1...")]
    [InlineData(new[] { 2, 2 }, ".1..2....")]
    [InlineData(new[] { 1, 0, int.MinValue }, "1.2.3.....")]
    [InlineData(new[] { 4, 1 }, "...1.2...")]
    public void Delayed_events_count_their_ticks_one_after_another(int[] delays, string expected)
    {
        RegEvent(BATTLE_BUFF_ADD, ctx => _heard += ctx!.intParam1);
        foreach (var (i, delay) in delays.Index()) PushEventDelay(BATTLE_BUFF_ADD, new() { intParam1 = i + 1 }, delay);
        // Only the first event in the queue counts down. With delays 2 and 2 the second starts
        // counting when the first has fired, so they come in ticks 2 and 4. Zero or a negative
        // delay still takes one tick.
        for (var tick = 0; tick < 7; tick++, _heard += ".") KZSysEventMgr.getInstance.TickEventCmd(0);
        Assert.Equal(expected, _heard);
    }

    [Fact]
    public void A_failing_handler_ends_its_push_and_the_event_is_not_fired_again()
    {
        RegEvent(BATTLE_START, A);
        RegEvent(BATTLE_START, _ => throw new FormatException());
        RegEvent(BATTLE_START, B);
        PushEventDelay(BATTLE_START, null, 1);
        Assert.Throws<FormatException>(() => KZSysEventMgr.getInstance.TickEventCmd(0));
        // The event has left the queue although its push failed, so this tick neither throws nor
        // calls A again. B is never reached.
        KZSysEventMgr.getInstance.TickEventCmd(0);
        Assert.Equal("A", _heard);
    }

    [Fact]
    public void Another_thread_can_delay_an_event_while_a_handler_runs_and_it_fires_on_the_main_thread()
    {
        new SceneObject().Add<KZSysEventIndieTicker>();
        RegEvent(NOTICE_OPEN_ONE, _ => _heard += MainThread.IsCurrent);
        RegEvent(BATTLE_START, _ =>
        {
            // The handler waits for the other thread. If the bus held a lock while it calls
            // handlers, the thread would get stuck and Join would give false after five seconds.
            var other = new Thread(() => PushEventDelay(NOTICE_OPEN_ONE, null, 2));
            other.Start();
            _heard += other.Join(5000) ? "queued " : "blocked ";
        });
        PushEventDelay(BATTLE_START, null, 1);
        // The first event fires and queues the second one, whose delay of 2 isn't over within
        // these two frames. It takes the third.
        _game.Step(2);
        Assert.Equal("queued ", _heard);
        _game.Step();
        Assert.Equal("queued True", _heard);
    }

    static void NextRun()
    {
        // Has to be read before the game ends, as the next run starts in the same folder.
        var folder = Application.PersistentPath;
        Game.End();
        Game.Start(new() { DataFolder = folder });
    }

    void A(KZSysEventCtx? ctx) => _heard += "A";
    void B(KZSysEventCtx? ctx) => _heard += "B";
    void C(KZSysEventCtx? ctx) => _heard += "C";
}
