/*
 * Makes sound files in memory for the tests: Wav writes a 44-byte header followed by computed
 * samples, and Ogg reads a file embedded in the test assembly.
 */
using System;
using System.IO;

namespace Tests.engine.sound;

/// <summary>Sound files that hold one pure tone of half loudness.</summary>
static class Sounds
{
    /// <summary><paramref name="pitch"/> is in Hz. 32 bits mean floating-point samples.</summary>
    public static byte[] Wav(int pitch, double seconds = 1, int rate = 48_000, int channels = 1, int bits = 16)
    {
        // Zero seconds give a valid header with no samples behind it.
        var frames = (int)(seconds * rate);
        var frameBytes = channels * bits / 8;
        var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        writer.Write("RIFF"u8);
        // The RIFF size leaves out its own 8 leading bytes: 44 - 8 = 36, plus the samples.
        writer.Write(36 + frames * frameBytes);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        // Format 3 means floating-point samples, 1 whole numbers.
        writer.Write((short)(bits == 32 ? 3 : 1));
        writer.Write((short)channels);
        writer.Write(rate);
        writer.Write(rate * frameBytes);
        writer.Write((short)frameBytes);
        writer.Write((short)bits);
        writer.Write("data"u8);
        writer.Write(frames * frameBytes);
        for (var i = 0; i < frames * channels; i++)
        {
            // Dividing by the channel count gives neighbouring samples of one frame the same
            // value: with 2 channels, samples 6 and 7 are both frame 3.
            var sample = Tone.At(pitch, i / channels, rate) / 2;
            if (bits == 32)
            {
                writer.Write(sample);
                continue;
            }
            // 8 bits have no sign: silence is 128.
            var value = (int)Math.Round(sample * (1 << (bits - 1))) + (bits == 8 ? 128 : 0);
            // Keeps the low bytes, which come first in little-endian order. For 24 bits these are
            // three of the four, and a negative value keeps its sign.
            writer.Write(BitConverter.GetBytes(value).AsSpan(0, bits / 8));
        }
        return stream.ToArray();
    }

    /// <summary>"Tone500.ogg" lasts 1 second, "Tone700.ogg" 12.</summary>
    public static byte[] Ogg(string name)
    {
        // The name must match an embedded resource exactly, otherwise the stream is null and the
        // next line throws.
        using var stream = typeof(Sounds).Assembly.GetManifestResourceStream(name)!;
        var bytes = new byte[stream.Length];
        stream.ReadExactly(bytes);
        return bytes;
    }
}
