using System.Collections.Generic;

namespace Veltra.Framework;

/// <summary>The complete answer of an FTP server. Its connection is closed.</summary>
public sealed record FtpResponse
{
    /// <summary>The content of a file that was fetched.</summary>
    public byte[] Bytes { get; init; } = [];

    /// <summary>The lines of a listing.</summary>
    public IReadOnlyList<string> Lines { get; init; } = [];
}
