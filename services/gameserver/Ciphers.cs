/*
 * Agrees on a key by Diffie-Hellman and enciphers message bodies with it. Each side makes a
 * secret, sends its PublicOf and gets the same key from KeyOf. An instance then keeps the state of
 * both ciphers for one direction, so bodies must pass through Apply in the order in which they
 * travel. Both ciphers XOR a key stream onto the body, so the same call enciphers and deciphers.
 */
using System;
using System.Buffers.Binary;
using System.Linq;
using System.Numerics;
using System.Security.Cryptography;
using System.Text;

namespace Services;

/// <summary>One direction of a connection that has a key. Each cipher in it goes on by itself.</summary>
sealed class Ciphers(byte[] key)
{
    public const byte Plain = 0, RC4 = 7, ChaCha20 = 9;

    static readonly BigInteger s_generator = 2, s_modulus = 3037000427;

    readonly byte[] _permutation = Schedule(key);
    /// <summary>
    /// Number of the next ChaCha20 block; it goes on from body to body.
    /// </summary>
    ulong _block;

    /// <summary>
    /// The mask clears the sign, because ModPow throws on a negative exponent.
    /// </summary>
    public static long NewSecret() => BinaryPrimitives.ReadInt64BigEndian(RandomNumberGenerator.GetBytes(8)) & long.MaxValue;

    public static long PublicOf(long secret) => (long)BigInteger.ModPow(s_generator, secret, s_modulus);

    /// <summary>
    /// Both sides reach the same number: secrets 3 and 5 have the public values 8 and 32, and 8^5 =
    /// 32^3 = 32768. It is appended to the user's id as decimal text before hashing. The 32 bytes
    /// of the hash, each with its top bit cleared, are the length that Block needs.
    /// </summary>
    public static byte[] KeyOf(string user, long secret, long otherPublic)
    {
        var shared = BigInteger.ModPow(otherPublic, secret, s_modulus);
        return [.. SHA256.HashData(Encoding.UTF8.GetBytes(user + shared)).Select(b => (byte)(b & 127))];
    }

    /// <summary>Enciphers or deciphers a body in place.</summary>
    public void Apply(byte type, byte[] body)
    {
        if (type == RC4) ApplyRC4(body);
        else if (type == ChaCha20) ApplyChaCha20(body);
        else if (type != Plain) throw new FormatException($"Unknown cipher type {type}");
    }

    static byte[] Schedule(byte[] key)
    {
        byte[] s = [.. Enumerable.Range(0, 256).Select(i => (byte)i)];
        byte j = 0;
        for (int i = 0; i < 256; i++)
        {
            // Bytes wrap at 256, which is the modulus that RC4 needs. A short key repeats; an
            // empty one would divide by zero.
            j += (byte)(s[i] + key[i % key.Length]);
            (s[i], s[j]) = (s[j], s[i]);
        }
        return s;
    }

    // Both indexes start again with every body; the permutation goes on.
    void ApplyRC4(byte[] body)
    {
        byte[] s = _permutation;
        byte i = 0, j = 0;
        for (int at = 0; at < body.Length; at++)
        {
            j += s[++i];
            (s[i], s[j]) = (s[j], s[i]);
            body[at] ^= s[(byte)(s[i] + s[j])];
        }
    }

    // What a body leaves of its last block is lost.
    void ApplyChaCha20(byte[] body)
    {
        // A body of 100 bytes takes two blocks and leaves 28 bytes of the second unused.
        for (int at = 0; at < body.Length; at += 64)
        {
            byte[] keys = Block(_block++);
            for (int i = 0; i < 64 && at + i < body.Length; i++) body[at + i] ^= keys[i];
        }
    }

    byte[] Block(ulong number)
    {
        var input = new uint[16];
        // 16 bytes of constant and 32 of key fill words 0 to 11. The block number takes words 12
        // and 13; the last two stay zero.
        byte[] start = [.. "expand 32-byte k"u8, .. key];
        for (int i = 0; i < 12; i++) input[i] = BinaryPrimitives.ReadUInt32LittleEndian(start.AsSpan(4 * i));
        (input[12], input[13]) = ((uint)number, (uint)(number >> 32));
        uint[] x = [.. input];
        for (int round = 0; round < 20; round++)
        {
            // Odd rounds take the diagonals.
            int shift = round % 2;
            // An even round mixes words 0, 4, 8, 12 first, an odd one 0, 5, 10, 15.
            for (int i = 0; i < 4; i++)
                Mix(ref x[i], ref x[4 + (i + shift) % 4], ref x[8 + (i + 2 * shift) % 4], ref x[12 + (i + 3 * shift) % 4]);
        }
        var bytes = new byte[64];
        for (int i = 0; i < 16; i++) BinaryPrimitives.WriteUInt32LittleEndian(bytes.AsSpan(4 * i), x[i] + input[i]);
        return bytes;
    }

    /// <summary>
    /// Each line works on the results of the one before, so their order matters.
    /// </summary>
    static void Mix(ref uint a, ref uint b, ref uint c, ref uint d)
    {
        d = BitOperations.RotateLeft(d ^ (a += b), 16);
        b = BitOperations.RotateLeft(b ^ (c += d), 12);
        d = BitOperations.RotateLeft(d ^ (a += b), 8);
        b = BitOperations.RotateLeft(b ^ (c += d), 7);
    }
}
