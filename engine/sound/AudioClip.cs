using System;

namespace Engine;

/// <summary>A sound of the content, or one filled from code. An <see cref="AudioSource"/> plays it.</summary>
public sealed class AudioClip : EngineObject, IPackedAsset
{
    /// <summary>Fills the array with the next samples, channels interleaved.</summary>
    public delegate void ReadSamples(float[] samples);

    /// <summary>Tells from which frame on samples are wanted.</summary>
    public delegate void SetPosition(int frame);

    SoundFile? _file;

    /// <summary>In seconds.</summary>
    public float Length => (float)File.Seconds;
    public int Channels => File.Channels;

    /// <summary>The sample rate, in frames a second.</summary>
    public int Rate => File.Rate;

    internal SoundFile File { get { RequireAlive(); return _file!; } }

    /// <summary>Creates a clip and fills it at once, on the calling thread, because the callbacks may be a script's.</summary>
    public static AudioClip Create(string name, int frames, int channels, int rate, ReadSamples reader, SetPosition? setPosition = null)
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(frames);
        ArgumentOutOfRangeException.ThrowIfNotEqual(channels is 1 or 2, true, nameof(channels));
        var samples = new float[(long)frames * channels];
        var file = new DecodedSound(samples, rate, channels);
        setPosition?.Invoke(0);
        reader(samples);
        foreach (ref var sample in samples.AsSpan()) sample = SampleFormat.Finite(sample);
        return new() { Name = name, _file = file };
    }

    /// <summary>Throws <see cref="System.IO.InvalidDataException"/> with the reason when a file can't be played.</summary>
    public static void Check(byte[] file) => SoundFile.Read(file);

    void IPackedAsset.Decode(ReadOnlyMemory<byte> bytes) => _file = SoundFile.Read(bytes);

    void IPackedAsset.Load(in AssetData data) { }

    /// <summary>A voice that is playing the clip keeps the samples and plays on.</summary>
    internal override void Release() => _file = null;
}
