using System;
using GNBehaviorTree;

namespace KZ;

// For scripts that read behaviour trees themselves.
public static partial class Utils
{
    /// <summary>The records of the tree asset at a path. Throws when there is none.</summary>
    public static PBBTNode? GetParsedAllPBBTNode(string aiPath) => GetParsedAllPBBTNodeByObject(ResourcesLoad.LoadObject(aiPath));

    /// <inheritdoc cref="GetParsedAllPBBTNode"/>
    public static PBBTNode? GetParsedAllPBBTNodeByObject(object? o) =>
        o is BTAsset asset ? asset.GetDeserializeAllPBBTNode() : throw new ArgumentException($"{o ?? "Nothing"} is no behaviour tree", nameof(o));

    public static Type GetBTAssetType() => typeof(BTAsset);
}
