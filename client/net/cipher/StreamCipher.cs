using System;

namespace Veltra.Framework.Cipher;

/// <summary>A cipher that mixes a stream of key bytes into the text, so that both ways are the same.</summary>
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

    /// <summary>The same in place.</summary>
    internal abstract void Apply(Span<byte> message);
}
