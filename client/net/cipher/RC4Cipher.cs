using System;

namespace Veltra.Framework.Cipher;

/// <summary>RC4, except that every message begins with fresh indexes on the permutation that the last one left.</summary>
public sealed class RC4Cipher : StreamCipher
{
    public const byte ENCRYPT_RC4_BODY = 7;
    public static readonly int BUFFER_SZIE = 256;

    readonly int[] s = new int[BUFFER_SZIE];

    public RC4Cipher(byte[] key)
    {
        for (int i = 0; i < s.Length; i++) s[i] = i;
        for (int i = 0, j = 0; i < s.Length; i++)
        {
            j = (j + s[i] + key[i % key.Length]) & 0xFF;
            (s[i], s[j]) = (s[j], s[i]);
        }
    }

    internal override void Apply(Span<byte> message)
    {
        int[] s = this.s;
        int i = 0, j = 0;
        foreach (ref byte b in message)
        {
            i = (i + 1) & 0xFF;
            int x = s[i];
            j = (j + x) & 0xFF;
            int y = s[j];
            (s[i], s[j]) = (y, x);
            b ^= (byte)s[(x + y) & 0xFF];
        }
    }
}
