using System;
using System.Collections.Generic;

namespace GNBehaviorTree;

// Names and keys of the XML and table forms.
public sealed partial class BTAsset
{
    static readonly Type[] s_tagged =
    [
        typeof(Root), typeof(Action), typeof(Sequence), typeof(Selector), typeof(RandomSelector), typeof(Parallel), typeof(Repeater),
        typeof(UntilSucceed), typeof(Succeeder), typeof(Inverter), typeof(CondSelector),
    ];

    /// <summary>"node" for any class without a tag of its own.</summary>
    public static string TagForNodeType(Type nodeClass) =>
        Array.IndexOf(s_tagged, nodeClass) >= 0 ? nodeClass.Name.ToLowerInvariant() : "node";

    public static void BTAssetWrite(BTAssetKey key, object? value, Dictionary<string, object?> table) => table.Add($"{(int)key}", value);

    /// <summary>Null for an absent key.</summary>
    public static object? BTAssetRead(BTAssetKey key, Dictionary<string, object?> table) => table.GetValueOrDefault($"{(int)key}");
}
