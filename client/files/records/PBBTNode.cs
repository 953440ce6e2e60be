using System.Collections.Generic;
using ProtoBuf;

namespace GNBehaviorTree;

/// <summary>
/// One node of a stored behaviour tree. The outermost record holds the root in <see cref="child"/>, and unattached subtrees in
/// <see cref="children"/>.
/// </summary>
[ProtoContract]
public sealed class PBBTNode : Extensible
{
    [ProtoMember(1)] public int editorx { get; set; }

    [ProtoMember(2)] public int editory { get; set; }

    [ProtoMember(3)] public string? guid { get; set; }

    /// <summary>The number of the node's kind.</summary>
    [ProtoMember(4)] public int btType { get; set; }

    [ProtoMember(5)] public PBBTNode? child { get; set; }

    [ProtoMember(6)] public List<PBBTNode> children { get; } = [];

    /// <summary>What an action leaf or a condition calls.</summary>
    [ProtoMember(7)] public PBBTAction? action { get; set; }

    [ProtoMember(8)] public bool remember { get; set; }

    [ProtoMember(9)] public bool collapse { get; set; }

    [ProtoMember(10)] public string nodeDesc { get; set; } = "";

    /// <summary>The tree asset that a link node loads.</summary>
    [ProtoMember(11)] public string linkAssetPath { get; set; } = "";
}
