using System;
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
        Span<byte> keys = stackalloc byte[BlockSize];
        while (message.Length > 0)
        {
            NextBlock(MemoryMarshal.Cast<byte, uint>(keys));
            var block = message[..Math.Min(BlockSize, message.Length)];
            if (block.Length == BlockSize)
                (Vector512.Create<byte>(block) ^ Vector512.Create<byte>(keys)).CopyTo(block);
            else
                for (int i = 0; i < block.Length; i++) block[i] ^= keys[i];
            message = message[block.Length..];
        }
    }

    void NextBlock(Span<uint> keys)
    {
        Vector128<uint> a0 = Row(0), b0 = Row(1), c0 = Row(2), d0 = Row(3), a = a0, b = b0, c = c0, d = d0;
        for (int i = 0; i < 10; i++)
        {
            QuarterRounds(ref a, ref b, ref c, ref d);
            // Turning the rows brings the diagonals into the columns.
            b = Vector128.Shuffle(b, Vector128.Create(1u, 2, 3, 0));
            c = Vector128.Shuffle(c, Vector128.Create(2u, 3, 0, 1));
            d = Vector128.Shuffle(d, Vector128.Create(3u, 0, 1, 2));
            QuarterRounds(ref a, ref b, ref c, ref d);
            b = Vector128.Shuffle(b, Vector128.Create(3u, 0, 1, 2));
            c = Vector128.Shuffle(c, Vector128.Create(2u, 3, 0, 1));
            d = Vector128.Shuffle(d, Vector128.Create(1u, 2, 3, 0));
        }
        (a + a0).CopyTo(keys);
        (b + b0).CopyTo(keys[4..]);
        (c + c0).CopyTo(keys[8..]);
        (d + d0).CopyTo(keys[12..]);
        // The peers carry as soon as the lower half is negative, not only when it comes round to 0.
        if ((int)++matrix[12] <= 0) matrix[13]++;
    }

    Vector128<uint> Row(int row) => Vector128.Create<uint>(matrix.AsSpan(4 * row, 4));

    static void QuarterRounds(ref Vector128<uint> a, ref Vector128<uint> b, ref Vector128<uint> c, ref Vector128<uint> d)
    {
        a += b; d = Turn(d ^ a, 16);
        c += d; b = Turn(b ^ c, 12);
        a += b; d = Turn(d ^ a, 8);
        c += d; b = Turn(b ^ c, 7);
    }

    static Vector128<uint> Turn(Vector128<uint> v, int bits) => (v << bits) | (v >>> (32 - bits));
}
