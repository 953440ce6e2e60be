using System;

namespace Veltra;

/// <summary>Gives a type the identifier under which the binary serializer stores its name. Never change one: saved data holds it.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct | AttributeTargets.Enum | AttributeTargets.Interface, Inherited = false)]
public sealed class SerializeTypeAttribute(string guid) : Attribute
{
    public readonly Guid Guid = new(guid);
}
