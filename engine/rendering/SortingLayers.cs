using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>Named planes in which transparent things are drawn, one after another, as the settings of the content list them.</summary>
public static class SortingLayers
{
    const string Default = "Default";

    static string[] s_names = [Default];
    static int s_default;

    static SortingLayers() => Game.Ended += static () => Set([]);

    /// <summary>Its place in the order, counted from "Default"; for an unknown name that of "Default".</summary>
    public static int Find(string name) => Array.IndexOf(s_names, name) is >= 0 and var place ? place - s_default : 0;

    public static string NameOf(int layer) => (uint)(layer + s_default) < (uint)s_names.Length ? s_names[layer + s_default] : Default;

    internal static void Set(IReadOnlyList<string> names)
    {
        s_names = [.. names];
        s_default = Array.IndexOf(s_names, Default);
        if (s_default < 0) (s_names, s_default) = ([Default, .. s_names], 0);
    }
}
