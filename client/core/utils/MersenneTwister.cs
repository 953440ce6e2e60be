using System;

namespace KZ;

/// <summary>The standard MT19937 generator. Battles and chapters are replayed from a seed, so every call makes exactly one draw.</summary>
public sealed class MersenneTwister
{
    const int Size = 624, Shift = 397;

    readonly uint[] _state = new uint[Size];
    int _next;

    public MersenneTwister(uint seed)
    {
        _state[0] = seed;
        for (uint i = 1; i < Size; i++) _state[i] = 1812433253 * (_state[i - 1] ^ (_state[i - 1] >> 30)) + i;
    }

    /// <summary>How many numbers have been drawn since the generator was seeded.</summary>
    public long Draws { get; private set; }

    public uint NextUInt32()
    {
        Draws++;
        int at = _next;
        _next = (at + 1) % Size;
        uint y = (_state[at] & 0x80000000) | (_state[_next] & 0x7FFFFFFF);
        y = _state[at] = _state[(at + Shift) % Size] ^ (y >> 1) ^ ((y & 1) * 0x9908B0DF);
        y ^= y >> 11;
        y ^= (y << 7) & 0x9D2C5680;
        y ^= (y << 15) & 0xEFC60000;
        return y ^ (y >> 18);
    }

    /// <summary>From 0 to below <paramref name="limit"/>; 0 for a limit of 0.</summary>
    public int Next(int limit)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(limit);
        return (int)(NextUInt32() / 4294967296.0 * limit);
    }
}
