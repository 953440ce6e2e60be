/*
 * Tests the sound engine by a table of short scenes. Each row posts events and steers them on a
 * Stage, and WhatIsHeard then compares the recording, tone by tone, and the list of ended events
 * with what the row expects. The package of tones is shared by all rows, but each row runs in a
 * game of its own, so ids count from 1 and times from 0.
 */
using System;
using System.Collections.Generic;
using Engine;
using Xunit;
using static Tests.engine.sound.ToneContent;

namespace Tests.engine.sound;

public class SoundEngineTests(ToneContent content) : IClassFixture<ToneContent>
{
    /// <summary>How loud one tone is between two times of the recording.</summary>
    readonly record struct Part(int Pitch, double From, double To, double Loudness);

    /// <summary>A run with two objects, stepped a tenth of a second at a time.</summary>
    sealed class Stage(TestGame game)
    {
        public SceneObject One { get; } = new("one");
        public SceneObject Two { get; } = new("two");
        public List<string> Ends { get; } = [];

        public uint Post(string name) => Post(name, One);

        /// <summary>
        /// The callback must come on the main thread. It notes the id and the real time, rounded to
        /// a tenth, in the order in which the events end.
        /// </summary>
        public uint Post(string name, SceneObject on) => SoundEngine.Post(name, on, id =>
        {
            Assert.True(MainThread.IsCurrent);
            Ends.Add($"{id} at {Engine.Time.RealNow:0.0}");
        });

        /// <summary>
        /// Only whole tenths make sense here: 0.25 would be rounded to two steps, or 0.2 s.
        /// </summary>
        public void Wait(double seconds) => game.Step((int)Math.Round(seconds * 10), 0.1f);
    }

    /// <summary>
    /// The names are read from the table on each call, so it doesn't matter that the table is
    /// declared further down.
    /// </summary>
    public static TheoryData<string> Names => [.. s_rows.Keys];

