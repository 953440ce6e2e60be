using System;

namespace Engine;

/// <summary>Samples as one voice draws them: floats, the 1 or 2 channels of a frame side by side.</summary>
abstract class SampleReader(int rate, int channels)
{
    /// <summary>There is nothing yet, but more will come: the voice is silent and its clock stands still.</summary>
    public const int Late = -1;

    public int Rate { get; } = rate;
    public int Channels { get; } = channels;

    /// <summary>
    /// Called on the mixer's thread: it must not wait for anything nor throw. Whole frames; the number of values written,
    /// 0 when the sound is over.
    /// </summary>
    public abstract int Read(Span<float> into);
}
