using System;

namespace Engine;

/// <summary>The source of one voice: float samples, mono or interleaved stereo.</summary>
abstract class SampleReader(int rate, int channels)
{
    /// <summary>
    /// A result of <see cref="Read"/>: no samples yet, but more will come. The voice is silent and its clock stands still.
    /// </summary>
    public const int Late = -1;

    public int Rate { get; } = rate;
    public int Channels { get; } = channels;

    /// <summary>
    /// Reads whole frames and returns the number of floats written; 0 at the end. Runs on the mixer's thread, so it must neither
    /// block nor throw.
    /// </summary>
    public abstract int Read(Span<float> into);
}
