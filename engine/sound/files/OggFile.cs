using System;
using System.Buffers.Binary;
using System.IO;
using System.Runtime.InteropServices;
using NVorbis;

namespace Engine;

/// <summary>Vorbis sound in an ogg file.</summary>
sealed class OggFile : SoundFile
{
    const int PageHeader = 27, LastPage = 4;

    readonly ReadOnlyMemory<byte> _bytes;
    VorbisReader? _decoder;

    OggFile(ReadOnlyMemory<byte> bytes, int rate, int channels, long frames, VorbisReader? decoder = null) : base(rate, channels, frames)
    {
        _bytes = bytes;
        _decoder = decoder;
    }

    public static bool Is(ReadOnlySpan<byte> bytes) => bytes.StartsWith("OggS"u8);

    public static new OggFile Read(ReadOnlyMemory<byte> bytes)
    {
        var frames = CountFrames(bytes.Span) ?? throw new InvalidDataException("expected an ogg file, found one that is cut short");
        var decoder = Open(bytes);
        // The decoder takes damage in the middle of a file for its end.
        if (decoder.TotalSamples != frames) throw new InvalidDataException($"expected {frames} frames, found {decoder.TotalSamples}");
        return new(bytes, decoder.SampleRate, decoder.Channels, decoder.TotalSamples, decoder);
    }

    public override int Read(long frame, Span<float> into)
    {
        _decoder ??= Open(_bytes);
        if (frame >= Frames) return 0;
        try
        {
            if (_decoder.SamplePosition != frame) _decoder.SeekTo(frame);
            return _decoder.ReadSamples(into);
        }
        catch (Exception e) { throw Damaged(e); }
    }

    /// <summary>Each voice gets a decoder of its own, which the read-ahead thread opens.</summary>
    public override SampleReader Play(bool loop, long from = 0) =>
        new AheadReader(new FileReader(new OggFile(_bytes, Rate, Channels, Frames), loop, from));

    static VorbisReader Open(ReadOnlyMemory<byte> bytes)
    {
        MemoryMarshal.TryGetArray(bytes, out var array);
        try { return new(new MemoryStream(array.Array!, array.Offset, array.Count, writable: false)); }
        catch (Exception e) { throw Damaged(e); }
    }

    /// <summary>Wraps any exception of the decoder.</summary>
    static InvalidDataException Damaged(Exception e) => new($"expected Vorbis sound: {e.Message}", e);

    /// <summary>The frame count, from the last page. Null when that page is cut short or lacks the end-of-stream flag.</summary>
    static long? CountFrames(ReadOnlySpan<byte> bytes)
    {
        var page = bytes[Math.Max(0, bytes.LastIndexOf("OggS"u8))..];
        if (page.Length < PageHeader || page.Length < PageHeader + page[PageHeader - 1] || (page[5] & LastPage) == 0) return null;
        var length = PageHeader + page[PageHeader - 1];
        foreach (var part in page[PageHeader..length]) length += part;
        return length <= page.Length ? BinaryPrimitives.ReadInt64LittleEndian(page[6..]) : null;
    }
}
