/*
 * Walks the chunks of a wav file to find the format and the samples, and converts samples to
 * floats only when they are read. The samples stay a slice of the given bytes, not a copy.
 * Instance reads keep no position, so the caller passes the frame each time.
 */
using System;
using System.Buffers.Binary;
using System.IO;

namespace Engine;

/// <summary>Plain samples in a wav file: 8, 16 or 24 bits, or floats.</summary>
sealed class WavFile : SoundFile
{
    readonly SampleFormat _format;
    readonly ReadOnlyMemory<byte> _samples;

    WavFile(SampleFormat format, ReadOnlyMemory<byte> samples) : base(format.Rate, format.Channels, samples.Length / format.FrameSize)
    {
        _format = format;
        _samples = samples;
    }

    public static new WavFile Read(ReadOnlyMemory<byte> bytes)
    {
        var span = bytes.Span;
        if (span.Length < 12 || !span.StartsWith("RIFF"u8) || !span[8..12].SequenceEqual("WAVE"u8))
            throw new InvalidDataException("expected a wav or ogg file, found something else");
        var format = ReadOnlySpan<byte>.Empty;
        // A chunk's head takes 8 bytes, so fewer left over at the end are ignored.
        for (long at = 12; at <= span.Length - 8;)
        {
            var chunk = span[(int)at..];
            long length = BinaryPrimitives.ReadUInt32LittleEndian(chunk[4..]);
            if (length > chunk.Length - 8) throw new InvalidDataException($"expected {length} bytes at {at + 8}, found {chunk.Length - 8}");
            // The format has to come before the data: otherwise it is still empty and
            // SampleFormat.Read throws.
            if (chunk.StartsWith("fmt "u8)) format = chunk.Slice(8, (int)length);
            else if (chunk.StartsWith("data"u8)) return new(SampleFormat.Read(format), bytes.Slice((int)at + 8, (int)length));
            // Chunks are padded to an even length.
            at += 8 + length + (length & 1);
        }
        throw new InvalidDataException("expected samples, found none");
    }

    public override int Read(long frame, Span<float> into)
    {
        var rest = _samples.Span[(int)(frame * _format.FrameSize)..];
        // Only whole frames count: 10 bytes left of 16-bit stereo, with room for 8 floats, give 2
        // frames, so 4 floats.
        var count = Math.Min(rest.Length / _format.FrameSize, into.Length / Channels) * Channels;
        _format.Decode(rest, into[..count]);
        return count;
    }
}
