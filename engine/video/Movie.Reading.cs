using System;
using System.Buffers.Binary;
using System.Globalization;
using System.IO;
using System.Text;

namespace Engine;

/// <summary>
/// The parser, which walks through all chunks once. It ignores the file's index: that may be missing, and encoders count its offsets
/// from different places.
/// </summary>
sealed partial class Movie
{
    const int ChunkHead = 8, ListHead = 12, FormatHead = 40;

    /// <summary>In pictures a second; a higher rate means that the file is damaged.</summary>
    const int FastestRate = 1000;

    int _count, _streams, _pictureStream = -1, _soundStream = -1;
    string _streamKind = "";
    double _pictureTime;

    void Read(long length)
    {
        Span<byte> head = stackalloc byte[ListHead];
        if (length >= ListHead) Read(0, head);
        if (!head.StartsWith("RIFF"u8) || !head.EndsWith("AVI "u8))
            throw new InvalidDataException("expected an AVI file, found something else");
        ReadList("", 0, length);
        if (Pictures.Count == 0) throw new InvalidDataException("there are no pictures in it");
    }

    void ReadList(string list, long from, long end)
    {
        Span<byte> head = stackalloc byte[ListHead];
        for (var at = from; end - at >= ChunkHead;)
        {
            Read(at, head[..(int)Math.Min(ListHead, end - at)]);
            var id = Name(head);
            var start = at + ChunkHead;
            long size = BinaryPrimitives.ReadUInt32LittleEndian(head[4..]);
            if (size > end - start)
                throw new InvalidDataException($"the chunk \"{id}\" at {at} has {size} bytes, with room for {end - start}");
            if (id is "RIFF" or "LIST" && size >= 4)
            {
                var inner = Name(head[ChunkHead..]);
                if (IsRead(list, inner)) ReadList(inner, at + ListHead, start + size);
                if (inner == "strl") _streams++;
            }
            else if (list == "strl") ReadFormat(id, start, (int)Math.Min(size, FormatHead));
            else if (list is "movi" or "rec ") Add(id, start, (int)Math.Min(size, int.MaxValue));
            // Chunks are padded to an even length.
            at = start + size + (size & 1);
        }
    }

    /// <summary>Whether to descend into a list. Each is allowed only inside its proper parent, which limits the recursion.</summary>
    static bool IsRead(string list, string inner) => (list, inner) is
        ("", "AVI " or "AVIX") or ("AVI ", "hdrl") or ("hdrl", "strl") or ("AVI " or "AVIX", "movi") or ("movi", "rec ");

    void ReadFormat(string id, long position, int length)
    {
        Span<byte> format = stackalloc byte[FormatHead];
        format.Clear();
        Read(position, format[..length]);
        if (id == "strh") _streamKind = Name(format);
        if (_streamKind == "vids" && _pictureStream < 0) ReadPictureFormat(id, format);
        if (_streamKind == "auds" && _soundStream < 0 && id == "strf")
        {
            SoundFormat = SampleFormat.Read(format);
            _soundStream = _streams;
        }
    }

    void ReadPictureFormat(string id, ReadOnlySpan<byte> format)
    {
        if (id == "strh")
        {
            var (scale, rate) = (Number(format, 20), Number(format, 24));
            _pictureTime = (double)scale / rate;
            if (scale <= 0 || rate <= 0 || _pictureTime < 1.0 / FastestRate)
                throw new InvalidDataException($"{rate} pictures in {scale} seconds can't be shown");
        }
        if (id != "strf") return;
        (Width, Height) = (Number(format, 4), Number(format, 8));
        var codec = Name(format[16..]);
        if (codec != "MJPG") throw new InvalidDataException($"expected JPEG pictures (\"MJPG\"), found \"{codec}\"");
        if (!Picture.Fits(Width, Height)) throw new InvalidDataException($"pictures of {Width} x {Height} are not possible");
        _pictureStream = _streams;
    }

    void Add(string id, long position, int length)
    {
        if (!int.TryParse(id.AsSpan(0, 2), NumberStyles.None, CultureInfo.InvariantCulture, out var stream)) return;
        if (stream == _soundStream) Sound.Add((position, length));
        if (stream != _pictureStream) return;
        // An empty chunk repeats the picture before.
        if (length > 0) Pictures.Add(new(_count, position, length));
        _count++;
    }

    void Read(long position, Span<byte> into)
    {
        if (_file is null) _bytes.AsSpan((int)position, into.Length).CopyTo(into);
        else _file.ReadExactly(position, into);
    }

    static string Name(ReadOnlySpan<byte> bytes) => Encoding.Latin1.GetString(bytes[..4]);

    static int Number(ReadOnlySpan<byte> bytes, int at) => BinaryPrimitives.ReadInt32LittleEndian(bytes[at..]);
}
