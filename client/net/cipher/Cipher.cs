namespace Veltra.Framework.Cipher;

/// <summary>The cipher of one direction of a session. Every message advances its state.</summary>
public interface Cipher
{
    byte[] encrypt(byte[] source);

    byte[] decrypt(byte[] source);
}