    /// <summary>
    /// Under each name stand the steps, the tones expected in the recording and the ends, in their
    /// order. An event that still sounds when the steps are over has no end.
    /// </summary>
    static readonly Dictionary<string, (Action<Stage> Steps, Part[] Heard, string Ends)> s_rows = new()
    {
        ["a sound and its end"] = (s =>
        {
            // The case of the name doesn't matter. The bell falls silent at 0.5, and its end is
            // told in the frame after that, at 0.6.
            s.Post("ring");
            s.Wait(1);
        }, [new(Bell, 0, 0.5, 0.5), new(Bell, 0.5, 1, 0)], "1 at 0.6"),
        ["a loop goes on without a gap until it is stopped"] = (s =>
        {
            // A gap of 0.02 s would lower the loudness over a whole second only from 0.5 to 0.49,
            // within the tolerance. The window from 0.29 to 0.31 would show it.
            s.Post("Hum");
            s.Wait(1);
            SoundEngine.Act("hum", SoundAction.Stop, s.One);
            s.Wait(1);
        }, [new(Hum, 0, 1, 0.5), new(Hum, 0.29, 0.31, 0.5), new(Hum, 1.02, 2, 0)], "1 at 1.1"),
        ["fades"] = (s =>
        {
            // Halfway through a fade the loudness is 0.5 * √0.5 = 0.354, not 0.25. The 1000 for
            // the stop is in milliseconds, so that fade runs from 2 to 3.
            s.Post("HumSoftly");
            s.Wait(2);
            SoundEngine.Act("HumSoftly", SoundAction.Stop, s.One, fade: 1000);
            s.Wait(1.5);
        }, [new(Hum, 0.48, 0.52, 0.354), new(Hum, 1, 2, 0.5), new(Hum, 2.48, 2.52, 0.354), new(Hum, 3, 3.5, 0)], "1 at 3.1"),
        ["a pause, and on from the same place"] = (s =>
        {
            s.Post("Ring");
            s.Wait(0.3);
            // Nothing is paused yet, so this must change nothing. After 0.3 s of sound and the
            // pause, the remaining 0.2 s are heard from 1.0 on.
            SoundEngine.Act("Ring", SoundAction.Resume, s.One);
            SoundEngine.Act("Ring", SoundAction.Pause, s.One);
            s.Wait(0.7);
            SoundEngine.Act("Ring", SoundAction.Resume, s.One);
            s.Wait(1);
        }, [new(Bell, 0, 0.3, 0.5), new(Bell, 0.32, 1, 0), new(Bell, 1.02, 1.18, 0.5), new(Bell, 1.2, 2, 0)], "1 at 1.2"),
        ["events that steer sounds start none, and have ended in the next frame"] = (s =>
        {
            s.Post("Hum");
            s.Wait(0.5);
            s.Post("Hush");
            // On the other object this must not stop the hum, which ends only when the same event
            // is posted on its own object at 1.5.
            s.Post("Quiet", s.Two);
            s.Wait(0.5);
            s.Post("Unhush");
            s.Wait(0.5);
            s.Post("Quiet");
            s.Wait(0.5);
        }, [new(Hum, 0, 0.5, 0.5), new(Hum, 0.52, 1, 0), new(Hum, 1.02, 1.5, 0.5), new(Hum, 1.52, 2, 0)],
            "2 at 0.6, 3 at 0.6, 4 at 1.1, 1 at 1.6, 5 at 1.6"),
        ["one event on two objects"] = (s =>
        {
            // Both loops run in step, so their amplitudes add up to 1 until one of them is
            // stopped.
            s.Post("Hum");
            s.Post("Hum", s.Two);
            s.Wait(0.5);
            SoundEngine.Act("Hum", SoundAction.Stop, s.One);
            s.Wait(0.5);
        }, [new(Hum, 0, 0.5, 1), new(Hum, 0.52, 1, 0.5)], "1 at 0.6"),
        ["a parameter for all, and for one"] = (s =>
        {
            s.Post("Hum");
            SoundEngine.SetParameter("Level", 25);
            s.Wait(0.5);
            // An object's own value goes before the one for all. The hum therefore ignores the
            // later 0 while the bell on the other object is silent, though it still ends in its
            // time. After the reset the 0 holds for the hum too.
            SoundEngine.SetParameter("level", 100, s.One);
            s.Wait(0.5);
            SoundEngine.SetParameter("Level", 0);
            s.Post("Ring", s.Two);
            s.Wait(0.6);
            SoundEngine.ResetParameter("level", s.One);
            s.Wait(0.4);
        }, [new(Hum, 0.02, 0.5, 0.2), new(Hum, 0.52, 1.5, 0.5), new(Bell, 1, 1.5, 0), new(Hum, 1.62, 2, 0)], "2 at 1.6"),
        ["a state"] = (s =>
        {
            s.Post("Hum");
            s.Wait(0.5);
            // The change is given 0.2 s to settle before the loudness is measured.
            SoundEngine.SetState("room", "narrow");
            s.Wait(0.5);
            SoundEngine.SetState("Room", "Wide");
            s.Wait(0.5);
        }, [new(Hum, 0, 0.5, 0.5), new(Hum, 0.7, 1, 0.25), new(Hum, 1.2, 1.5, 0.5)], ""),
        ["the end of an object ends its loops, not its single sounds"] = (s =>
        {
            s.Post("Hum");
            s.Post("Ring");
            SceneObject.DestroyNow(s.One);
            s.Wait(1);
        }, [new(Hum, 0.5, 1, 0), new(Bell, 0, 0.5, 0.5)], "1 at 0.5, 2 at 0.6"),
        ["a destroyed object doesn't stand for all others"] = (s =>
        {
            s.Post("Hum", s.Two);
            SceneObject.DestroyNow(s.One);
            // The destroyed object must be refused and not taken for no object at all, which would
            // silence the hum on the other one.
            Assert.Equal(SoundResult.NoObject, SoundEngine.SetParameter("Level", 0, s.One));
            Assert.Equal(0u, s.Post("Ring", s.One));
            s.Wait(0.5);
        }, [new(Hum, 0, 0.5, 0.5), new(Bell, 0, 0.5, 0)], ""),
        ["a bank that is loaded twice goes with the second unloading"] = (s =>
        {
            // WhatIsHeard has loaded the bank once already, so the first unloading leaves it in
            // place. The second ends its sounds, and posting then returns 0, for no event.
            SoundEngine.LoadBankAsync("town");
            s.Post("Hum");
            SoundEngine.UnloadBank("Town");
            s.Wait(0.5);
            SoundEngine.UnloadBank("Town");
            Assert.Equal(0u, s.Post("Ring"));
            s.Wait(0.5);
        }, [new(Hum, 0, 0.5, 0.5), new(Hum, 0.52, 1, 0), new(Bell, 0, 1, 0)], "1 at 0.6"),
        ["an event right after its bank was asked for"] = (s =>
        {
            SoundEngine.UnloadBank("Town");
            SoundEngine.LoadBankAsync("Town");
            // The load may not be finished here, yet the event is accepted and heard from the
            // start.
            s.Post("Ring");
            s.Wait(1);
        }, [new(Bell, 0, 0.5, 0.5), new(Bell, 0.5, 1, 0)], "1 at 0.6"),
        ["while the application pauses nothing sounds and nothing ends"] = (s =>
        {
            s.Post("Ring");
            s.Wait(0.3);
            // The recording leaves the pause out, so the bell sounds unbroken up to 0.5. Real time
            // goes on: 0.3 + 5 + 0.3 = 5.6 for the end.
            Application.Pause(true);
            s.Wait(5);
            Application.Pause(false);
            s.Wait(0.7);
        }, [new(Bell, 0, 0.5, 0.5), new(Bell, 0.5, 1, 0)], "1 at 5.6"),
        ["game time may stand still"] = (s =>
        {
            // Sounds and their ends follow real time, so the result is the same as for the plain
            // bell.
            Engine.Time.Scale = 0;
            s.Post("Ring");
            s.Wait(1);
        }, [new(Bell, 0, 0.5, 0.5), new(Bell, 0.5, 1, 0)], "1 at 0.6"),
    };

    [Theory]
    [MemberData(nameof(Names))]
    public void WhatIsHeard(string name)
    {
        using var game = new TestGame(o => o with { Package = content.Package });
        var heard = new Recording();
        var stage = new Stage(game);
        // The package comes before the bank, which is loaded out of it. Both are in place before
        // the first step of a row.
        Assert.Equal(SoundResult.Success, SoundEngine.LoadPackage("Town.pck", out _));
        Assert.Equal(SoundResult.Success, SoundEngine.LoadBank("Town"));
        var (steps, parts, ends) = s_rows[name];
        steps(stage);
        foreach (var part in parts)
            Assert.True(Math.Abs(heard.Loudness(part.Pitch, part.From, part.To) - part.Loudness) < 0.02,
                $"{part}: {heard.Loudness(part.Pitch, part.From, part.To)}");
        Assert.Equal(ends, string.Join(", ", stage.Ends));
    }
}
