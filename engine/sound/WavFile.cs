using System;
using System.IO;
using static System.Buffers.Binary.BinaryPrimitives;

namespace Engine;

/// <summary>Plain samples in a wav file: 8, 16 or 24 bits, or floats.</summary>
sealed class WavFile : SoundFile
{
    const int Whole = 1, Floats = 3, Extended = 0xFFFE;

    readonly ReadOnlyMemory<byte> _samples;
    readonly int _bits;

    WavFile(ReadOnlyMemory<byte> samples, int rate, int channels, int bits) : base(rate, channels, samples.Length / (Math.Max(1, channels) * bits / 8)) =>
        (_samples, _bits) = (samples, bits);

    public static new WavFile Read(ReadOnlyMemory<byte> bytes)
    {
        var span = bytes.Span;
        if (span.Length < 12 || !span.StartsWith("RIFF"u8) || !span[8..12].SequenceEqual("WAVE"u8))
            throw new InvalidDataException("expected a wav or ogg file, found something else");
        var format = ReadOnlySpan<byte>.Empty;
        for (long at = 12; at <= span.Length - 8;)
        {
            var chunk = span[(int)at..];
            long length = ReadUInt32LittleEndian(chunk[4..]);
            if (length > chunk.Length - 8) throw new InvalidDataException($"expected {length} bytes at {at + 8}, found {chunk.Length - 8}");
            if (chunk.StartsWith("fmt "u8)) format = chunk.Slice(8, (int)length);
            else if (chunk.StartsWith("data"u8)) return Read(format, bytes.Slice((int)at + 8, (int)length));
            // Chunks begin at even places.
            at += 8 + length + (length & 1);
        }
        throw new InvalidDataException("expected samples, found none");
    }

    static WavFile Read(ReadOnlySpan<byte> format, ReadOnlyMemory<byte> samples)
    {
        if (format.Length < 16) throw new InvalidDataException("expected the format before the samples");
        int kind = ReadUInt16LittleEndian(format), bits = ReadUInt16LittleEndian(format[14..]);
        if (kind == Extended && format.Length >= 26) kind = ReadUInt16LittleEndian(format[24..]);
        return (kind, bits) is (Whole, 8 or 16 or 24) or (Floats, 32)
            ? new(samples, (int)Math.Min(int.MaxValue, ReadUInt32LittleEndian(format[4..])), ReadUInt16LittleEndian(format[2..]), bits)
            : throw new InvalidDataException($"expected 8, 16 or 24 bits or 32-bit floats, found {bits} bits of kind {kind}");
    }

    public override int Read(long frame, Span<float> into)
    {
        var rest = _samples.Span[(int)(frame * Channels * _bits / 8)..];
        var count = Math.Min(rest.Length / (_bits / 8) / Channels, into.Length / Channels) * Channels;
        ToFloats(rest, _bits, into[..count]);
        return count;
    }

    /// <summary>Fills the floats from whole numbers of 8, 16 or 24 bits or from floats of 32.</summary>
    public static void ToFloats(ReadOnlySpan<byte> bytes, int bits, Span<float> into)
    {
        switch (bits)
        {
            case 8:
                for (var i = 0; i < into.Length; i++) into[i] = (bytes[i] - 128) / 128f;
                break;
            case 16:
                for (var i = 0; i < into.Length; i++) into[i] = ReadInt16LittleEndian(bytes[(2 * i)..]) / 32768f;
                break;
            case 24:
                for (var i = 0; i < into.Length; i++) into[i] = (bytes[3 * i] | bytes[3 * i + 1] << 8 | (sbyte)bytes[3 * i + 2] << 16) / 8388608f;
                break;
            case 32:
                // One that is no number would silence everything else.
                for (var i = 0; i < into.Length; i++) into[i] = ReadSingleLittleEndian(bytes[(4 * i)..]) is var sample && float.IsFinite(sample) ? sample : 0;
                break;
        }
    }
}
