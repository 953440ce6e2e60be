namespace Veltra.Framework.Cipher;

/// <summary>Leaves everything plain.</summary>
public sealed class VoidCipher : Cipher
{
    public byte[] encrypt(byte[] source) => source;

    public byte[] decrypt(byte[] source) => source;
}
