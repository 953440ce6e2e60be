using System;
using System.Collections.Generic;

namespace Packer;

/// <summary>
/// A file of the content and what becomes of it: the path by which templates refer to it, and its bundles, of which the
/// first is the one used.
/// </summary>
public sealed record SourceFile(string File, string Path, IReadOnlyList<string> Bundles)
{
    /// <summary>The bundle that the player itself opens. The slash keeps it apart from all that the content names.</summary>
    public const string PlayerBundle = "engine/player";

    const string Resources = "/Resources/";

    /// <summary>The path under which the running game finds an asset: built-in resources go by what stands below their folder.</summary>
    public static string InGame(string path) =>
        path.IndexOf(Resources, StringComparison.Ordinal) is >= 0 and var at ? path[(at + Resources.Length)..] : path;
}
