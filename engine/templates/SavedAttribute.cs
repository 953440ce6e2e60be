using System;

namespace Engine;

/// <summary>
/// A member that templates set and copies keep. Its name is the one given here or its own, which for a property starts with a
/// lower-case letter. Public fields need no mark.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class SavedAttribute(string? name = null) : Attribute
{
    public string? Name { get; } = name;
}

/// <summary>A public field that holds state of the run: templates can't set it, and it isn't copied.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class NotSavedAttribute : Attribute;
