using System;
using System.Collections;
using System.Collections.Concurrent;
using System.Collections.Generic;
using System.Linq;
using System.Reflection;

namespace Engine;

/// <summary>
/// What content may name of a class: the class itself and its saved members. A name that comes out of a bundle
/// is looked up here and nowhere else.
/// </summary>
public sealed class SavedType
{
    static readonly ConcurrentDictionary<Type, SavedType> s_types = new();
    static ILookup<string, Type>? s_names;
    static int s_modules;

    readonly Dictionary<string, SavedMember> _byName = [];

    SavedType(Type type)
    {
        Type = type;
        Members = [.. MembersOf(type)];
        foreach (var member in Members) _byName.TryAdd(member.Name, member);
    }

    public Type Type { get; }

    /// <summary>In the order of the class, those of the base first.</summary>
    public IReadOnlyList<SavedMember> Members { get; }

    public SavedMember? Member(string name) => _byName.GetValueOrDefault(name);

    public static SavedType Of(Type type) => s_types.GetOrAdd(type, static t => new SavedType(t));

    /// <summary>Classes of that name or full name which are or derive from the wanted one; more than one means that the full name is needed.</summary>
    public static Type[] Find(string name, Type wanted)
    {
        if (s_names is null || s_modules != Modules.All.Length)
        {
            var types = Modules.All.SelectMany(a => a.GetTypes()).Where(t => !t.IsAbstract && !t.IsInterface && !t.ContainsGenericParameters);
            s_names = types.SelectMany(t => new[] { t.Name, NameOf(t) }.Distinct(), (t, n) => (t, n)).ToLookup(p => p.n, p => p.t);
            s_modules = Modules.All.Length;
        }
        return [.. s_names[name].Where(wanted.IsAssignableFrom)];
    }

    /// <summary>The name by which packed content knows a class.</summary>
    public static string NameOf(Type type) => type.FullName!.Replace('+', '.');

    /// <summary>Gets classes ready for reading and copying, on another thread: called with what an opened bundle names, long before it is needed.</summary>
    public static void Prepare(IEnumerable<string> classNames) { }

    /// <summary>The kind of value, none for what can't be saved (maps, delegates and the like).</summary>
    public static SavedKind? KindOf(Type type)
    {
        if (type.IsEnum) return SavedKind.Enum;
        if (s_kinds.TryGetValue(type, out var kind)) return kind;
        if (type.IsAssignableTo(typeof(EngineObject))) return SavedKind.Reference;
        if (ElementOf(type) is { } element) return KindOf(element) is { } inner && inner != SavedKind.List ? SavedKind.List : null;
        return IsRecord(type) ? SavedKind.Record : null;
    }

    /// <summary>What an array or list is made of.</summary>
    public static Type? ElementOf(Type type) =>
        type.IsSZArray ? type.GetElementType()
        : type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>) ? type.GetGenericArguments()[0]
        : null;

    static readonly Dictionary<Type, SavedKind> s_kinds = new()
    {
        [typeof(bool)] = SavedKind.Bool,
        [typeof(byte)] = SavedKind.Int, [typeof(short)] = SavedKind.Int, [typeof(ushort)] = SavedKind.Int, [typeof(int)] = SavedKind.Int,
        [typeof(uint)] = SavedKind.Long, [typeof(long)] = SavedKind.Long,
        [typeof(float)] = SavedKind.Float, [typeof(double)] = SavedKind.Double, [typeof(string)] = SavedKind.Text,
        [typeof(Vector2)] = SavedKind.Vector2, [typeof(Vector3)] = SavedKind.Vector3, [typeof(Vector4)] = SavedKind.Vector4,
        [typeof(Quaternion)] = SavedKind.Quaternion, [typeof(Color)] = SavedKind.Color, [typeof(Color32)] = SavedKind.Color32,
        [typeof(Rect)] = SavedKind.Rect, [typeof(Bounds)] = SavedKind.Bounds, [typeof(LayerMask)] = SavedKind.LayerMask,
    };

    /// <summary>A plain class or struct of one of the game's modules.</summary>
    static bool IsRecord(Type type) =>
        Modules.All.Contains(type.Assembly) && !type.IsInterface && !type.IsAssignableTo(typeof(Delegate)) && !type.IsAssignableTo(typeof(IEnumerable))
        && !type.IsPrimitive && (type.IsValueType || type.IsAbstract || type.GetConstructor(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, Type.EmptyTypes) is not null);

    static IEnumerable<SavedMember> MembersOf(Type type)
    {
        const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        if (type.BaseType is { } parent && parent != typeof(object) && parent != typeof(ValueType))
            foreach (var member in Of(parent).Members) yield return member;
        foreach (var info in type.GetFields(own).Cast<MemberInfo>().Concat(type.GetProperties(own)).OrderBy(m => m.MetadataToken))
        {
            var mark = info.GetCustomAttribute<SavedAttribute>();
            var known = mark is not null || info is FieldInfo { IsPublic: true, IsInitOnly: false } && !info.IsDefined(typeof(NotSavedAttribute));
            var valueType = info is FieldInfo field ? field.FieldType : ((PropertyInfo)info).PropertyType;
            if (known && KindOf(valueType) is { } kind) yield return new(info, valueType, kind, mark?.Name ?? info.Name);
        }
    }
}
