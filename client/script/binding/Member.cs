using System;
using System.Collections.Concurrent;
using System.Collections.Generic;
using System.Linq;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Scripting;

/// <summary>What a type offers under one name. Found once for the process, so that compiled accessors outlive a state.</summary>
sealed record Member(Overload[]? Method = null, Overload[]? Getter = null, Overload[]? Setter = null, bool IsConstant = false)
{
    public const string Constructor = ".ctor", Indexer = "[]";

    const BindingFlags Public = BindingFlags.Public | BindingFlags.Instance | BindingFlags.Static | BindingFlags.FlattenHierarchy;

    static readonly ConcurrentDictionary<(Type, string), Member> s_found = new();

    public static Member? Find(Type type, string name)
    {
        if (s_found.TryGetValue((type, name), out var member)) return member;
        member = Search(type, name);
        return (member.Method ?? member.Getter ?? member.Setter) == null ? null : s_found.GetOrAdd((type, name), member);
    }

    /// <summary>For tests and measures: compiles the members that are in use. Later states find theirs anew.</summary>
    public static void CompileAll()
    {
        foreach (var member in s_found.Values)
            foreach (var overload in (Overload[])[.. member.Method ?? [], .. member.Getter ?? [], .. member.Setter ?? []])
                if (!member.IsConstant) overload.Compile();
        s_found.Clear();
    }

    /// <summary>Methods are found in the type's table and in its objects alike; data only where it belongs.</summary>
    public bool IsReached(bool fromType) => (Getter ?? Setter) is not [var accessor, ..] || accessor.IsStatic == fromType;

    static Member Search(Type type, string name)
    {
        if (type.IsArray) return OfArray(type, name);
        if (name == Constructor) return new(Offer(type, Constructors(type)));
        if (name == Indexer) return type.GetCustomAttribute<DefaultMemberAttribute>() is { } indexer ? OfProperty(type, indexer.MemberName) : new();
        var members = Named(type, name);
        return members.FirstOrDefault() switch
        {
            FieldInfo field => new(Getter: Offer(type, [field]), Setter: field.IsInitOnly || field.IsLiteral ? null : Offer(type, [field], writes: true), IsConstant: field.IsLiteral),
            PropertyInfo property when property.GetIndexParameters().Length == 0 => OfProperty(type, name),
            _ => new(Offer(type, members.OfType<MethodInfo>())),
        };
    }

    // By the accessors' names: an override may declare only one of the two.
    static Member OfProperty(Type type, string name) => new(Getter: Offer(type, Named(type, "get_" + name)), Setter: Offer(type, Named(type, "set_" + name)));

    static Member OfArray(Type type, string name) => name switch
    {
        Indexer => new(Getter: [Helper(nameof(GetElement), type.GetElementType()!)], Setter: [Helper(nameof(SetElement), type.GetElementType()!)]),
        nameof(Array.Length) => OfProperty(type, name),
        _ => new(),
    };

    static IEnumerable<MemberInfo> Constructors(Type type)
    {
        IEnumerable<MemberInfo> declared = type.IsAbstract ? [] : type.GetConstructors().OrderBy(constructor => constructor.MetadataToken);
        return type is { IsValueType: true, IsEnum: false } ? declared.Append(HelperMethod(nameof(Blank), type)) : declared;
    }

    /// <summary>The most derived first, then in the order of their declaration.</summary>
    static MemberInfo[] Named(Type type, string name)
    {
        var members = Array.FindAll(type.GetMember(name, Public), member => member.Name == name && IsOffered(type, member));
        if (members.Length > 1)
            Array.Sort(members, static (a, b) => a.DeclaringType == b.DeclaringType ? a.MetadataToken - b.MetadataToken : a.DeclaringType!.IsSubclassOf(b.DeclaringType!) ? -1 : 1);
        return members;
    }

    static bool IsOffered(Type type, MemberInfo member) => member switch
    {
        { Name: nameof(GetType) } => false,
        _ when type.IsSubclassOf(typeof(Delegate)) => member.Name == nameof(Action.Invoke),
        _ when type.IsValueType && member.DeclaringType != type => !type.IsEnum && ValueTables.CrossingOf(type) == null,
        MethodInfo { IsSpecialName: true } method => !method.ReturnParameter.GetRequiredCustomModifiers().Contains(typeof(IsExternalInit)),
        _ => true,
    };

    static Overload[]? Offer(Type type, IEnumerable<MemberInfo> members, bool writes = false)
    {
        List<Overload> overloads = [];
        foreach (var member in members) Overload.AddForms(overloads, type, member, writes);
        return overloads.Count == 0 ? null : [.. overloads];
    }

    static Overload Helper(string name, Type element) => Overload.WithTargetFirst(HelperMethod(name, element));

    static MethodInfo HelperMethod(string name, Type argument) =>
        typeof(Member).GetMethod(name, BindingFlags.NonPublic | BindingFlags.Static)!.MakeGenericMethod(argument);

    static T GetElement<T>(T[] array, int index) => array[index];

    static void SetElement<T>(T[] array, int index, T value) => array[index] = value;

    static T Blank<T>() where T : struct => default;
}
