using System;

namespace Veltra.Framework.Cipher;

/// <summary>A cipher that XORs the message with a key stream, so that encrypting and decrypting are the same.</summary>
public abstract class StreamCipher : Cipher
{
    public byte[] encrypt(byte[] source) => codec(source);

    public byte[] decrypt(byte[] source) => codec(source);

    public byte[] codec(byte[] message)
    {
        byte[] result = [.. message];
        Apply(result);
        return result;
    }

    /// <summary>Encrypts or decrypts in place.</summary>
    internal abstract void Apply(Span<byte> message);
}
