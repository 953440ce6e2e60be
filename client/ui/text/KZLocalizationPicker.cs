using System;
using Engine;

namespace KZ;

/// <summary>A few texts that a template brings along, for what is shown before there are tables and scripts.</summary>
public sealed class KZLocalizationPicker : ScriptComponent
{
    /// <summary>Parallel arrays: the text of a key has the same index.</summary>
    public string[]? queryKeys, queryVales;

    /// <summary>The text of a key; an unknown key is returned as it is.</summary>
    public string GetLocalString(string input)
    {
        var index = Array.IndexOf(queryKeys ?? [], input);
        return index >= 0 && index < queryVales?.Length ? queryVales[index] : input;
    }
}
