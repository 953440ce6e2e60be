using System;
using System.Collections;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;
using System.Runtime.CompilerServices;
using System.Text;
using Engine;
using KZ;
using Scripting;

namespace Tests;

/// <summary>Describes the value of a static field, with its items and fields, in lines such as <c>.names[2] is "Wren"</c>.</summary>
sealed class StaticValues
{
    /// <summary>A part of the lines about values that no static may have between two runs, not even from the start.</summary>
    public const string Forbidden = " still holds ";

    const BindingFlags Own = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    readonly List<string> _lines = [];
    readonly HashSet<object> _seen = new(ReferenceEqualityComparer.Instance);

    /// <summary>The lines of every static that is not <see cref="LastingAttribute">lasting</see>, by its name.</summary>
    public static Dictionary<string, string[]> Describe(Assembly assembly)
    {
        var types = TypesWithStatics(assembly);
        // All static constructors first, since one class may register itself with another.
        foreach (var type in types) RuntimeHelpers.RunClassConstructor(type.TypeHandle);

        var described = new Dictionary<string, string[]>();
        foreach (var field in types.SelectMany(WatchedStatics))
        {
            var values = new StaticValues();
            values.Add("", field.GetValue(null));
            described[$"{field.DeclaringType}.{NameOf(field)}"] = [.. values._lines];
        }
        return described;
    }

    /// <summary>A generic class has statics for each of its closed forms, so those are described in its place.</summary>
    static Type[] TypesWithStatics(Assembly assembly)
    {
        var declared = assembly.GetTypes().Where(type => !IsGenerated(type)).ToArray();
        var types = declared.Concat(ClosedFormsInCode(assembly))
            .SelectMany(WithBases)
            .Where(type => type.Assembly == assembly && !type.ContainsGenericParameters && !IsGenerated(type))
            .Where(type => WatchedStatics(type).Any())
            .Distinct()
            .ToArray();

        // An abstract class may have no subclass yet.
        var unseen = declared.Where(type => type.IsGenericTypeDefinition && (type.IsSealed || !type.IsAbstract))
            .Where(type => WatchedStatics(type).Any())
            .FirstOrDefault(type => !types.Any(type.HasSameMetadataDefinitionAs));
        if (unseen is not null) throw new NotSupportedException($"No code names a closed form of {unseen}, so its statics can't be read");
        return types;
    }

    static IEnumerable<Type> ClosedFormsInCode(Assembly assembly)
    {
        using var file = new PEReader(File.OpenRead(assembly.Location));
        var count = file.GetMetadataReader().GetTableRowCount(TableIndex.TypeSpec);
        var types = new List<Type>();
        for (var row = 1; row <= count; row++)
        {
            try { types.Add(assembly.ManifestModule.ResolveType(MetadataTokens.GetToken(MetadataTokens.TypeSpecificationHandle(row)))); }
            catch (Exception e) when (e is ArgumentException or BadImageFormatException)
            {
                // It depends on a type parameter.
            }
        }
        return types;
    }

    static IEnumerable<Type> WithBases(Type type) => type.BaseType is null ? [type] : WithBases(type.BaseType).Prepend(type);

    static bool IsGenerated(Type type) => type.Name.StartsWith('<') || type.DeclaringType is { } outer && IsGenerated(outer);

    static IEnumerable<FieldInfo> WatchedStatics(Type type) =>
        type.GetFields(Own | BindingFlags.Static).Where(field => !IsConstant(field) && !IsLasting(field));

    /// <summary>A read-only number can't change, though it may differ between processes, as the id of a shader property does.</summary>
    static bool IsConstant(FieldInfo field) => field.IsLiteral || field.IsInitOnly && field.FieldType.IsPrimitive;

    static bool IsLasting(FieldInfo field) => field.IsDefined(typeof(LastingAttribute));

    /// <summary>For the field behind a property, the property's name.</summary>
    static string NameOf(FieldInfo field) => field.Name.StartsWith('<') ? field.Name[1..field.Name.IndexOf('>')] : field.Name;

    static bool IsOurs(Type type) => type.Assembly == typeof(LastingAttribute).Assembly || type.Assembly == typeof(Game).Assembly;

    void Add(string path, object? value)
    {
        switch (value)
        {
            case null:
                _lines.Add($"{path} is null");
                break;
            case EngineObject or LuaReference or LuaState:
                _lines.Add($"{path}{Forbidden}a {value.GetType().Name}");
                break;
            case string or StringBuilder:
                _lines.Add($"{path} is \"{value}\"");
                break;
            // A property's number depends on which names were used before it, so its name is compared.
            case IConvertible or nint or nuint or MemberInfo or PropertyId:
                _lines.Add($"{path} is {value}");
                break;
            case Delegate listeners:
                var methods = listeners.GetInvocationList().Select(one => $"{one.Method.DeclaringType}.{one.Method.Name}");
                _lines.Add($"{path} calls {string.Join(", ", methods.Order())}");
                break;
            default:
                _lines.Add($"{path} is a {value.GetType().Name}");
                if (_seen.Add(value)) AddContent(path, value);
                break;
        }
    }

    void AddContent(string path, object value)
    {
        var types = WithBases(value.GetType()).ToArray();
        if (types.Any(IsRuntimeCollection))
        {
            var items = ((IEnumerable)value).Cast<object?>().ToArray();
            _lines.Add($"{path} has {items.Length} items");
            for (var i = 0; i < items.Length; i++) Add($"{path}[{i}]", items[i]);
        }
        foreach (var field in types.Where(HasStateInFields).SelectMany(type => type.GetFields(Own | BindingFlags.Instance)))
            if (!IsLasting(field)) Add($"{path}.{NameOf(field)}", field.GetValue(value));
    }

    static bool IsRuntimeCollection(Type type) => !IsOurs(type) && type.IsAssignableTo(typeof(IEnumerable));

    /// <summary>
    /// Of the runtime's types these are structs, wrappers such as <see cref="Lazy{T}"/>, and random generators. The fields of a lock,
    /// a regular expression or a serializer's options change with use and say nothing of a run.
    /// </summary>
    static bool HasStateInFields(Type type)
    {
        if (IsOurs(type)) return true;
        if (IsRuntimeCollection(type)) return false;
        return type.IsValueType || type.IsGenericType || type == typeof(Random) || type.DeclaringType == typeof(Random);
    }
}
