using System;
using System.Collections.Generic;
using System.Linq;

namespace Scripting;

/// <summary>The Lua files that are built into the client.</summary>
public static class BaseScripts
{
    const string Prefix = "base/";

    /// <summary>The files of client/script/base, by file name. They go into every package's script store.</summary>
    public static IReadOnlyDictionary<string, byte[]> All { get; } = typeof(BaseScripts).Assembly.GetManifestResourceNames()
        .Where(name => name.StartsWith(Prefix, StringComparison.Ordinal))
        .ToDictionary(name => name[Prefix.Length..], Read);

    internal static byte[] Read(string resource)
    {
        using var stream = typeof(BaseScripts).Assembly.GetManifestResourceStream(resource)!;
        var bytes = new byte[stream.Length];
        stream.ReadExactly(bytes);
        return bytes;
    }
}
