using System;
using System.Collections.Concurrent;
using System.Collections.Generic;
using System.Linq;
using System.Reflection;

namespace Engine;

/// <summary>
/// Resolves a call among the public members of an object, or among the static ones when the target is a type. Name and argument types
/// must match exactly, as on the phone, so that a wrong argument is noticed.
/// </summary>
static class JavaMembers
{
    static readonly Dictionary<Type, string> s_plain = new()
    {
        [typeof(string)] = "text", [typeof(int)] = "int", [typeof(bool)] = "bool", [typeof(float)] = "float",
        [typeof(string[])] = "text array", [typeof(int[])] = "int array",
    };

    static readonly ConcurrentDictionary<(Type, BindingFlags, string), MethodBase?> s_methods = [];

    public static bool IsPlain(object value) => s_plain.ContainsKey(value.GetType());

    public static string KindOf(object? value) =>
        value is null ? "none" : s_plain.GetValueOrDefault(value.GetType()) ?? value.GetType().ToString();

    /// <summary>Repairs a params array: the compiler passes a lone null or string array as the whole argument list.</summary>
    public static object?[] Listed(object?[]? arguments) => arguments is null or string[] ? [arguments] : arguments;

    /// <summary>A call's signature, for messages and as the cache key: "open(int, text)".</summary>
    public static string Describe(string method, object?[] arguments) => $"{method}({string.Join(", ", arguments.Select(KindOf))})";

    public static MethodBase? Method(object target, string name, object?[] arguments)
    {
        var (type, members) = MembersOf(target);
        return s_methods.GetOrAdd((type, members, Describe(name, arguments)), _ => Find(type, members, name, arguments));
    }

    public static ConstructorInfo? Constructor(Type type, object?[] arguments) =>
        (ConstructorInfo?)Find(type, BindingFlags.Public | BindingFlags.Instance, ConstructorInfo.ConstructorName, arguments);

    public static PropertyInfo? Field(object target, string name)
    {
        var (type, members) = MembersOf(target);
        return type.GetProperty(name, members);
    }

    static (Type, BindingFlags) MembersOf(object target) => target is Type type
        ? (type, BindingFlags.Public | BindingFlags.Static)
        : (target.GetType(), BindingFlags.Public | BindingFlags.Instance);

    static MethodBase? Find(Type type, BindingFlags members, string name, object?[] arguments) =>
        type.GetMember(name, MemberTypes.Method | MemberTypes.Constructor, members)
            .Cast<MethodBase>()
            .FirstOrDefault(method => Fits(method.GetParameters(), arguments));

    static bool Fits(ParameterInfo[] parameters, object?[] arguments) =>
        parameters.Length == arguments.Length
        && parameters.Zip(arguments).All(static pair => Fits(pair.First.ParameterType, pair.Second));

    static bool Fits(Type expected, object? argument) =>
        argument is null ? !expected.IsValueType : IsPlain(argument) ? expected == argument.GetType() : expected.IsInstanceOfType(argument);
}
