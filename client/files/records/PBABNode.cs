using ProtoBuf;

namespace GNBehaviorTree;

/// <summary>One asset of the map in one bundle; an asset of several bundles has several entries.</summary>
[ProtoContract]
public sealed class PBABNode : Extensible
{
    /// <summary>The asset's path without extension.</summary>
    [ProtoMember(1)] public string? path { get; set; }

    /// <summary>The extension with its dot.</summary>
    [ProtoMember(2)] public string? ext { get; set; }

    [ProtoMember(3)] public string? abName { get; set; }
}
