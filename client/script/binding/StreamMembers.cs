using System;
using System.IO;

namespace Scripting;

/// <summary>What scripts see of a stream, such as a file that the virtual file system has opened for them.</summary>
static class StreamMembers
{
    static readonly string[] s_unchanged =
    [
        nameof(Stream.Write), nameof(Stream.Flush), nameof(Stream.Close),
        nameof(Stream.Seek), nameof(Stream.Position), nameof(Stream.Length),
    ];

    /// <summary>Whether scripts get the stream's own member of that name.</summary>
    public static bool IsUnchanged(string name) => s_unchanged.Contains(name);

    /// <summary>Replaces the stream's own Read, which fills a buffer: Lua's strings can't be changed.</summary>
    /// <returns>Fewer bytes than asked for only at the end of the stream.</returns>
    public static ReadOnlyMemory<byte> Read(Stream stream, int count)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(count);
        var bytes = new byte[stream.CanSeek ? Math.Clamp(stream.Length - stream.Position, 0, count) : count];
        return bytes.AsMemory(0, stream.ReadAtLeast(bytes, bytes.Length, throwOnEndOfStream: false));
    }
}
