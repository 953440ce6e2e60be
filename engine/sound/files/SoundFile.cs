using System;
using System.IO;

namespace Engine;

/// <summary>The samples of a sound file. Which kind of file it is shows in its content, not in its name.</summary>
abstract class SoundFile
{
    /// <summary>In seconds. Longer ones stay as they are in memory and are decoded while they play.</summary>
    const int LongestDecoded = 10;

    protected SoundFile(int rate, int channels, long frames)
    {
        SampleFormat.Check(rate, channels);
        if (frames <= 0) throw new InvalidDataException("expected samples, found none");
        (Rate, Channels, Frames) = (rate, channels, frames);
    }

    public int Rate { get; }
    public int Channels { get; }
    public long Frames { get; }
    public double Seconds => (double)Frames / Rate;

    /// <summary>Throws <see cref="InvalidDataException"/> with the reason when it can't be played.</summary>
    public static SoundFile Read(ReadOnlyMemory<byte> bytes)
    {
        SoundFile file = OggFile.Is(bytes.Span) ? OggFile.Read(bytes) : WavFile.Read(bytes);
        if (file.Seconds > LongestDecoded) return file;
        var samples = new float[file.Frames * file.Channels];
        var count = 0;
        while (count < samples.Length && file.Read(count / file.Channels, samples.AsSpan(count)) is > 0 and var more) count += more;
        return count == samples.Length ? new DecodedSound(samples, file.Rate, file.Channels)
            : throw new InvalidDataException($"expected {file.Frames} frames, found {count / file.Channels}");
    }

    /// <summary>Whole frames from that one on; the number of values written, 0 at the end.</summary>
    public abstract int Read(long frame, Span<float> into);

    /// <summary>The samples for one voice.</summary>
    public virtual SampleReader Play(bool loop, long from = 0) => new FileReader(this, loop, from);
}
