using System;
using System.Collections.Concurrent;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Reflection;
using System.Runtime.CompilerServices;
using KZ;

namespace Scripting;

/// <summary>What a type offers under one name, for reading or for writing. Found once for the process, so that compiled accessors outlive a state.</summary>
sealed record Member(Member.Kinds Kind, Overload[] Overloads)
{
    public const string Constructor = ".ctor", Indexer = "[]";

    const BindingFlags Public = BindingFlags.Public | BindingFlags.Instance | BindingFlags.Static | BindingFlags.FlattenHierarchy;

    [Lasting("A cache of reflection results")]
    static readonly ConcurrentDictionary<(Type, string, bool), Member> s_found = new();

    // The numbers are those of Members.lua.
    public enum Kinds { Method, Constant, Accessor }

    public static Member? Find(Type type, string name, bool writes)
    {
        if (s_found.TryGetValue((type, name, writes), out var member)) return member;
        return Search(type, name, writes) is { Overloads.Length: > 0 } found ? s_found.GetOrAdd((type, name, writes), found) : null;
    }

    /// <summary>For tests and measures: compiles the members that are in use. Later states find theirs anew.</summary>
    public static void CompileAll()
    {
        foreach (var overload in s_found.Values.Where(member => member.Kind != Kinds.Constant).SelectMany(member => member.Overloads)) overload.Compile();
        s_found.Clear();
    }

    /// <summary>-1 when the overloads differ in it.</summary>
    public int ResultCount => Array.TrueForAll(Overloads, overload => overload.ResultCount == Overloads[0].ResultCount) ? Overloads[0].ResultCount : -1;

    /// <summary>Methods are found in the type's table and in its objects alike; data only where it belongs.</summary>
    public bool IsReached(bool fromType) => Kind == Kinds.Method || Overloads[0].IsStatic == fromType;

    static Member? Search(Type type, string name, bool writes)
    {
        if (type.IsArray && name != nameof(Array.Length)) return name == Indexer ? OfElements(type.GetElementType()!, writes) : null;
        if (type == typeof(Stream) && !StreamMembers.IsUnchanged(name)) return name == nameof(Stream.Read) && !writes ? StreamRead() : null;
        if (name == Constructor) return writes ? null : Offer(Kinds.Method, type, Constructors(type));
        // By the accessor's name: an override may declare only one of the two.
        var accessors = Named(type, (writes ? "set_" : "get_") + (name == Indexer ? type.GetCustomAttribute<DefaultMemberAttribute>()?.MemberName : name), MemberTypes.Method);
        // Each search takes longer than all the rest of a first use, so there is no second one where nothing can hide the property.
        var others = accessors is [var own, ..] && own.DeclaringType == type ? [] : Named(type, name, MemberTypes.Field | MemberTypes.Method);
        return others switch
        {
            [] => Offer(Kinds.Accessor, type, accessors),
            [var other, ..] when accessors is [var accessor, ..] && accessor.DeclaringType!.IsSubclassOf(other.DeclaringType!) => Offer(Kinds.Accessor, type, accessors),
            [FieldInfo field, ..] => writes && (field.IsInitOnly || field.IsLiteral) ? null : Offer(field.IsLiteral ? Kinds.Constant : Kinds.Accessor, type, [field], writes),
            _ => writes ? null : Offer(Kinds.Method, type, others.OfType<MethodInfo>()),
        };
    }

    static Member OfElements(Type element, bool writes) => new(Kinds.Accessor, [Overload.WithTargetFirst(Helper(writes ? nameof(SetElement) : nameof(GetElement), element))]);

    static Member StreamRead() => new(Kinds.Method, [Overload.WithTargetFirst(((Delegate)StreamMembers.Read).Method)]);

    static IEnumerable<MemberInfo> Constructors(Type type)
    {
        // A component is made by adding it: one without an object would fail wherever it is handed to.
        IEnumerable<MemberInfo> declared = type.IsAbstract || type.IsSubclassOf(typeof(Engine.Component)) ? [] : type.GetConstructors().OrderBy(constructor => constructor.MetadataToken);
        return type is { IsValueType: true, IsEnum: false } ? declared.Append(Helper(nameof(Blank), type)) : declared;
    }

    /// <summary>The most derived first, then in the order of their declaration.</summary>
    static MemberInfo[] Named(Type type, string name, MemberTypes kinds)
    {
        var members = Array.FindAll(type.GetMember(name, kinds, Public), member => member.Name == name && IsOffered(type, member));
        if (members.Length > 1)
            Array.Sort(members, static (a, b) => a.DeclaringType == b.DeclaringType ? a.MetadataToken - b.MetadataToken : a.DeclaringType!.IsSubclassOf(b.DeclaringType!) ? -1 : 1);
        return members;
    }

    static bool IsOffered(Type type, MemberInfo member) => member switch
    {
        { Name: nameof(GetType) } => false,
        _ when type.IsSubclassOf(typeof(Delegate)) => member.Name == nameof(Action.Invoke),
        _ when type.IsValueType && member.DeclaringType != type => !type.IsEnum && ValueTables.CrossingOf(type) == null,
        MethodInfo { IsSpecialName: true, Name: ['s', ..] } setter => !setter.ReturnParameter.GetRequiredCustomModifiers().Contains(typeof(IsExternalInit)),
        _ => true,
    };

    static Member Offer(Kinds kind, Type type, IEnumerable<MemberInfo> members, bool writesField = false)
    {
        List<Overload> overloads = [];
        foreach (var member in members) Overload.AddForms(overloads, type, member, writesField);
        return new(kind, [.. overloads]);
    }

    static MethodInfo Helper(string name, Type argument) => typeof(Member).GetMethod(name, BindingFlags.NonPublic | BindingFlags.Static)!.MakeGenericMethod(argument);

    static T GetElement<T>(T[] array, int index) => array[index];

    static void SetElement<T>(T[] array, int index, T value) => array[index] = value;

    static T Blank<T>() where T : struct => default;
}
