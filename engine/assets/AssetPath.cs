using System;
using System.IO;

namespace Engine;

/// <summary>Matches the names that callers give against the full paths under which content is packed.</summary>
static class AssetPath
{
    const StringComparison AnyCase = StringComparison.OrdinalIgnoreCase;

    public static ReadOnlySpan<char> WithoutExtension(ReadOnlySpan<char> path) => path[..^Path.GetExtension(path).Length];

    /// <summary>Whether a name is that path or file name, with or without its extension.</summary>
    public static bool Fits(ReadOnlySpan<char> path, ReadOnlySpan<char> name, StringComparison comparison = AnyCase) =>
        path.Equals(name, comparison) || WithoutExtension(path).Equals(name, comparison);

    /// <summary>Whether the last parts of the path are that name, with or without extension.</summary>
    public static bool EndsWith(ReadOnlySpan<char> path, ReadOnlySpan<char> name, StringComparison comparison = AnyCase)
    {
        while (!Fits(path, name, comparison))
        {
            var slash = path.IndexOf('/');
            if (slash < 0) return false;
            path = path[(slash + 1)..];
        }
        return name.Length > 0;
    }
}
