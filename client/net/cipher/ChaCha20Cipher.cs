using System;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Veltra.Framework.Cipher;

/// <summary>ChaCha20 with a nonce of 8 or 12 bytes. Every message begins with a fresh block.</summary>
public sealed class ChaCha20Cipher : StreamCipher
{
    public const byte ENCRYPT_CC20_BODY = 9;
    public const int KEY_SIZE = 32, NONCE_SIZE_REF = 8, NONCE_SIZE_IETF = 12;

    const int BlockSize = 64;

    readonly uint[] matrix = new uint[16];

    public ChaCha20Cipher(byte[] key) : this(key, new byte[NONCE_SIZE_REF], 1)
    {
    }

    /// <param name="counter">The first block; with a nonce of 8 bytes it is always 0.</param>
    public ChaCha20Cipher(byte[] key, byte[] nonce, uint counter)
    {
        if (key.Length != KEY_SIZE) throw new WrongKeySizeException();
        if (nonce.Length is not (NONCE_SIZE_REF or NONCE_SIZE_IETF)) throw new WrongNonceSizeException();
        var bytes = MemoryMarshal.AsBytes(matrix.AsSpan());
        "expand 32-byte k"u8.CopyTo(bytes);
        key.CopyTo(bytes[16..]);
        nonce.CopyTo(bytes[(BlockSize - nonce.Length)..]);
        if (nonce.Length == NONCE_SIZE_IETF) matrix[12] = counter;
    }

    internal override void Apply(Span<byte> message)
    {
        Span<byte> keys = stackalloc byte[2 * BlockSize];
        while (message.Length > 0)
        {
            var part = message[..Math.Min(keys.Length, message.Length)];
            NextBlocks(MemoryMarshal.Cast<byte, uint>(keys), part.Length > BlockSize);
            int i = 0;
            for (; i + Vector128<byte>.Count <= part.Length; i += Vector128<byte>.Count)
                (Vector128.Create<byte>(part[i..]) ^ Vector128.Create<byte>(keys[i..])).CopyTo(part[i..]);
            for (; i < part.Length; i++) part[i] ^= keys[i];
            message = message[part.Length..];
        }
    }

    /// <summary>
    /// Computes two key blocks, which takes no longer than one. The counter moves past the second only with <paramref name="both"/>.
    /// </summary>
    void NextBlocks(Span<uint> keys, bool both)
    {
        var counter = Row(3);
        MoveOn();
        Vector256<uint> a0 = Twice(Row(0)), b0 = Twice(Row(1)), c0 = Twice(Row(2)), d0 = Vector256.Create(counter, Row(3));
        Vector256<uint> a = a0, b = b0, c = c0, d = d0;
        if (both) MoveOn();
        for (int i = 0; i < 10; i++)
        {
            QuarterRounds(ref a, ref b, ref c, ref d);
            // Rotating the rows turns the diagonals into columns.
            b = Vector256.Shuffle(b, Vector256.Create(1u, 2, 3, 0, 5, 6, 7, 4));
            c = Vector256.Shuffle(c, Vector256.Create(2u, 3, 0, 1, 6, 7, 4, 5));
            d = Vector256.Shuffle(d, Vector256.Create(3u, 0, 1, 2, 7, 4, 5, 6));
            QuarterRounds(ref a, ref b, ref c, ref d);
            b = Vector256.Shuffle(b, Vector256.Create(3u, 0, 1, 2, 7, 4, 5, 6));
            c = Vector256.Shuffle(c, Vector256.Create(2u, 3, 0, 1, 6, 7, 4, 5));
            d = Vector256.Shuffle(d, Vector256.Create(1u, 2, 3, 0, 5, 6, 7, 4));
        }
        Store(a + a0, keys);
        Store(b + b0, keys[4..]);
        Store(c + c0, keys[8..]);
        Store(d + d0, keys[12..]);
    }

    void MoveOn()
    {
        // The servers carry into the upper word whenever the lower one is negative as an int, not only when it wraps to 0.
        if ((int)++matrix[12] <= 0) matrix[13]++;
    }

    Vector128<uint> Row(int row) => Vector128.Create<uint>(matrix.AsSpan(4 * row, 4));

    static Vector256<uint> Twice(Vector128<uint> row) => Vector256.Create(row, row);

    static void Store(Vector256<uint> rows, Span<uint> keys)
    {
        rows.GetLower().CopyTo(keys);
        rows.GetUpper().CopyTo(keys[16..]);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static void QuarterRounds(ref Vector256<uint> a, ref Vector256<uint> b, ref Vector256<uint> c, ref Vector256<uint> d)
    {
        a += b;
        d = Turn(d ^ a, 16);
        c += d;
        b = Turn(b ^ c, 12);
        a += b;
        d = Turn(d ^ a, 8);
        c += d;
        b = Turn(b ^ c, 7);
    }

    static Vector256<uint> Turn(Vector256<uint> v, int bits) => (v << bits) | (v >>> (32 - bits));
}
