using ProtoBuf;

namespace GNBehaviorTree;

/// <summary>One parameter of a <see cref="PBBTAction"/>: the name of its type, and its value as text.</summary>
[ProtoContract]
public sealed class PBBTActionParam : Extensible
{
    [ProtoMember(1)] public string? type { get; set; }

    [ProtoMember(2)] public string? value { get; set; }

    [ProtoMember(3)] public string? key { get; set; }
}
