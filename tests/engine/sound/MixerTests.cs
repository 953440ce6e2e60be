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
        other.Stop();
        game.Step(seconds: 5);
        Assert.False(tone.Ended || other.Ended);
        Application.Pause(false);
        game.Step(seconds: 0.25f);
        Assert.True(other.Ended);
        Assert.InRange(tone.SecondsHeard, 0.75, 0.77);
        game.Step(seconds: 0.5f);
        Assert.True(tone.Ended);
        Assert.Equal(1.75, heard.Seconds, 4);
        (double Pitch, double From, double To, double Loudness)[] expected =
            [(400, 0, 0.5, 1), (400, 0.55, 1, 0), (400, 1.05, 1.45, 1), (400, 1.55, 1.75, 0), (700, 0, 1, 0.5), (700, 1.05, 1.75, 0)];
        foreach (var (pitch, from, to, loudness) in expected)
            Assert.Equal(loudness, heard.Loudness(pitch, from, to), 0.01);
    }
}
