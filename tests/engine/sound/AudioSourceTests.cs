/*
 * Tests how an audio source steers its clip, by listening to the mixer's output. A game is stepped
 * by hand, a Recording collects the samples, and the loudness of single tones tells what was
 * played and when. The test clips change their pitch halfway, so a tone also shows which part of
 * the clip was heard.
 */
using System;
using System.Collections.Generic;
using Engine;
using Xunit;

namespace Tests.engine.sound;

public class AudioSourceTests
{
    /// <summary>A second of one tone and a second of another an octave above.</summary>
    static AudioClip Clip(int pitch, List<int>? asked = null) => AudioClip.Create("two tones", 96_000, 1, 48_000, samples =>
    {
        // Two seconds in all: the first 48,000 frames have the given pitch, the rest twice that.
        // The second callback notes the positions that the clip is asked to go to.
        for (var i = 0; i < samples.Length; i++) samples[i] = Tone.At(i < 48_000 ? pitch : 2 * pitch, i, 48_000);
    }, frame => asked?.Add(frame));

    [Fact]
    public void ASourceIsHeardAsItIsSteered()
    {
        using var game = new TestGame();
        var heard = new Recording();
        var asked = new List<int>();
        var source = new SceneObject("radio").Add<AudioSource>();
        source.Clip = Clip(300, asked);
        // Position 0 is asked for once, before anything plays.
        Assert.Equal([0], asked);
        (Action Do, double Lower, double Upper, float Time, bool IsPlaying)[] steps =
        [
            (source.Play, 1, 0, 0.5f, true),
            (source.Pause, 0, 0, 0.51f, false),
            (source.Resume, 1, 0, 1.01f, true),
            (() => source.Volume = 0.5f, 0, 0.5, 1.51f, true),
            (() => source.Mute = true, 0, 0, 2, false), // the clip has ended, and its time stays at the end
            (() => source.Mute = false, 0, 0, 2, false),
            (() =>
            {
                // The clip has ended, so setting the time moves the position but starts nothing.
                // The next row plays on from 1.5 to the end at 2.
                source.Volume = 1;
                source.Time = 1.5f;
            }, 0, 0, 1.5f, false),
            (source.Play, 0, 1, 2, true), // the end is noticed only when the mixer asks for more samples
            (source.Stop, 0, 0, 0, false),
            (() =>
            {
                // From 1.25 half a second leads to 1.75. The row after this ends the loop there,
                // so only 0.25 s of its 0.5 s sounds and the loudness halves to 0.5.
                source.Loop = true;
                source.Play();
                source.Time = 1.25f;
            }, 0, 1, 1.75f, true),
            (() => source.Loop = false, 0, 0.5, 2, false),
            (source.Play, 1, 0, 0.5f, true),
            (() => source.Clip = Clip(700), 0, 0, 0, false),
            (() => source.Object.SetActive(false), 0, 0, 0, false),
            (() =>
            {
                // On an inactive object this stays silent with its time at 0. The next row
                // activates the object, and the clip is heard from its start.
                source.Clip = Clip(300);
                source.Play();
            }, 0, 0, 0, false),
            (() => source.Object.SetActive(true), 1, 0, 0.5f, true),
            (() => SceneObject.DestroyNow(source), 0, 0, 0, false),
        ];
        // The rows build on each other, as each takes the source in the state that the one before
        // left. Pausing at 0.5 lets another 0.01 s pass, hence the times 0.51, 1.01 and 1.51.
        for (var i = 0; i < steps.Length; i++)
        {
            var from = heard.Seconds;
            steps[i].Do();
            // These rows only call Play, and the source must count as playing at once, before the
            // mixer has run.
            if (i is 0 or 7) Assert.True(source.IsPlaying);
            game.Step(seconds: 0.5f);
            // The first 0.02 s may still hold sound from before the step.
            var (lower, upper) = (heard.Loudness(300, from + 0.02, from + 0.5), heard.Loudness(600, from + 0.02, from + 0.5));
            Assert.True(Math.Abs(lower - steps[i].Lower) + Math.Abs(upper - steps[i].Upper) < 0.05, $"step {i}: {lower}, {upper}");
            // A destroyed source converts to false, and its time and state are no longer read.
            if (!source) continue;
            Assert.True(Math.Abs(source.Time - steps[i].Time) < 0.001, $"step {i}: {source.Time}");
            Assert.Equal(steps[i].IsPlaying, source.IsPlaying);
        }
    }

    [Fact]
    public void WhatIsNoNumberSilencesNobodyElse()
    {
        using var game = new TestGame();
        var heard = new Recording();
        // A sum with one NaN in it is NaN, so this tone keeps its loudness of 1 only if the mixer
        // leaves out both the broken samples and the broken volume.
        Mixer.Play(new Tone(700, seconds: 9));
        var source = new SceneObject().Add<AudioSource>();
        source.Clip = AudioClip.Create("broken", 48_000, 1, 48_000, static samples => samples.AsSpan().Fill(float.NaN));
        source.Play();
        game.Step(seconds: 0.5f);
        source.Clip = Clip(300);
        source.Volume = float.NaN;
        source.Play();
        game.Step(seconds: 0.5f);
        Assert.Equal(1, heard.Loudness(700, 0, 1), 0.01);
    }

    [Fact]
    public void AClipOfTheContentPlaysWithItsScene()
    {
        using var content = new TemporaryContent
        {
            ["settings/game.txt"] = "start.scene = Start\n",
            ["scenes/Start.scene"] =
                """<Scene><Object name="Radio"><AudioSource clip="Resources/Bell.wav" volume="0.5"/></Object></Scene>""",
            ["sounds/Resources/Bell.wav"] = "",
        };
        // The tone goes in as bytes and replaces the empty text above. It must be there before
        // Pack, and the package before the game starts.
        content.Write("sounds/Resources/Bell.wav", Sounds.Wav(500));
        content.Pack();
        using var game = new TestGame(o => o with { Package = content.Package });
        var heard = new Recording();
        // Nothing here calls Play: the source starts along with its scene.
        game.Step(2, seconds: 0.5f);
        Assert.Empty(game.Log);
        Assert.Equal(0.25, heard.Loudness(500, 0.02, heard.Seconds), 0.01);
    }
}
