using System;

namespace Veltra;

/// <summary>A non-public field or a property that the binary serializer stores. Public fields need no mark.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class SerializeMemberAttribute : Attribute;
