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

/// <summary>A field that is written once it was set.</summary>
public sealed class OptAttribute(short id) : FieldAttribute(id);

/// <summary>A field without which a record is none.</summary>
public sealed class ReqAttribute(short id) : FieldAttribute(id);
