using System.Threading;
using Assets.Veltra.Core.Utils;
using Engine;
using Veltra.Framework.Cipher;

namespace Veltra.Framework.Network;

// The key exchange. The scripts carry the public values to the server and back in their own messages.
public partial class Session
{
    const long NotSet = -1;

    // The main thread and the socket's thread can both be the first to ask for the ciphers, and must get the same holder.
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

    /// <summary>When on, everything is sent unencrypted. Received messages are still decrypted.</summary>
    public void SetForce_canel_encrypt(bool value) => force_canel_encrypt = value;

    public bool isEncryptEnable() => GetCipherHolder(true) != null && !force_canel_encrypt;

    public CipherHolder? GetCipherHolder() => GetCipherHolder(false);

    /// <summary>The ciphers, created as soon as both public values and the user id are known; null until then.</summary>
    public CipherHolder? GetCipherHolder(bool suppressWarning)
    {
        lock (_keyLock)
        {
            if (cipherHolder != null) return cipherHolder;
            string? user = LuaCommonUtils.GetUserID();
            string? missing = MissingForKey(user);
            if (missing == null)
            {
                long secret = DHExchange.generate_key_secret(dh_key!.Pri_k, other_pub_k);
                return cipherHolder = new(LuaCommonUtils.Sha_256($"{user}{secret}"));
            }
            if (!suppressWarning) Log.Warning($"Session GetCipherHolder failed, {missing}");
            return null;
        }
    }

    /// <summary>The warning for the first thing that the key still lacks; null when it can be made.</summary>
    string? MissingForKey(string? user)
    {
        if (dh_key == null) return "dh_key = null NOT SET ";
        if (other_pub_k == NotSet) return "other_pub_k = -1 NOT SET ";
        return user == null ? "get charId = null " : null;
    }

    /// <summary>For a new connection, whose server has no key yet.</summary>
    void ForgetKey()
    {
        lock (_keyLock)
        {
            cipherHolder = null;
            other_pub_k = NotSet;
        }
    }
}
