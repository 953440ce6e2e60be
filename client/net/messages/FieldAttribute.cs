using System;

namespace Message;

/// <summary>Marks a property as a field of its record.</summary>
[AttributeUsage(AttributeTargets.Property)]
public abstract class FieldAttribute(short id) : Attribute
{
    public short Id { get; } = id;

    /// <summary>Keeps the value out of the text form, and so out of logs.</summary>
    public bool Secret { get; init; }
}

/// <summary>An optional field: it is written only after it has been set.</summary>
public sealed class OptAttribute(short id) : FieldAttribute(id);

/// <summary>A required field: reading a record that lacks it throws.</summary>
public sealed class ReqAttribute(short id) : FieldAttribute(id);
