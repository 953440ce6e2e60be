/*
 * Compares the mixer's work on 32 looping voices with a plain loop that scales and adds the same
 * samples.
 */
using System;
using System.Linq;
using Engine;

namespace Bench.engine.sound;

public sealed class MixMeasures : MeasuredGame
{
    const int VoiceCount = 32;

    /// <summary>
    /// One second in stereo, hence two floats a frame. Static, so it is computed once for all
    /// instances.
    /// </summary>
    static readonly float[][] s_sounds = [.. Enumerable.Range(0, VoiceCount).Select(voice =>
        Enumerable.Range(0, 2 * Mixer.Rate).Select(i => (float)Math.Sin(i * (voice + 1) * 0.01)).ToArray())];

    /// <summary>
    /// From 1/20 to 1/51, about 0.97 together, so the sum of the sines stays below 1.
    /// </summary>
    readonly float[] _volumes = [.. Enumerable.Range(0, VoiceCount).Select(static voice => 1f / (voice + 20))];
    readonly float[] _mixed = new float[2 * Mixer.Rate];

    public MixMeasures()
    {
        for (var i = 0; i < VoiceCount; i++) Mixer.Play(new DecodedSound(s_sounds[i], Mixer.Rate, 2).Play(loop: true), _volumes[i]);
    }

    [Measure("32 voices, one second of sound", Peer = nameof(Add), Target = 1.5)]
    public void Mix() => Mixer.Mix(Mixer.Rate, null);

    public void Add()
    {
        // The loop below adds, so the last run's sum has to go first.
        Array.Clear(_mixed);
        for (var voice = 0; voice < VoiceCount; voice++)
        {
            var sound = s_sounds[voice];
            var volume = _volumes[voice];
            for (var i = 0; i < _mixed.Length; i++) _mixed[i] += sound[i] * volume;
        }
    }
}
