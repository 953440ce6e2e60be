/*
 * Serves reads by copying from one interleaved array, with no position kept between them.
 */
using System;

namespace Engine;

/// <summary>A sound that is fully decoded in memory.</summary>
sealed class DecodedSound(float[] samples, int rate, int channels) : SoundFile(rate, channels, samples.Length / channels)
{
    public override int Read(long frame, Span<float> into)
    {
        // Stereo frame 3 starts at index 6; at the end the rest is empty, giving 0.
        var rest = samples.AsSpan((int)frame * Channels);
        var count = Math.Min(rest.Length, into.Length);
        rest[..count].CopyTo(into);
        return count;
    }
}
