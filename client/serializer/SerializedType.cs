using System;
using System.Collections.Concurrent;
using System.Collections.Generic;
using System.Linq;
using System.Reflection;
using Engine;
using KZ;

namespace Veltra;

/// <summary>What the serializer needs to know about a type, gathered once by reflection.</summary>
sealed class SerializedType
{
    [Lasting("A cache of reflection results")]
    static readonly ConcurrentDictionary<Type, SerializedType> s_types = [];

    SerializedType(Type type)
    {
        Type = type;
        Kind = KindOf(type);
        Code = Type.GetTypeCode(type);
        IsShared = type.IsAssignableTo(typeof(ISerializeRef));
        Members = [.. MembersOf(type)];
        Arguments = type.IsArray ? [type.GetElementType()!] : type.GetGenericArguments();
    }

    public Type Type { get; }
    public SerializedKind Kind { get; }

    /// <summary>That of the underlying number for an enumeration.</summary>
    public TypeCode Code { get; }

    /// <summary>Whether its objects are stored once, under a number.</summary>
    public bool IsShared { get; }

    /// <summary>Those of the base classes first; of each class first the fields, then the properties.</summary>
    public SerializedMember[] Members { get; }

    /// <summary>The type of an array's elements, or the type arguments of a generic type.</summary>
    public Type[] Arguments { get; }

    /// <summary>False for a structure without members, for instance.</summary>
    public bool TakesBytes => Kind switch
    {
        SerializedKind.PointerSized => false,
        SerializedKind.Structure => Members.Any(member => member.Type.TakesBytes),
        _ => true,
    };

    public static SerializedType Of(Type type) => s_types.GetOrAdd(type, static t => new(t));

    static SerializedKind KindOf(Type type)
    {
        if (type == typeof(nint) || type == typeof(nuint)) return SerializedKind.PointerSized;
        if (type.IsPrimitive || type.IsEnum || type == typeof(decimal)) return SerializedKind.Primitive;
        if (type == typeof(Guid)) return SerializedKind.Guid;
        if (type.IsValueType) return SerializedKind.Structure;
        if (type == typeof(string)) return SerializedKind.Text;
        if (type == typeof(char[])) return SerializedKind.Characters;
        if (type == typeof(byte[])) return SerializedKind.Bytes;
        if (type.IsArray) return SerializedKind.Array;
        if (type == typeof(Type)) return SerializedKind.Type;
        if (type.IsAssignableTo(typeof(EngineObject))) return SerializedKind.EngineObject;
        if (type.IsPointer || type.IsFunctionPointer) return SerializedKind.Unknown;
        if (!type.IsGenericType) return SerializedKind.Class;
        var definition = type.GetGenericTypeDefinition();
        return definition == typeof(List<>) ? SerializedKind.List
            : definition == typeof(Dictionary<,>) ? SerializedKind.Dictionary
            : SerializedKind.Class;
    }

    static IEnumerable<SerializedMember> MembersOf(Type type)
    {
        const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        var inherited = type.BaseType is { } parent && parent != typeof(object) ? Of(parent).Members : [];
        // The runtime promises no order, but their tokens follow the source.
        var fields = type.GetFields(own).Where(IsSaved).OrderBy(field => field.MetadataToken);
        var properties = type.GetProperties(own).Where(IsSaved).OrderBy(property => property.MetadataToken);
        return [.. inherited, .. fields.Concat<MemberInfo>(properties).Select(info => new SerializedMember(info))];
    }

    static bool IsSaved(FieldInfo field) =>
        (field.IsPublic || IsMarked(field))
        && !field.IsDefined(typeof(NonSerializedAttribute)) && !field.IsDefined(typeof(NotSavedAttribute));

    static bool IsSaved(PropertyInfo property) => property.CanRead && property.CanWrite && IsMarked(property);

    static bool IsMarked(MemberInfo member) =>
        TypeHelper.GetAttribute<SerializeMemberAttribute>(member, true) is not null || member.IsDefined(typeof(SavedAttribute), false);
}
