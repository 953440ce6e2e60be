using System;
using System.Security.Cryptography;
using System.Text;
using Engine;

namespace Assets.Veltra.Core.Utils;

/// <summary>The player's id, which goes into the key of every session.</summary>
public static class LuaCommonUtils
{
    public static string? charId;
    public static object? obj;

    static LuaCommonUtils() => Game.Ended += static () =>
    {
        charId = null;
        obj = null;
    };

    public static void SetUserID(string? userId) => charId = userId;

    public static string? GetUserID() => charId;

    /// <summary>The hash of the text, with the top bit of every byte cleared.</summary>
    public static byte[] Sha_256(string text) =>
        Array.ConvertAll(SHA256.HashData(Encoding.UTF8.GetBytes(text)), static b => (byte)(b & 0x7F));
}
