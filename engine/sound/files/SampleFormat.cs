using System;
using System.Buffers.Binary;
using System.IO;

namespace Engine;

/// <summary>The sample format of a wav or movie file.</summary>
readonly record struct SampleFormat(int Rate, int Channels, int Bits, bool IsFloat)
{
    const int Whole = 1, Float = 3, Extended = 0xfffe, ExtendedHead = 26;

    /// <summary>Bytes of one sample of all channels.</summary>
    public int FrameSize => Channels * Bits / 8;

    /// <summary>Parses a format chunk. Throws <see cref="InvalidDataException"/> for a format that can't be played.</summary>
    public static SampleFormat Read(ReadOnlySpan<byte> head)
    {
        if (head.Length < 16) throw new InvalidDataException($"expected a description of the samples, found {head.Length} bytes");
        var code = Number(head, 0);
        var channels = Number(head, 2);
        var rate = BinaryPrimitives.ReadInt32LittleEndian(head[4..]);
        var bits = Number(head, 14);
        if (code == Extended && head.Length >= ExtendedHead) code = Number(head, ExtendedHead - 2);
        if ((code, bits) is not ((Whole, 8 or 16 or 24) or (Float, 32)))
            throw new InvalidDataException($"samples of kind {code} with {bits} bits can't be played");
        Check(rate, channels);
        return new(rate, channels, bits, code == Float);
    }

    /// <summary>Throws <see cref="InvalidDataException"/> for a rate or channel count that can't be played.</summary>
    public static void Check(int rate, int channels)
    {
        if (channels is not (1 or 2) || rate is < 1000 or > 384_000)
            throw new InvalidDataException($"{channels} channels at {rate} samples a second can't be played");
    }

    /// <summary>Converts bytes to floats until <paramref name="samples"/> is full.</summary>
    public void Decode(ReadOnlySpan<byte> bytes, Span<float> samples)
    {
        if (IsFloat)
            for (var i = 0; i < samples.Length; i++) samples[i] = Finite(BinaryPrimitives.ReadSingleLittleEndian(bytes[(4 * i)..]));
        else if (Bits == 8)
            for (var i = 0; i < samples.Length; i++) samples[i] = (bytes[i] - 128) / 128f;
        else if (Bits == 16)
            for (var i = 0; i < samples.Length; i++) samples[i] = BinaryPrimitives.ReadInt16LittleEndian(bytes[(2 * i)..]) / 32768f;
        else
            for (var i = 0; i < samples.Length; i++) samples[i] = Int24(bytes, 3 * i) / 8388608f;
    }

    /// <summary>Replaces a NaN or infinite sample by 0, because it would spoil the whole mix.</summary>
    public static float Finite(float sample) => float.IsFinite(sample) ? sample : 0;

    static int Int24(ReadOnlySpan<byte> bytes, int at) => bytes[at] | bytes[at + 1] << 8 | (sbyte)bytes[at + 2] << 16;

    static int Number(ReadOnlySpan<byte> bytes, int at) => BinaryPrimitives.ReadUInt16LittleEndian(bytes[at..]);
}
