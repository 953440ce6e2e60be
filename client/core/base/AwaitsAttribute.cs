using System;

namespace KZ;

/// <summary>
/// Marks code that lacks a call into a class which doesn't exist yet. A test fails as soon as it does:
/// whoever brings the class adds the call and takes the mark away.
/// </summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Method | AttributeTargets.Constructor | AttributeTargets.Property,
    AllowMultiple = true, Inherited = false)]
sealed class AwaitsAttribute(string typeName, string work) : Attribute
{
    public string TypeName { get; } = typeName;
    public string Work { get; } = work;
}
