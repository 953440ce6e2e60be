using System.Threading;
using Assets.Veltra.Core.Utils;
using Engine;
using Veltra.Framework.Cipher;

namespace Veltra.Framework.Network;

// The agreement on a key. The scripts carry the public values to the server and back in messages of their own.
public partial class Session
{
    const long NotSet = -1;

    // The main thread and the socket's thread may both be the first to need the ciphers, and must get the same.
    readonly Lock _keyLock = new();
    internal DH_KEY? dh_key;
    CipherHolder? cipherHolder;
    long other_pub_k = NotSet;
    volatile bool force_canel_encrypt;

    /// <summary>The session's public value; the first call makes it.</summary>
    public long GetSelfPubk()
    {
        lock (_keyLock)
        {
            if (dh_key == null)
            {
                dh_key = DHExchange.generate_key_pair();
                Log.Line($"Session {_nSessionID} has the public value {dh_key.Pub_k}");
            }
            return dh_key.Pub_k;
        }
    }

    /// <summary>Sets the server's public value.</summary>
    public void SetOther_pub_k(long value)
    {
        lock (_keyLock) other_pub_k = value;
    }

    public long GetOther_pub_k()
    {
        lock (_keyLock) return other_pub_k;
    }

    /// <summary>When on, everything is sent plain. What is received is deciphered all the same.</summary>
    public void SetForce_canel_encrypt(bool value) => force_canel_encrypt = value;

    public bool isEncryptEnable() => GetCipherHolder(true) != null && !force_canel_encrypt;

    public CipherHolder? GetCipherHolder() => GetCipherHolder(false);

    /// <summary>The ciphers, made as soon as both public values and the user's id are there; none before.</summary>
    public CipherHolder? GetCipherHolder(bool suppressWarning)
    {
        lock (_keyLock)
        {
            if (cipherHolder != null) return cipherHolder;
            string? user = LuaCommonUtils.GetUserID(), missing =
                dh_key == null ? "dh_key = null NOT SET " :
                other_pub_k == NotSet ? "other_pub_k = -1 NOT SET " :
                user == null ? "get charId = null " : null;
            if (missing == null)
                return cipherHolder = new(LuaCommonUtils.Sha_256($"{user}{DHExchange.generate_key_secret(dh_key!.Pri_k, other_pub_k)}"));
            if (!suppressWarning) Log.Warning($"Session GetCipherHolder failed, {missing}");
            return null;
        }
    }

    /// <summary>The server of a new connection has no key yet.</summary>
    void ForgetKey()
    {
        lock (_keyLock) (cipherHolder, other_pub_k) = (null, NotSet);
    }
}
