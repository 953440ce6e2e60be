/*
 * Compares two stream ciphers with those of Bouncy Castle over the same 1 MiB message. All four
 * are set up once with one key, and the peers are not set up again between calls, so their key
 * streams run on.
 */
using System;
using Org.BouncyCastle.Crypto;
using Org.BouncyCastle.Crypto.Engines;
using Org.BouncyCastle.Crypto.Parameters;
using Veltra.Framework.Cipher;

namespace Bench.net;

public sealed class CipherMeasures
{
    readonly byte[] _message = new byte[1 << 20], _result = new byte[1 << 20];
    readonly RC4Cipher _rc4;
    readonly ChaCha20Cipher _chaCha;
    readonly IStreamCipher _otherRc4 = new RC4Engine(), _otherChaCha = new ChaChaEngine();

    public CipherMeasures()
    {
        var key = new byte[32];
        // A fixed seed gives the same key in every run.
        new Random(1).NextBytes(key);
        _rc4 = new(key);
        _chaCha = new(key);
        _otherRc4.Init(true, new KeyParameter(key));
        // ChaChaEngine needs a nonce of 8 bytes besides the key.
        _otherChaCha.Init(true, new ParametersWithIV(new KeyParameter(key), new byte[8]));
    }

    [Measure("RC4 over 1 MiB", Peer = nameof(OtherRc4), Target = 1)]
    public void Rc4() => _rc4.Apply(_message);

    [Measure("ChaCha20 over 1 MiB", Peer = nameof(OtherChaCha), Target = 0.5)]
    public void ChaCha() => _chaCha.Apply(_message);

    /// <summary>
    /// Writes into _result, so the peers leave the message as it is.
    /// </summary>
    public void OtherRc4() => _otherRc4.ProcessBytes(_message, 0, _message.Length, _result, 0);

    public void OtherChaCha() => _otherChaCha.ProcessBytes(_message, 0, _message.Length, _result, 0);
}
