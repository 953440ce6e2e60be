/*
 * Stores float samples as 16-bit stereo PCM behind a header that is filled in at the end. The
 * constructor reserves the header's bytes, each Write appends to them, and Dispose goes back to
 * the start, so until then the header is all zeros.
 */
using System;
using System.Buffers.Binary;
using System.IO;

namespace Engine;

/// <summary>Writes mixed samples into a wav file of 16 bits.</summary>
sealed class WavRecorder : IDisposable
{
    const int HeadSize = 44, Channels = 2, SampleSize = 2;

    readonly FileStream _file;
    readonly byte[] _bytes = new byte[Mixer.BlockFrames * Channels * SampleSize];

    public WavRecorder(string path)
    {
        path = Path.GetFullPath(path);
        Disk.Current.CreateFolder(Path.GetDirectoryName(path)!);
        _file = Disk.Current.Open(path, FileMode.Create);
        _file.Write(new byte[HeadSize]);
    }

    /// <summary>
    /// Takes at most one block of BlockFrames stereo frames, the size of _bytes.
    /// </summary>
    public void Write(ReadOnlySpan<float> samples)
    {
        for (var i = 0; i < samples.Length; i++)
        {
            // Louder samples are clipped first, so 1.5 becomes 32767 instead of overflowing.
            var sample = (short)Math.Round(Math.Clamp(samples[i], -1, 1) * short.MaxValue);
            BinaryPrimitives.WriteInt16LittleEndian(_bytes.AsSpan(i * SampleSize), sample);
        }
        _file.Write(_bytes, 0, samples.Length * SampleSize);
    }

    /// <summary>The header holds the length, so it is written last.</summary>
    public void Dispose()
    {
        // Capped so that adding the rest of the header below can't overflow.
        var length = (uint)Math.Min(uint.MaxValue - HeadSize, _file.Length - HeadSize);
        _file.Position = 0;
        using var writer = new BinaryWriter(_file);
        writer.Write("RIFF"u8);
        writer.Write(length + HeadSize - 8);
        writer.Write("WAVEfmt "u8);
        // The argument's type sets the field's width: an int takes 4 bytes, a short 2.
        writer.Write(16);
        writer.Write((short)1);
        writer.Write((short)Channels);
        writer.Write(Mixer.Rate);
        writer.Write(Mixer.Rate * Channels * SampleSize);
        writer.Write((short)(Channels * SampleSize));
        writer.Write((short)(SampleSize * 8));
        writer.Write("data"u8);
        writer.Write(length);
    }
}
