/*
 * Compares a minute of looping music through the mixer with the bare decoder on the same bytes.
 */
using System;
using System.IO;
using Engine;
using NVorbis;

namespace Bench.engine.sound;

public sealed class OggMeasures : MeasuredGame
{
    const int Frames = 60 * Mixer.Rate;

    readonly VorbisReader _decoder = new(new MemoryStream(SampleSounds.Music));
    readonly float[] _samples = new float[8192];

    public OggMeasures() => Mixer.Play(SoundFile.Read(SampleSounds.Music).Play(loop: true));

    [Measure("a minute of ogg through a playing clip", Peer = nameof(Decode), Target = 1.3)]
    public void Play() => Mixer.Mix(Frames, null);

    public void Decode()
    {
        // Two samples a frame, for stereo.
        for (var rest = 2 * Frames; rest > 0;)
        {
            var count = _decoder.ReadSamples(_samples.AsSpan(0, Math.Min(rest, _samples.Length)));
            // Zero means the end: it rewinds and goes on, with rest unchanged.
            if (count == 0) _decoder.SeekTo(0);
            rest -= count;
        }
    }
}
