using System;
using Engine;

namespace KZ;

/// <summary>A few texts that a template brings along, for what is shown before there are tables and scripts.</summary>
public sealed class KZLocalizationPicker : ScriptComponent
{
    /// <summary>Side by side: each key's text stands at the same place.</summary>
    public string[]? queryKeys, queryVales;

    /// <summary>What is no key is its own text.</summary>
    public string GetLocalString(string input) =>
        Array.IndexOf(queryKeys ?? [], input) is >= 0 and var at && at < queryVales?.Length ? queryVales[at] : input;
}
