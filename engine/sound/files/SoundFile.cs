using System;
using System.IO;

namespace Engine;

/// <summary>The samples of a sound file. The format is detected from its content, not from its name.</summary>
abstract class SoundFile
{
    /// <summary>In seconds. Longer files stay encoded in memory and are decoded while they play.</summary>
    const int LongestDecoded = 10;

    protected SoundFile(int rate, int channels, long frames)
    {
        SampleFormat.Check(rate, channels);
        if (frames <= 0) throw new InvalidDataException("expected samples, found none");
        Rate = rate;
        Channels = channels;
        Frames = frames;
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
        while (count < samples.Length)
        {
            var more = file.Read(count / file.Channels, samples.AsSpan(count));
            if (more <= 0) throw new InvalidDataException($"expected {file.Frames} frames, found {count / file.Channels}");
            count += more;
        }
        return new DecodedSound(samples, file.Rate, file.Channels);
    }

    /// <summary>Reads whole frames, starting at the given one. Returns the number of floats written; 0 at the end.</summary>
    public abstract int Read(long frame, Span<float> into);

    /// <summary>A reader for one voice.</summary>
    public virtual SampleReader Play(bool loop, long from = 0) => new FileReader(this, loop, from);
}
