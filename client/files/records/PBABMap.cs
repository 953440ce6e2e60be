using System.Collections.Generic;
using ProtoBuf;

namespace GNBehaviorTree;

/// <summary>The asset map: which bundle holds which asset. Fields of newer writers stay attached.</summary>
[ProtoContract]
public sealed class PBABMap : Extensible
{
    [ProtoMember(1)] public List<PBABNode> abnodes { get; } = [];
}
