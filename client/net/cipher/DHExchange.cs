using System;
using System.Buffers.Binary;
using System.Numerics;
using System.Security.Cryptography;
using Engine;

namespace Veltra.Framework.Cipher;

/// <summary>Diffie-Hellman key exchange with the server. The numbers are small, so it doesn't stop a determined eavesdropper.</summary>
public static class DHExchange
{
    // A safe prime; 2 generates its whole group.
    const long DefaultG = 2, DefaultP = 3037000427;

    // The largest modulus for which the square of every remainder fits a long.
    const long LargestP = 3037000500;

    static DHExchange() => Game.Ended += static () => (G, P) = (DefaultG, DefaultP);

    public static long G { get; private set; } = DefaultG;

    public static long P { get; private set; } = DefaultP;

    /// <summary>Sets the numbers that the server uses. To be called before the first session is made.</summary>
    public static void Configure(long g, long p)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(g, 1);
        ArgumentOutOfRangeException.ThrowIfLessThan(p, 2);
        ArgumentOutOfRangeException.ThrowIfGreaterThan(p, LargestP);
        (G, P) = (g, p);
    }

    public static DH_KEY generate_key_pair()
    {
        long secret = nextLong(long.MaxValue / 10_000, long.MaxValue);
        return new(_powmodp(G, secret, P), secret);
    }

    public static long generate_key_secret(long my_private, long another_public) => _powmodp(another_public, my_private, P);

    /// <summary><paramref name="a"/> to the power <paramref name="b"/>, modulo <paramref name="c"/>.</summary>
    public static long _powmodp(long a, long b, long c)
    {
        check(a);
        check(b);
        check(c);
        long result = 1;
        for (; b != 0; b >>= 1, a *= a)
        {
            a %= c;
            if ((b & 1) != 0) result = result * a % c;
        }
        return result;
    }

    /// <summary>A number from <paramref name="min"/> up to but excluding <paramref name="max"/>, each as likely as the others.</summary>
    public static long nextLong(long min, long max)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThanOrEqual(min, max);
        ulong range = (ulong)max - (ulong)min;
        ulong mask = ulong.MaxValue >> BitOperations.LeadingZeroCount(range);
        ulong draw;
        Span<byte> bytes = stackalloc byte[8];
        do
        {
            RandomNumberGenerator.Fill(bytes);
            draw = BinaryPrimitives.ReadUInt64LittleEndian(bytes) & mask;
        }
        while (draw >= range);
        return (long)((ulong)min + draw);
    }

    public static void check(long num)
    {
        if (num < 0) throw new ArgumentException("num need great than 0");
    }

    public static byte[] longToBytes(long n)
    {
        var bytes = new byte[8];
        BinaryPrimitives.WriteInt64BigEndian(bytes, n);
        return bytes;
    }
}
