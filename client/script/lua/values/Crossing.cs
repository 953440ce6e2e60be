using System;
using System.Collections.Concurrent;
using System.Collections.Generic;
using System.Linq;
using KZ;

namespace Scripting;

/// <summary>Converts the values of one C# type to and from Lua. Stack indexes must be absolute here.</summary>
abstract class Crossing
{
    /// <summary>Costs of <see cref="Fit"/> that several kinds share.</summary>
    public const int Misfit = -1, Converted = 20, Anything = 50;

    [Lasting("A cache of reflection results")]
    static readonly ConcurrentDictionary<Type, Crossing> s_known = new();

    /// <summary>The expected Lua value, in words for an error message.</summary>
    public abstract string Expected { get; }

    public static Crossing For(Type type) => s_known.GetOrAdd(type, static type => Conversions.Around(Direct(type), type));

    /// <summary>Whether values of the type can be passed at all; pointers and ref structs can't.</summary>
    public static bool Exists(Type type)
    {
        if (type.IsArray) return Exists(type.GetElementType()!);
        var isPointer = type.IsPointer || type.IsFunctionPointer || type == typeof(nint) || type == typeof(nuint);
        return !isPointer && !type.IsByRefLike && !type.ContainsGenericParameters;
    }

    /// <summary>The cost of converting the value at that index: the lower the better, <see cref="Misfit"/> when it is impossible.</summary>
    public abstract int Fit(LuaStack stack, int index);

    public abstract object? TakeBoxed(LuaStack stack, int index);

    public abstract void PushBoxed(LuaStack stack, object? value);

    /// <summary>The crossing without the type's implicit conversions.</summary>
    public static Crossing Direct(Type type) => type switch
    {
        _ when type == typeof(bool) => new BoolCrossing(),
        _ when type == typeof(double) => new FractionCrossing<double>(cost: 0),
        _ when type == typeof(float) => new FractionCrossing<float>(cost: 1),
        _ when type == typeof(long) => new LongCrossing<long>(cost: 2),
        _ when type == typeof(ulong) => new LongCrossing<ulong>(cost: 3),
        _ when type == typeof(int) => new WholeCrossing<int>(cost: 4),
        { IsPrimitive: true } => Make(typeof(WholeCrossing<>), [type], 5),
        { IsEnum: true } => Make(typeof(EnumCrossing<,>), [type, Enum.GetUnderlyingType(type)]),
        _ when type == typeof(string) => new TextCrossing(),
        _ when type == typeof(byte[]) => new BytesCrossing(),
        _ when type == typeof(ReadOnlyMemory<byte>) => new MemoryCrossing(),
        _ when type == typeof(object) => new AnyCrossing(),
        _ when type == typeof(Type) => new TypeCrossing(),
        _ when type == typeof(IDictionary<string, string>) => new TextMapCrossing(),
        _ when type == typeof(LuaTable) => new ReferenceCrossing<LuaTable>(LuaType.Table, static (stack, index) => new(stack, index)),
        _ when type == typeof(LuaFunction) =>
            new ReferenceCrossing<LuaFunction>(LuaType.Function, static (stack, index) => new(stack, index)),
        _ when Nullable.GetUnderlyingType(type) is { } inner => Make(typeof(NullableCrossing<>), [inner]),
        { IsValueType: true } => ValueTables.CrossingOf(type) ?? Make(typeof(BoxCrossing<>), [type]),
        _ when type.IsSubclassOf(typeof(MulticastDelegate)) => Make(typeof(DelegateCrossing<>), [type]),
        _ when ElementOf(type) is { } element => Make(typeof(ListCrossing<,>), [type, element]),
        _ => Make(typeof(ObjectCrossing<>), [type]),
    };

    /// <summary>The element type of an array, a list, or an interface that arrays implement; otherwise null.</summary>
    static Type? ElementOf(Type type) => type switch
    {
        { IsSZArray: true } => type.GetElementType(),
        { GenericTypeArguments: [var element] } when Exists(element)
            && (type.GetGenericTypeDefinition() == typeof(List<>) || element.MakeArrayType().GetInterfaces().Contains(type)) => element,
        _ => null,
    };

    static Crossing Make(Type generic, Type[] types, params object[] arguments) =>
        (Crossing)Activator.CreateInstance(generic.MakeGenericType(types), arguments)!;
}

/// <inheritdoc/>
abstract class Crossing<T> : Crossing
{
    public static Crossing<T> Instance => Known.Value;

    public override string Expected => typeof(T).Name;

    /// <summary>Reads a value that <see cref="Crossing.Fit"/> has accepted.</summary>
    public abstract T Take(LuaStack stack, int index);

    public abstract void Push(LuaStack stack, T value);

    public sealed override object? TakeBoxed(LuaStack stack, int index) => Take(stack, index);

    public sealed override void PushBoxed(LuaStack stack, object? value) => Push(stack, (T)value!);

    // A static read-only field, so that the JIT knows the crossing's class and calls it directly.
    static class Known
    {
        [Lasting("A cache of reflection results")]
        public static readonly Crossing<T> Value = (Crossing<T>)For(typeof(T));
    }
}
