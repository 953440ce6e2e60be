using System;
using System.Linq;

namespace Veltra.Framework;

/// <summary>A command for an FTP server that hasn't been sent yet.</summary>
/// <param name="Method">The protocol's own word, such as "RETR".</param>
/// <param name="Path">Relative to the folder that the server opens with.</param>
public sealed record FtpRequest(string Host, string Method, string Path)
{
    /// <summary>Splits an address into the host, with its port, and the path. Nothing is unescaped in the path.</summary>
    public static (string Host, string Path) Split(string address)
    {
        const string scheme = "ftp://";
        // A line break would begin another command.
        if (!address.StartsWith(scheme, StringComparison.OrdinalIgnoreCase) || address.Any(char.IsControl))
            throw new FormatException("This is no FTP address");
        var parts = address[scheme.Length..].Split('/', 2);
        var path = parts.Length > 1 ? parts[1].Split('/', StringSplitOptions.RemoveEmptyEntries) : [];
        return (parts[0], string.Join('/', path));
    }
}
