/*
 * Reads and writes big-endian values at the single position of one memory stream. Reads go through
 * Take, which checks the bytes left before it advances. Record drives the calls: a type code, a
 * two-byte id, then the value, until a Stop code. Record and Skip pair Enter with Leave around
 * each nested value, sharing one depth count.
 */
using System;
using System.IO;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Text;

namespace Veltra.Framework.Network.Thrift;

/// <summary>The Thrift binary protocol over a buffer in memory. Every length is checked against the bytes that are left.</summary>
public sealed class ThriftProtocol
{
    /// <summary>
    /// Record.Read and Skip recurse with the input, so this bounds the stack: 64 levels may be
    /// open, and the next Enter throws.
    /// </summary>
    const int MaxDepth = 64;

    readonly MemoryStream _buffer;
    int _depth;

    /// <summary>Over an empty buffer to write to.</summary>
    public ThriftProtocol() => _buffer = new();

    /// <summary>Over these bytes to read.</summary>
    public ThriftProtocol(byte[] bytes) => _buffer = new(bytes, 0, bytes.Length, writable: false, publiclyVisible: true);

    public long Position
    {
        get => _buffer.Position;
        set => _buffer.Position = value;
    }

    long Left => _buffer.Length - _buffer.Position;

    public byte[] ToArray() => _buffer.ToArray();

    /// <summary>Enters a nested record or skipped value; throws beyond the depth limit.</summary>
    public void Enter()
    {
        // Checked before the increment, so a refused Enter changes nothing. Callers therefore
        // enter before their try block, or Leave would run once too often.
        if (_depth == MaxDepth) throw new ThriftException(ThriftException.Kind.DepthLimit, "Depth limit exceeded");
        _depth++;
    }

    public void Leave() => _depth--;

    public void Write<T>(T number) where T : unmanaged, IBinaryInteger<T>
    {
        Span<byte> bytes = stackalloc byte[Unsafe.SizeOf<T>()];
        number.WriteBigEndian(bytes);
        _buffer.Write(bytes);
    }

    public void Write(ThriftCode code) => _buffer.WriteByte((byte)code);

    public void Write(string text)
    {
        byte[] bytes = Encoding.UTF8.GetBytes(text);
        // The prefix counts UTF-8 bytes, not characters: "é" gives a length of 2 in four bytes,
        // then its two bytes.
        Write(bytes.Length);
        _buffer.Write(bytes);
    }

    public T Read<T>() where T : unmanaged, IBinaryInteger<T> => T.ReadBigEndian(Take(Unsafe.SizeOf<T>()), isUnsigned: false);

    public ThriftCode ReadCode() => (ThriftCode)Take(1)[0];

    public string ReadString() => Encoding.UTF8.GetString(Take(ReadCount()));

    /// <summary>The length of a string or container. Every entry takes a byte at least.</summary>
    public int ReadCount()
    {
        int count = Read<int>();
        // Refuses a false length before anything is allocated or looped over: a count of 1000 with
        // 10 bytes left throws.
        if (count < 0 || count > Left)
            throw new ThriftException(ThriftException.Kind.InvalidData, $"A length of {count} with {Left} bytes left");
        return count;
    }

    /// <summary>Reads past a value.</summary>
    public void Skip(ThriftCode code)
    {
        Enter();
        try
        {
            switch (code)
            {
                case ThriftCode.Bool or ThriftCode.Byte: Take(1); break;
                case ThriftCode.I16: Take(2); break;
                case ThriftCode.I32: Take(4); break;
                case ThriftCode.I64 or ThriftCode.Double: Take(8); break;
                case ThriftCode.String: Take(ReadCount()); break;
                case ThriftCode.Struct: SkipFields(); break;
                // Arguments are evaluated left to right, so the key's code is read before the
                // value's, and the count after both.
                case ThriftCode.Map: SkipEntries(ReadCode(), ReadCode()); break;
                case ThriftCode.Set or ThriftCode.List: SkipEntries(ReadCode()); break;
                default: throw new ThriftException(ThriftException.Kind.InvalidData, $"There is no type {(byte)code}");
            }
        }
        finally
        {
            Leave();
        }
    }

    void SkipFields()
    {
        // The body takes the two-byte id first; the loop's last clause then skips the value.
        for (ThriftCode code; (code = ReadCode()) != ThriftCode.Stop; Skip(code)) Take(2);
    }

    void SkipEntries(params ReadOnlySpan<ThriftCode> codes)
    {
        // A map passes two codes, so key and value are skipped in turn. A count of zero skips
        // nothing.
        for (int count = ReadCount(); count > 0; count--)
            foreach (var code in codes) Skip(code);
    }

    ReadOnlySpan<byte> Take(int count)
    {
        if (count > Left) throw new ThriftException(ThriftException.Kind.InvalidData, $"{count} bytes wanted, {Left} left");
        // This is a view into the stream's buffer, not a copy. GetBuffer works on a given array
        // because the constructor makes it publicly visible, and its offset of 0 lets Position
        // serve as the index.
        var bytes = _buffer.GetBuffer().AsSpan((int)_buffer.Position, count);
        _buffer.Position += count;
        return bytes;
    }
}
