using System;
using System.Reflection;

namespace Engine;

/// <summary>One member of a class that templates set and copies keep.</summary>
public sealed class SavedMember
{
    internal SavedMember(MemberInfo info, Type type, SavedKind kind, string name)
    {
        if (info is PropertyInfo { CanWrite: false } or PropertyInfo { CanRead: false })
            throw new InvalidOperationException($"{info.DeclaringType}.{info.Name} is marked as saved but can't be both read and set");
        Info = info;
        Type = type;
        Kind = kind;
        Name = name;
        Wire = Wires.Of(type);
        if (SavedType.ElementOf(type) is { } element) Element = Wires.Of(element);
    }

    /// <summary>How it is stored, and what its elements are when it is a list.</summary>
    internal Wire Wire { get; }
    internal Wire Element { get; }

    public MemberInfo Info { get; }
    public Type Type { get; }
    public SavedKind Kind { get; }
    public string Name { get; }

    public object? Get(object owner) => Info is FieldInfo field ? field.GetValue(owner) : ((PropertyInfo)Info).GetValue(owner);

    public void Set(object owner, object? value)
    {
        if (Info is FieldInfo field) field.SetValue(owner, value);
        else ((PropertyInfo)Info).SetValue(owner, value);
    }
}
