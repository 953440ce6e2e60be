/*
 * Tests the mixer's voices: steering them, giving way when all are busy, and writing the output to
 * a file. Time passes only through game.Step, so the moments to listen at are known exactly.
 */
using System;
using System.IO;
using System.Linq;
using Engine;
using Xunit;

namespace Tests.engine.sound;

public class MixerTests
{
    [Fact]
    public void AVoiceIsHeardAsItIsSteered()
    {
        using var game = new TestGame();
        var heard = new Recording();
        var tone = Mixer.Play(new Tone(400, seconds: 1));
        var other = Mixer.Play(new Tone(700, seconds: 9, rate: 44_100, channels: 1), volume: 0.5f);
        game.Step(seconds: 0.5f);
        tone.Paused = true;
        game.Step(seconds: 0.5f);
        Application.Pause(true);
        tone.Paused = false;
        // While the application pauses the mixer stands still, so the stop takes effect only after
        // the pause, and neither voice has ended before.
        other.Stop();
        game.Step(seconds: 5);
        Assert.False(tone.Ended || other.Ended);
        Application.Pause(false);
        game.Step(seconds: 0.25f);
        Assert.True(other.Ended);
        Assert.InRange(tone.SecondsHeard, 0.75, 0.77);
        game.Step(seconds: 0.5f);
        Assert.True(tone.Ended);
        // 0.5 + 0.5 + 0.25 + 0.5 s. The 5 s of the application's pause aren't recorded, unlike the
        // time in which only the voice paused.
        Assert.Equal(1.75, heard.Seconds, 4);
        (double Pitch, double From, double To, double Loudness)[] expected =
            [(400, 0, 0.5, 1), (400, 0.55, 1, 0), (400, 1.05, 1.45, 1), (400, 1.55, 1.75, 0), (700, 0, 1, 0.5), (700, 1.05, 1.75, 0)];
        foreach (var (pitch, from, to, loudness) in expected)
            Assert.Equal(loudness, heard.Loudness(pitch, from, to), 0.01);
    }

    [Fact]
    public void WhenAllVoicesAreBusyTheOldestSingleSoundGivesWay()
    {
        using var game = new TestGame();
        var heard = new Recording();
        Mixer.Play(new Tone(400, seconds: 9));
        Mixer.Play(new Tone(700, seconds: 9), givesWay: true);
        // With the two above this makes 64 voices, all that there are. The next one replaces the
        // 700 tone, the oldest that gives way, although the 400 tone is older.
        for (var i = 0; i < 62; i++) Mixer.Play(new Tone(1000, seconds: 9), volume: 0.001f, givesWay: true);
        game.Step(seconds: 0.5f);
        Mixer.Play(new Tone(900, seconds: 9));
        game.Step(seconds: 0.5f);
        (int Pitch, double From, double Loudness)[] expected =
        [
            (400, 0, 1), (700, 0, 1), (900, 0, 0),
            (400, 0.52, 1), (700, 0.52, 0), (900, 0.52, 1),
        ];
        foreach (var (pitch, from, loudness) in expected)
            Assert.Equal(loudness, heard.Loudness(pitch, from, from + 0.4), 0.01);
    }

    [Fact]
    public void WhatIsHeardCanBeRecorded()
    {
        using var folder = new TemporaryFolder();
        // The file is read only after this block has ended the game.
        using (var game = new TestGame(o => o with { SoundFile = folder["new/heard.wav"] }))
        {
            Mixer.Play(new Tone(400, seconds: 1), volume: 3);
            game.Step(10);
        }
        var file = SoundFile.Read(File.ReadAllBytes(folder["new/heard.wav"]));
        Assert.Equal((Mixer.Rate, 2, 16_000), (file.Rate, file.Channels, file.Frames));
        // 16,000 frames of two channels, interleaved, so sample i belongs to frame i / 2.
        var samples = new float[32_000];
        file.Read(0, samples);
        // Samples that are too loud are clipped and don't overflow.
        Assert.All(
            samples.Select((sample, i) => (double)(sample - Math.Clamp(3 * Tone.At(400, i / 2, Mixer.Rate), -1, 1))),
            off => Assert.Equal(0, off, 0.001));
    }
}
