/*
 * Computes a sine tone on demand: Read continues from the frame that _frame has reached, and At
 * gives the value of a single frame, also for Sounds.
 */
using System;
using Engine;

namespace Tests.engine.sound;

/// <summary>A sine wave from -1 to 1, the same on all channels.</summary>
sealed class Tone(int pitch, double seconds, int rate = Mixer.Rate, int channels = 2) : SampleReader(rate, channels)
{
    int _frame;

    public override int Read(Span<float> into)
    {
        // Only whole frames are written: 7 floats with 2 channels get 3 frames, so 6 is returned.
        // At the end it returns 0.
        var frames = Math.Min(into.Length / Channels, (int)(seconds * Rate) - _frame);
        for (var i = 0; i < frames * Channels; i++) into[i] = At(pitch, _frame + i / Channels, Rate);
        _frame += frames;
        return frames * Channels;
    }

    /// <summary>
    /// Math.Tau makes the product a double from the start, so long tones can't overflow an int.
    /// </summary>
    public static float At(int pitch, int frame, int rate) => (float)Math.Sin(Math.Tau * pitch * frame / rate);
}
