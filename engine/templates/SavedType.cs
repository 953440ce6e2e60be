using System;
using System.Collections;
using System.Collections.Concurrent;
using System.Collections.Generic;
using System.Linq;
using System.Reflection;
using System.Text.Json;
using System.Threading;
using System.Threading.Tasks;

namespace Engine;

/// <summary>
/// What content may name of a class: the class itself and its saved members. A name that comes out of a bundle
/// is looked up here and nowhere else.
/// </summary>
public sealed class SavedType
{
    static readonly ConcurrentDictionary<Type, SavedType> s_types = new();

    readonly Dictionary<string, int> _numbers = [];
    readonly Lazy<SavedCode> _code;

    SavedType(Type type)
    {
        Type = type;
        if (type.IsValueType && type.IsAssignableTo(typeof(ISavedHooks)))
            throw new InvalidOperationException($"{type} is a struct: its hooks would work on a copy");
        Members = [.. MembersOf(type)];
        for (var i = 0; i < Members.Count; i++) _numbers.TryAdd(Members[i].Name, i);
        _code = new(() => new(this), LazyThreadSafetyMode.ExecutionAndPublication);
    }

    public Type Type { get; }

    /// <summary>In the order of the class, those of the base first.</summary>
    public IReadOnlyList<SavedMember> Members { get; }

    /// <summary>Compiled on first use, which takes most of a millisecond.</summary>
    internal SavedCode Code => _code.Value;

    public SavedMember? Member(string name) => _numbers.TryGetValue(name, out var number) ? Members[number] : null;

    /// <summary>The index of a member; -1 when there is none of that name.</summary>
    internal int NumberOf(string name) => _numbers.GetValueOrDefault(name, -1);

    public static SavedType Of(Type type) => s_types.GetOrAdd(type, static t => new SavedType(t));

    /// <summary>
    /// Classes of that name or full name which are or derive from the wanted one; more than one means that the full name is needed.
    /// </summary>
    public static Type[] Find(string name, Type wanted) => [.. ClassNames.Find(name).Where(wanted.IsAssignableFrom)];

    /// <summary>The name that identifies a class in packed content.</summary>
    public static string NameOf(Type type) => type.FullName!.Replace('+', '.');

    /// <summary>The class that packed content names, if it is of the wanted kind and can be made.</summary>
    internal static SavedType? Named(string fullName, Type wanted) =>
        ClassNames.Named(fullName) is { } type && wanted.IsAssignableFrom(type) && CanBeMade(type) ? Of(type) : null;

    /// <summary>
    /// Compiles the code of these classes on a pool thread. Called when a bundle is opened, long before the code is needed.
    /// </summary>
    public static void Prepare(IEnumerable<string> classNames)
    {
        string[] names = [.. classNames];
        if (names.Length > 0) Task.Run(() => Array.ForEach(names, Prepare));
    }

    static void Prepare(string className)
    {
        try { Named(className, typeof(object))?.Code.Prepare(); }
        catch (Exception e) { Log.Exception(e, className); }
    }

    /// <summary>The kind of value; null for what can't be saved (maps, delegates and the like).</summary>
    public static SavedKind? KindOf(Type type)
    {
        if (type.IsEnum) return SavedKind.Enum;
        if (s_kinds.TryGetValue(type, out var kind)) return kind;
        if (type.IsAssignableTo(typeof(EngineObject))) return SavedKind.Reference;
        if (ElementOf(type) is { } element) return KindOf(element) is { } inner && inner != SavedKind.List ? SavedKind.List : null;
        return IsRecord(type) ? SavedKind.Record : null;
    }

    /// <summary>The element type of an array or list; null for other types.</summary>
    public static Type? ElementOf(Type type) =>
        type.IsSZArray ? type.GetElementType()
        : type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>) ? type.GetGenericArguments()[0]
        : null;

    static readonly Dictionary<Type, SavedKind> s_kinds = new()
    {
        [typeof(bool)] = SavedKind.Bool,
        [typeof(byte)] = SavedKind.Int, [typeof(short)] = SavedKind.Int, [typeof(ushort)] = SavedKind.Int, [typeof(int)] = SavedKind.Int,
        [typeof(uint)] = SavedKind.Long, [typeof(long)] = SavedKind.Long,
        [typeof(float)] = SavedKind.Float, [typeof(double)] = SavedKind.Double,
        [typeof(string)] = SavedKind.Text, [typeof(Curve)] = SavedKind.Curve,
        [typeof(Vector2)] = SavedKind.Vector2, [typeof(Vector3)] = SavedKind.Vector3, [typeof(Vector4)] = SavedKind.Vector4,
        [typeof(Quaternion)] = SavedKind.Quaternion, [typeof(Color)] = SavedKind.Color, [typeof(Color32)] = SavedKind.Color32,
        [typeof(Rect)] = SavedKind.Rect, [typeof(Bounds)] = SavedKind.Bounds, [typeof(LayerMask)] = SavedKind.LayerMask,
    };

    /// <summary>
    /// A plain class or struct of one of the game's modules. A collection is accepted only when its hooks turn it into saved members.
    /// </summary>
    static bool IsRecord(Type type) =>
        Modules.All.Contains(type.Assembly) && !type.IsInterface && !type.IsPrimitive && !type.IsAssignableTo(typeof(Delegate))
        && (!type.IsAssignableTo(typeof(IEnumerable)) || type.IsAssignableTo(typeof(ISavedHooks)))
        && (type.IsAbstract && !type.IsSealed || CanBeMade(type));

    static bool CanBeMade(Type type)
    {
        const BindingFlags any = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
        return !type.IsAbstract && (type.IsValueType || type.GetConstructor(any, Type.EmptyTypes) is not null);
    }

    static IEnumerable<SavedMember> MembersOf(Type type)
    {
        const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        if (type.BaseType is { } parent && parent != typeof(object) && parent != typeof(ValueType))
            foreach (var member in Of(parent).Members) yield return member;
        foreach (var info in type.GetFields(own).Cast<MemberInfo>().Concat(type.GetProperties(own)).OrderBy(m => m.MetadataToken))
        {
            var mark = info.GetCustomAttribute<SavedAttribute>();
            var isOpenField = info is FieldInfo { IsPublic: true, IsInitOnly: false } && !info.IsDefined(typeof(NotSavedAttribute));
            var known = mark is not null || isOpenField;
            var valueType = info is FieldInfo field ? field.FieldType : ((PropertyInfo)info).PropertyType;
            if (known && KindOf(valueType) is { } kind) yield return new(info, valueType, kind, mark?.Name ?? NameOf(info));
        }
    }

    /// <summary>Fields keep their names; those of properties start with a lower-case letter, so that all look alike in templates.</summary>
    internal static string NameOf(MemberInfo info) => info is FieldInfo ? info.Name : JsonNamingPolicy.CamelCase.ConvertName(info.Name);
}
