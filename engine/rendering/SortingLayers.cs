using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>The named layers by which transparent things are sorted, in the order in which the content's settings list them.</summary>
public static class SortingLayers
{
    const string Default = "Default";

    static string[] s_names = [Default];
    static int s_default;

    static SortingLayers() => Game.Ended += static () => Set([]);

    /// <summary>The layer's index relative to "Default"; 0 for an unknown name.</summary>
    public static int Find(string name)
    {
        var index = Array.IndexOf(s_names, name);
        return index >= 0 ? index - s_default : 0;
    }

    public static string NameOf(int layer) => (uint)(layer + s_default) < (uint)s_names.Length ? s_names[layer + s_default] : Default;

    internal static void Set(IReadOnlyList<string> names)
    {
        s_names = [.. names];
        s_default = Array.IndexOf(s_names, Default);
        if (s_default >= 0) return;
        s_names = [Default, .. s_names];
        s_default = 0;
    }
}
