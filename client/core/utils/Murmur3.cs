/*
 * Mixes four-byte blocks into a running hash, then the leftover bytes and the length, and finally
 * spreads the bits.
 */
using System;
using System.Buffers.Binary;
using static System.Numerics.BitOperations;

namespace KZ;

/// <summary>MurmurHash3, the 32-bit form for x86.</summary>
static class Murmur3
{
    public static uint Hash(ReadOnlySpan<byte> bytes, uint seed)
    {
        uint hash = seed;
        // Taken before the loop, which shortens the span.
        uint length = (uint)bytes.Length;
        uint rest = 0;
        for (; bytes.Length >= 4; bytes = bytes[4..])
            hash = RotateLeft(hash ^ Scramble(BinaryPrimitives.ReadUInt32LittleEndian(bytes)), 13) * 5 + 0xE6546B64;
        // Packs the last zero to three bytes, lowest first: 01 02 becomes 0x0201.
        for (int i = 0; i < bytes.Length; i++) rest |= (uint)bytes[i] << (8 * i);
        hash ^= Scramble(rest) ^ length;
        hash = (hash ^ (hash >> 16)) * 0x85EBCA6B;
        hash = (hash ^ (hash >> 13)) * 0xC2B2AE35;
        return hash ^ (hash >> 16);
    }

    static uint Scramble(uint block) => RotateLeft(block * 0xCC9E2D51, 15) * 0x1B873593;
}
