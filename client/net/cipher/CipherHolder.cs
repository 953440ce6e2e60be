/*
 * Enciphers and deciphers message bodies with one key, picking the cipher by a type number. A
 * cipher is kept after its first use because each message advances its state, so both ends must
 * process the same messages in the same order. Sending and receiving use separate maps, so traffic
 * one way doesn't shift the state of the other.
 */
using System;
using System.Collections.Generic;

namespace Veltra.Framework.Cipher;

/// <summary>The ciphers of a session: one for each direction and type, made on first use.</summary>
public sealed class CipherHolder(byte[] key)
{
    public const byte ENCRYPT_NONE_BODY = 0, ENCRYPT_RC4_BODY = 7, ENCRYPT_CC20_BODY = 9;

    readonly Dictionary<int, Cipher> sndCipherMap = [], rcvCipherMap = [];

    /// <summary>
    /// Type 9 needs a key of 32 bytes, or the constructor throws WrongKeySizeException.
    /// </summary>
    public static Cipher newInstance(byte[] key, int type) => type switch
    {
        ENCRYPT_NONE_BODY => new VoidCipher(),
        ENCRYPT_RC4_BODY => new RC4Cipher(key),
        ENCRYPT_CC20_BODY => new ChaCha20Cipher(key),
        _ => throw new UnknownCipherException(),
    };

    public byte[] encrypt(byte[] source, int type) => codec(source, type, true, true);

    public byte[] decrypt(byte[] source, int type) => codec(source, type, false, false);

    /// <summary>
    /// The flags are independent: encrypt picks the operation, sendSide the cipher whose state
    /// advances.
    /// </summary>
    public byte[] codec(byte[] source, int type, bool encrypt, bool sendSide) =>
        encrypt ? Get(type, sendSide).encrypt(source) : Get(type, sendSide).decrypt(source);

    /// <summary>Enciphers or deciphers in place.</summary>
    internal void Apply(Span<byte> message, int type, bool sendSide) => (Get(type, sendSide) as StreamCipher)?.Apply(message);

    Cipher Get(int type, bool sendSide)
    {
        var ciphers = sendSide ? sndCipherMap : rcvCipherMap;
        // An unknown type throws before anything is stored.
        if (!ciphers.TryGetValue(type, out var cipher)) ciphers[type] = cipher = newInstance(key, type);
        return cipher;
    }
}
