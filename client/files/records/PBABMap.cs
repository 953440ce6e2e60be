using System.Collections.Generic;
using ProtoBuf;

namespace GNBehaviorTree;

/// <summary>The asset map: which bundle holds which asset. Unknown fields from newer writers are preserved.</summary>
[ProtoContract]
public sealed class PBABMap : Extensible
{
    [ProtoMember(1)] public List<PBABNode> abnodes { get; } = [];
}
