using System.Collections.Generic;

namespace KZ;

/// <summary>The context that an effect is played in: its source, its target, and named values such as "hp".</summary>
public sealed class KZGameEffectParameter(KZGameEffectHolderDefine? src, KZGameEffectHolderType hoType, int srcInstId)
{
    readonly Dictionary<object, object?> _parameters = [];

    public int SourceInstID { get; set; } = srcInstId;
    public KZGameEffectHolderDefine? source { get; set; } = src;
    public KZGameEffectHolderDefine? target { get; set; }
    public KZGameEffectHolderType holderType { get; set; } = hoType;

    public Dictionary<object, object?> AllParameters => _parameters;

    /// <summary>Replaces an earlier value of that key.</summary>
    public void AddParam(string key, object? obj) => _parameters[key] = obj;

    /// <summary>Throws for a key that is already present.</summary>
    public void AddParams(IReadOnlyDictionary<object, object?> parameters)
    {
        foreach (var (key, value) in parameters) _parameters.Add(key, value);
    }

    public object? GetParam(string key) => _parameters.GetValueOrDefault(key);
}
