using System;
using System.IO.Hashing;

namespace OrbFS;

/// <summary>The two hashes of the packed file store: one keys the scrambler, the other tells whether a file changed.</summary>
public static class OrbFSHash
{
    public static uint BKDRHash(string input)
    {
        uint hash = 0;
        foreach (char c in input)
            hash = (hash * 131 + c) & 0x7FFFFFFF;
        return hash;
    }

    /// <summary>Hash of the bytes from <paramref name="offset"/> on, of all bytes when it is 0 or less.</summary>
    public static uint GenerateEntryHash(ReadOnlySpan<byte> input, int offset) =>
        XxHash32.HashToUInt32(input[Math.Max(offset, 0)..]);
}
