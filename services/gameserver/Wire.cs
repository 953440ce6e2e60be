using System;
using System.Buffers.Binary;
using System.IO;
using System.IO.Compression;
using System.Linq;

namespace Services;

/// <summary>A frame as it is transmitted. All numbers are big-endian.</summary>
/// <param name="Body">As it is before it is enciphered; a zlib stream when <paramref name="Deflated"/> is 1.</param>
sealed record Wire(int Id, byte Cipher, byte Deflated, byte Serial, byte[] Body)
{
    const int HeaderSize = 14, MaxBody = 16 << 20;

    /// <param name="take">Returns the next bytes, as many as requested.</param>
    /// <param name="closed">Whether a frame without a body has a sum, too. Those of clients do.</param>
    public static Wire Read(Func<int, byte[]> take, Ciphers? ciphers, bool closed = true)
    {
        byte[] header = take(HeaderSize);
        int id = BinaryPrimitives.ReadInt32BigEndian(header), length = BinaryPrimitives.ReadInt32BigEndian(header.AsSpan(10));
        if (length is < 0 or > MaxBody) throw new FormatException($"Message {id} claims a body of {length} bytes");
        byte[] body = take(length);
        int sum = length > 0 || closed ? take(1)[0] : 0;
        byte cipher = header[4];
        if (cipher != Ciphers.Plain && length > 0)
            (ciphers ?? throw new FormatException($"Message {id} is enciphered, and there is no key")).Apply(cipher, body);
        int expected = cipher == Ciphers.Plain ? 0 : SumOf(body);
        if (sum != expected) throw new FormatException($"Message {id} ends with {sum} in place of {expected}");
        return new(id, cipher, header[5], header[7], body);
    }

    /// <summary>As a server writes it: after an empty body nothing follows.</summary>
    public byte[] ToBytes(Ciphers? ciphers)
    {
        byte[] body = [.. Body], header = new byte[HeaderSize];
        BinaryPrimitives.WriteInt32BigEndian(header, Id);
        (header[4], header[5], header[7]) = (Cipher, Deflated, Serial);
        BinaryPrimitives.WriteInt32BigEndian(header.AsSpan(10), body.Length);
        if (body.Length == 0) return header;
        ciphers?.Apply(Cipher, body);
        return [.. header, .. body, Cipher == Ciphers.Plain ? (byte)0 : SumOf(Body)];
    }

    public static byte[] Deflate(byte[] body)
    {
        var result = new MemoryStream();
        using (var deflater = new ZLibStream(result, CompressionLevel.Optimal)) deflater.Write(body);
        return result.ToArray();
    }

    public static byte[] Inflate(byte[] body)
    {
        var result = new MemoryStream();
        using var inflater = new ZLibStream(new MemoryStream(body), CompressionMode.Decompress);
        inflater.CopyTo(result);
        return result.ToArray();
    }

    /// <summary>The CRC-8 with the polynomial x^8 + x^5 + x^4 + 1, low bits first, of all but the last byte.</summary>
    static byte SumOf(byte[] body)
    {
        int sum = 0;
        foreach (byte b in body.SkipLast(1))
        {
            for (int bit = 0; bit < 8; bit++)
                sum = ((sum ^ (b >> bit)) & 1) == 0 ? sum >> 1 : (sum >> 1) ^ 0x8C;
        }
        return (byte)sum;
    }
}
