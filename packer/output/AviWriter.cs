/*
 * Builds an AVI file in memory and returns its bytes. Each call of Chunk writes a header, runs a
 * callback for the content and then fills in the length, so the order of the nested calls in Write
 * is the order of the bytes. The stream headers come first, then the pictures with their samples.
 * All methods append to one shared writer.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Text;

namespace Packer;

/// <summary>Writes a movie as the game reads it: JPEG pictures, and before each of them the 16-bit samples that sound with it.</summary>
public sealed class AviWriter
{
    readonly BinaryWriter _writer = new(new MemoryStream());

    AviWriter() { }

    /// <summary>
    /// An empty picture repeats the previous one. The channels' samples are interleaved; without any the movie is silent.
    /// </summary>
    public static byte[] Write(
        int width, int height, int picturesPerSecond, IReadOnlyList<byte[]> pictures, short[] sound,
        int channels = 2, int soundRate = 48000)
    {
        var avi = new AviWriter();
        // A frame is one sample for each channel: 96000 samples in 2 channels are 48000 frames. An
        // incomplete last frame is dropped.
        var frames = sound.Length / channels;
        avi.Chunk("RIFF", () =>
        {
            avi.List("hdrl", () =>
            {
                var streams = frames > 0 ? 2 : 1;
                avi.Chunk("avih",
                    () => avi.Numbers(1_000_000 / picturesPerSecond, 0, 0, 0, pictures.Count, 0, streams, 0, width, height, 0, 0, 0, 0));
                avi.Stream("vids", "MJPG", 1, picturesPerSecond, pictures.Count, 0,
                    () => avi.Numbers(40, width, height, 24 << 16 | 1, FourLetters("MJPG"), width * height * 3, 0, 0, 0, 0));
                if (frames > 0)
                    avi.Stream("auds", "\0\0\0\0", 1, soundRate, frames, channels * 2,
                        () => avi.Numbers(channels << 16 | 1, soundRate, soundRate * channels * 2, 16 << 16 | channels * 2));
            });
            avi.List("movi", () =>
            {
                for (var i = 0; i < pictures.Count; i++)
                {
                    var samples = sound.AsMemory(SoundBefore(i)..SoundBefore(i + 1));
                    if (samples.Length > 0) avi.Chunk("01wb", () => avi.Samples(samples.Span));
                    avi.Chunk("00dc", () => avi._writer.Write(pictures[i]));
                }
            });
        }, "AVI ");
        return ((MemoryStream)avi._writer.BaseStream).ToArray();

        // Counts from the start of the movie, so rounding doesn't add up: at 44100 frames and 24
        // pictures per second the cuts fall at 0, 1837 and 3675. The product needs a long, since
        // 44740 * 48000 exceeds an int.
        int SoundBefore(int picture) => Math.Min(frames, (int)((long)picture * soundRate / picturesPerSecond)) * channels;
    }

    void Stream(string kind, string codec, int scale, int rate, int length, int sampleSize, Action format) => List("strl", () =>
    {
        // Rate divided by scale gives the units per second, pictures or sound frames, and length
        // counts the same units.
        Chunk("strh", () => Numbers(FourLetters(kind), FourLetters(codec), 0, 0, 0, scale, rate, 0, length, 0, -1, sampleSize, 0, 0));
        Chunk("strf", format);
    });

    void List(string kind, Action content) => Chunk("LIST", content, kind);

    void Chunk(string id, Action content, string kind = "")
    {
        _writer.Write(Encoding.ASCII.GetBytes(id));
        _writer.Write(0);
        var start = _writer.BaseStream.Position;
        _writer.Write(Encoding.ASCII.GetBytes(kind));
        content();
        // Leaves out the id, the length field and the chunk's own padding, but counts the kind: a
        // list around one chunk of 3 bytes has 4 + 8 + 3 + 1 = 16.
        var length = (int)(_writer.BaseStream.Position - start);
        _writer.BaseStream.Position = start - 4;
        _writer.Write(length);
        _writer.BaseStream.Position = start + length;
        // Chunks are padded to an even length.
        if (length % 2 == 1) _writer.Write((byte)0);
    }

    void Numbers(params ReadOnlySpan<int> numbers)
    {
        foreach (var number in numbers) _writer.Write(number);
    }

    void Samples(ReadOnlySpan<short> samples)
    {
        foreach (var sample in samples) _writer.Write(sample);
    }

    static int FourLetters(string text) => BitConverter.ToInt32(Encoding.ASCII.GetBytes(text));
}
