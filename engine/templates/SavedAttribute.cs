using System;

namespace Engine;

/// <summary>
/// A member that templates set and copies take over. Its name is the one given here or its own, which for a property begins with a
/// small letter. Public fields need no mark.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class SavedAttribute(string? name = null) : Attribute
{
    public string? Name { get; } = name;
}

/// <summary>A public field that holds state of the run: neither templates nor copies know it.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class NotSavedAttribute : Attribute;
