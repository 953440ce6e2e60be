namespace Veltra.Framework.Cipher;

/// <summary>One direction of a session in one cipher type. Every message moves its state on.</summary>
public interface Cipher
{
    byte[] encrypt(byte[] source);

    byte[] decrypt(byte[] source);
}
