using System;
using System.Buffers.Binary;
using System.Numerics;
using System.Runtime.InteropServices;
using KZ;

namespace OrbFS;

/// <summary>
/// Scrambles the store's bytes by XOR with a key that depends on their position in the data file. A second pass unscrambles them.
/// </summary>
public sealed class OrbFSEncoder
{
    [Lasting("Gets its key again before each use")]
    static readonly OrbFSEncoder s_pOrbFS = new();

    int intKey;
    byte[] bytesKey = new byte[OrbFSConst.ORBFS_KEY_BYTE_LEN];
    byte[] finalKey = new byte[OrbFSConst.ORBFS_KEY_BYTE_LEN];

    /// <summary>The scrambler of the script store. Its key is set each time the store is opened.</summary>
    public static OrbFSEncoder GetOrbFSEncoder() => s_pOrbFS;

    public void Init(string key)
    {
        intKey = (int)OrbFSHash.BKDRHash(key);
        BinaryPrimitives.WriteInt32LittleEndian(bytesKey, intKey);
    }

    public void Encrypt(Span<byte> input, int position)
    {
        bytesKey.CopyTo(finalKey, 0);
        _RotateKey(finalKey, position % finalKey.Length);

        // SIMD for the bulk, because a script is unscrambled each time it is read.
        var key = new Vector<uint>(MemoryMarshal.Read<uint>(finalKey));
        var vectors = MemoryMarshal.Cast<byte, Vector<uint>>(input);
        foreach (ref var vector in vectors)
            vector ^= key;
        for (int i = vectors.Length * Vector<byte>.Count; i < input.Length; i++)
            input[i] ^= finalKey[i % finalKey.Length];
    }

    /// <summary>Rotates the key left: both parts are reversed, then the whole.</summary>
    static void _RotateKey(byte[] bytes, int count)
    {
        _Swap(bytes, 0, count - 1);
        _Swap(bytes, count, bytes.Length - 1);
        _Swap(bytes, 0, bytes.Length - 1);
    }

    static void _Swap(byte[] bytes, int start, int end)
    {
        for (; start < end; start++, end--)
            (bytes[start], bytes[end]) = (bytes[end], bytes[start]);
    }
}
