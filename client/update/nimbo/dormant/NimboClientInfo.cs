using System.Collections.Generic;

namespace Nimbo;

/// <summary>The resource versions that a client has from the version-index service.</summary>
public sealed class NimboClientInfo
{
    public List<string> latestResKeys = [];

    /// <summary>One for each key, in the same order.</summary>
    public List<int> latestResVersions = [];

    public List<NimboResInfo.ResourceInstance> latestApplyInstance = [];

    /// <summary>0 for an unknown key.</summary>
    public int GetVersion(string key)
    {
        var at = latestResKeys.IndexOf(key);
        return at >= 0 ? latestResVersions[at] : 0;
    }

    public NimboResInfo.ResourceInstance? GetResInstance(string key) =>
        latestApplyInstance.Find(instance => instance.ClientInstanceKey == key);
}
