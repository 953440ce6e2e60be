using System;
using System.Collections.Generic;

namespace Packer;

/// <summary>
/// A file of the content and what becomes of it: the path by which templates refer to it, and its bundles, of which the
/// first is the one used.
/// </summary>
public sealed record SourceFile(string File, string Path, IReadOnlyList<string> Bundles)
{
    /// <summary>The bundle that the player itself opens. The content can't name it, because its names have no slash.</summary>
    public const string PlayerBundle = "engine/player";

    const string Resources = "/Resources/";

    /// <summary>
    /// The path under which the running game finds an asset. For a built-in resource, the part below its Resources folder.
    /// </summary>
    public static string InGame(string path)
    {
        int at = path.IndexOf(Resources, StringComparison.Ordinal);
        return at >= 0 ? path[(at + Resources.Length)..] : path;
    }
}
