using System;
using System.Collections.Concurrent;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Reflection;
using System.Runtime.CompilerServices;
using KZ;

namespace Scripting;

/// <summary>
/// A type's overloads under one name, for reading or for writing. Cached for the whole process, so that compiled accessors outlive a
/// state.
/// </summary>
sealed record Member(Member.Kinds Kind, Overload[] Overloads)
{
    public const string Constructor = ".ctor", Indexer = "[]";

    const BindingFlags Public = BindingFlags.Public | BindingFlags.Instance | BindingFlags.Static | BindingFlags.FlattenHierarchy;

    [Lasting("A cache of reflection results")]
    static readonly ConcurrentDictionary<(Type, string, bool), Member> s_found = new();

    // The values must match the constants in Members.lua.
    public enum Kinds { Method, Constant, Accessor }

    public static Member? Find(Type type, string name, bool writes)
    {
        if (s_found.TryGetValue((type, name, writes), out var member)) return member;
        return Search(type, name, writes) is { Overloads.Length: > 0 } found ? s_found.GetOrAdd((type, name, writes), found) : null;
    }

    /// <summary>For tests and benchmarks: compiles the members that are in use, and clears the cache for later states.</summary>
    public static void CompileAll()
    {
        foreach (var overload in s_found.Values.Where(member => member.Kind != Kinds.Constant).SelectMany(member => member.Overloads))
            overload.Compile();
        s_found.Clear();
    }

    /// <summary>The number of results; -1 when the overloads differ in it.</summary>
    public int ResultCount =>
        Array.TrueForAll(Overloads, overload => overload.ResultCount == Overloads[0].ResultCount) ? Overloads[0].ResultCount : -1;

    /// <summary>
    /// Methods are reached through the type's table and through its objects alike. Static fields and properties are reached only through
    /// the table, the others only through objects.
    /// </summary>
    public bool IsReached(bool fromType) => Kind == Kinds.Method || Overloads[0].IsStatic == fromType;

    static Member? Search(Type type, string name, bool writes)
    {
        if (type.IsArray && name != nameof(Array.Length)) return name == Indexer ? OfElements(type.GetElementType()!, writes) : null;
        if (type == typeof(Stream) && !StreamMembers.IsUnchanged(name))
            return name == nameof(Stream.Read) && !writes ? StreamRead() : null;
        if (name == Constructor) return writes ? null : Offer(Kinds.Method, type, Constructors(type));
        // Properties are looked up by their accessor's name, because an override may declare only one of the two accessors.
        var property = name == Indexer ? type.GetCustomAttribute<DefaultMemberAttribute>()?.MemberName : name;
        var accessors = Named(type, (writes ? "set_" : "get_") + property, MemberTypes.Method);
        // Reflection searches dominate the cost of a first use, so the second is skipped when nothing can hide the property.
        if (accessors is [var own, ..] && own.DeclaringType == type) return Offer(Kinds.Accessor, type, accessors);

        var others = Named(type, name, MemberTypes.Field | MemberTypes.Method);
        if (others is [] || (accessors is [var accessor, ..] && accessor.DeclaringType!.IsSubclassOf(others[0].DeclaringType!)))
            return Offer(Kinds.Accessor, type, accessors);
        if (others[0] is not FieldInfo field) return writes ? null : Offer(Kinds.Method, type, others.OfType<MethodInfo>());
        if (writes && (field.IsInitOnly || field.IsLiteral)) return null;
        return Offer(field.IsLiteral ? Kinds.Constant : Kinds.Accessor, type, [field], writes);
    }

    static Member OfElements(Type element, bool writes) =>
        new(Kinds.Accessor, [Overload.WithTargetFirst(Helper(writes ? nameof(SetElement) : nameof(GetElement), element))]);

    static Member StreamRead() => new(Kinds.Method, [Overload.WithTargetFirst(((Delegate)StreamMembers.Read).Method)]);

    static IEnumerable<MemberInfo> Constructors(Type type)
    {
        // Components have no constructor for scripts: one that wasn't added to an object would fail wherever it is used.
        IEnumerable<MemberInfo> declared = type.IsAbstract || type.IsSubclassOf(typeof(Engine.Component))
            ? []
            : type.GetConstructors().OrderBy(constructor => constructor.MetadataToken);
        return type is { IsValueType: true, IsEnum: false } ? declared.Append(Helper(nameof(Blank), type)) : declared;
    }

    /// <summary>The members of that name: those of the most derived class first, then in the order of their declaration.</summary>
    static MemberInfo[] Named(Type type, string name, MemberTypes kinds)
    {
        var members = Array.FindAll(type.GetMember(name, kinds, Public), member => member.Name == name && IsOffered(type, member));
        if (members.Length > 1) Array.Sort(members, Compare);
        return members;

        static int Compare(MemberInfo a, MemberInfo b)
        {
            if (a.DeclaringType == b.DeclaringType) return a.MetadataToken - b.MetadataToken;
            return a.DeclaringType!.IsSubclassOf(b.DeclaringType!) ? -1 : 1;
        }
    }

    static bool IsOffered(Type type, MemberInfo member) => member switch
    {
        { Name: nameof(GetType) } => false,
        _ when type.IsSubclassOf(typeof(Delegate)) => member.Name == nameof(Action.Invoke),
        _ when type.IsValueType && member.DeclaringType != type => !type.IsEnum && ValueTables.CrossingOf(type) == null,
        MethodInfo { IsSpecialName: true, Name: ['s', ..] } setter =>
            !setter.ReturnParameter.GetRequiredCustomModifiers().Contains(typeof(IsExternalInit)),
        _ => true,
    };

    static Member Offer(Kinds kind, Type type, IEnumerable<MemberInfo> members, bool writesField = false)
    {
        List<Overload> overloads = [];
        foreach (var member in members) Overload.AddForms(overloads, type, member, writesField);
        return new(kind, [.. overloads]);
    }

    static MethodInfo Helper(string name, Type argument) =>
        typeof(Member).GetMethod(name, BindingFlags.NonPublic | BindingFlags.Static)!.MakeGenericMethod(argument);

    static T GetElement<T>(T[] array, int index) => array[index];

    static void SetElement<T>(T[] array, int index, T value) => array[index] = value;

    static T Blank<T>() where T : struct => default;
}
