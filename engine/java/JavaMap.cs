using System.Collections.Generic;

namespace Engine;

/// <summary>The Java side's hash map of texts. Stand-ins read it like any dictionary, in the order in which it was filled.</summary>
public sealed class JavaMap : OrderedDictionary<string, string?>
{
    public string? put(string key, string? value)
    {
        var before = get(key);
        this[key] = value;
        return before;
    }

    public string? get(string key) => TryGetValue(key, out var value) ? value : null;

    public int size() => Count;
}
