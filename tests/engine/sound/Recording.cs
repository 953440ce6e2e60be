using System;
using System.Collections.Generic;
using Engine;

namespace Tests.engine.sound;

/// <summary>Records what the mixer plays in a run without a sound device.</summary>
sealed class Recording
{
    readonly List<float> _samples = [];

    public Recording() => Mixer.Listener = block => _samples.AddRange(block);

    public double Seconds => (double)_samples.Count / 2 / Mixer.Rate;

    /// <summary>The amplitude of a pure tone on the left channel between two times, by its Fourier coefficient.</summary>
    public double Loudness(double pitch, double from, double to)
    {
        var (first, last) = ((int)Math.Round(from * Mixer.Rate), (int)Math.Round(to * Mixer.Rate));
        double real = 0, imaginary = 0;
        for (var i = first; i < last; i++)
        {
            var (sin, cos) = Math.SinCos(Math.Tau * pitch * i / Mixer.Rate);
            real += _samples[2 * i] * cos;
            imaginary += _samples[2 * i] * sin;
        }
        return 2 * Math.Sqrt(real * real + imaginary * imaginary) / (last - first);
    }
}
