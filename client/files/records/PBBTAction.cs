using System.Collections.Generic;
using ProtoBuf;

namespace GNBehaviorTree;

/// <summary>The call that a node of a stored behaviour tree makes.</summary>
[ProtoContract]
public sealed class PBBTAction : Extensible
{
    [ProtoMember(1)] public string? script { get; set; }

    [ProtoMember(2)] public string? scriptPath { get; set; }

    [ProtoMember(3)] public string? method { get; set; }

    /// <summary>The parameters as the editor shows them.</summary>
    [ProtoMember(4)] public string? showParam { get; set; }

    [ProtoMember(5)] public string? description { get; set; }

    [ProtoMember(6)] public List<PBBTActionParam> parameters { get; } = [];

    [ProtoMember(7)] public int actionSig { get; set; }
}
