using System.Collections.Generic;

namespace KZ;

/// <summary>Several nodes of a model under one name.</summary>
public sealed class KZPrefabNodeGroup(string key)
{
    public string key = key;

    /// <summary>The names of the nodes.</summary>
    public List<string> values = [];

    public KZPrefabNodeGroup() : this("") { }
}
