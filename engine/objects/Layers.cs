using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>The 32 layers by name, as the settings of the content name them.</summary>
public static class Layers
{
    public const int Count = 32;

    static readonly string[] s_names = new string[Count];

    static Layers() => Reset();

    /// <summary>In the order of their numbers, empty where there is none.</summary>
    public static IReadOnlyList<string> Names => s_names;

    /// <summary>The layer's number, -1 for an unknown name.</summary>
    public static int Find(string name) => name.Length == 0 ? -1 : Array.IndexOf(s_names, name);

    public static string NameOf(int layer) => s_names[layer];

    internal static void Set(IReadOnlyList<string> names)
    {
        Reset();
        for (var i = 0; i < Math.Min(names.Count, Count); i++) s_names[i] = names[i];
    }

    internal static void Reset()
    {
        Array.Fill(s_names, "");
        s_names[0] = "Default";
    }
}
