/*
 * Carries booleans, numbers, enums and nullable values across the Lua stack. Fit looks only at the
 * Lua type and answers with a fixed cost, so a value that fits can still make Take throw: whole
 * numbers, enums included, pass the range check in WholeCrossing.From. Only LongCrossing also
 * deals with boxed 64-bit integers.
 */
using System;
using System.Numerics;
using System.Runtime.CompilerServices;
using static Scripting.LuaApi;

namespace Scripting;

sealed class BoolCrossing : Crossing<bool>
{
    public override string Expected => "boolean";
    /// <summary>
    /// Stricter than Lua's own truth test, so that overloads can be told apart; LuaVisit.Result
    /// reads a bool without coming here.
    /// </summary>
    public override int Fit(LuaStack stack, int index) => stack.TypeAt(index) == LuaType.Boolean ? 0 : Misfit;
    public override bool Take(LuaStack stack, int index) => lua_toboolean(stack.L, index) != 0;
    public override void Push(LuaStack stack, bool value) => lua_pushboolean(stack.L, value ? 1 : 0);
}

/// <summary>A number's cost doesn't depend on its value: 1.0 must choose the same overload as 1.5.</summary>
abstract class NumberCrossing<T>(int cost) : Crossing<T>
{
    public sealed override string Expected => "number";
    /// <summary>
    /// A string of digits is a misfit, although lua_tonumber would convert it.
    /// </summary>
    public override int Fit(LuaStack stack, int index) => stack.TypeAt(index) == LuaType.Number ? cost : Misfit;
}

sealed class FractionCrossing<T>(int cost) : NumberCrossing<T>(cost) where T : IFloatingPoint<T>
{
    /// <summary>
    /// There is no range check here: a double too large for a float becomes infinity.
    /// </summary>
    public override T Take(LuaStack stack, int index) => T.CreateTruncating(lua_tonumber(stack.L, index));

    public override void Push(LuaStack stack, T value) => lua_pushnumber(stack.L, double.CreateTruncating(value));
}

sealed class WholeCrossing<T>(int cost) : NumberCrossing<T>(cost) where T : IBinaryInteger<T>, IMinMaxValue<T>
{
    /// <summary>Truncates toward zero. Throws for a number that the type can't hold, instead of wrapping around.</summary>
    public static T From(double number)
    {
        var whole = Math.Truncate(number);
        // The upper bound is exclusive. For a byte it is 256, so 255.9 gives 255 and 256 throws.
        // For a long, MaxValue already rounds up to 2^63 as a double and adding 1 changes nothing,
        // so 2^63 itself is still refused. NaN fails both comparisons and throws.
        var fits = whole >= double.CreateTruncating(T.MinValue) && whole < double.CreateTruncating(T.MaxValue) + 1;
        return fits ? T.CreateTruncating(whole) : throw OutOfRange(number);
    }

    public override T Take(LuaStack stack, int index) => From(lua_tonumber(stack.L, index));

    public override void Push(LuaStack stack, T value) => lua_pushnumber(stack.L, double.CreateTruncating(value));

    static OverflowException OutOfRange(double number) => new($"{number} is out of range for {typeof(T).Name}");
}

/// <summary>Handles any enumeration without a generic instantiation, which the JIT would take a millisecond to compile.</summary>
sealed class BoxedEnumCrossing(Type type) : Crossing
{
    public const int Cost = 6;

    /// <summary>
    /// Taking the number through the underlying type's crossing applies its range check before
    /// Enum.ToObject.
    /// </summary>
    readonly Crossing _number = For(Enum.GetUnderlyingType(type));

    public override string Expected => "number";
    public override int Fit(LuaStack stack, int index) => stack.TypeAt(index) == LuaType.Number ? Cost : Misfit;
    public override object TakeBoxed(LuaStack stack, int index) => Enum.ToObject(type, _number.TakeBoxed(stack, index)!);
    public override void PushBoxed(LuaStack stack, object? value) => stack.Push(value);
}

sealed class EnumCrossing<T, TNumber>() : NumberCrossing<T>(BoxedEnumCrossing.Cost)
    where T : struct, Enum
    where TNumber : struct, IBinaryInteger<TNumber>, IMinMaxValue<TNumber>
{
    /// <summary>
    /// BitCast demands equal sizes, so TNumber must be the enum's underlying type, as Direct passes
    /// it. A number without a named member is accepted.
    /// </summary>
    public override T Take(LuaStack stack, int index) =>
        Unsafe.BitCast<TNumber, T>(WholeCrossing<TNumber>.From(lua_tonumber(stack.L, index)));

    public override void Push(LuaStack stack, T value) =>
        lua_pushnumber(stack.L, double.CreateTruncating(Unsafe.BitCast<T, TNumber>(value)));
}

/// <summary>A 64-bit integer is a plain Lua number while a double holds it exactly, and a longnumber beyond that.</summary>
sealed unsafe class LongCrossing<T>(int cost) : NumberCrossing<T>(cost) where T : unmanaged, IBinaryInteger<T>, IMinMaxValue<T>
{
    /// <summary>
    /// Up to 2^53 each whole number has its own double; 2^53 + 1 would already round to 2^53.
    /// </summary>
    const long Exact = 1L << 53;

    public override int Fit(LuaStack stack, int index)
    {
        if (stack.TypeAt(index) != LuaType.Long) return base.Fit(stack, index);
        // Cheaper than the 2 and 3 that Direct sets for plain numbers, so a longnumber prefers
        // long, then ulong.
        return typeof(T) == typeof(long) ? 0 : 1;
    }

    /// <summary>
    /// Reads the box's eight bytes directly, since a detour through double would lose low digits.
    /// </summary>
    public override T Take(LuaStack stack, int index) =>
        stack.TypeAt(index) == LuaType.Long ? *(T*)stack.AddressAt(index) : WholeCrossing<T>.From(lua_tonumber(stack.L, index));

    public override void Push(LuaStack stack, T value)
    {
        // Saturating turns a ulong above long.MaxValue into long.MaxValue, which is outside the
        // range. Truncating would turn ulong.MaxValue into -1, which would pass the test and be
        // pushed as an inexact double.
        if (long.CreateSaturating(value) is >= -Exact and <= Exact) lua_pushnumber(stack.L, double.CreateTruncating(value));
        else stack.PushLong(long.CreateTruncating(value), unsigned: typeof(T) == typeof(ulong));
    }
}

sealed class NullableCrossing<T> : Crossing<T?> where T : struct
{
    static Crossing<T> Inner => Crossing<T>.Instance;

    public override string Expected => Inner.Expected;
    /// <summary>
    /// An absent argument counts as null, like nil, and both cost 0.
    /// </summary>
    public override int Fit(LuaStack stack, int index) => stack.TypeAt(index) <= LuaType.Nil ? 0 : Inner.Fit(stack, index);
    public override T? Take(LuaStack stack, int index) => stack.TypeAt(index) <= LuaType.Nil ? null : Inner.Take(stack, index);

    public override void Push(LuaStack stack, T? value)
    {
        if (value is { } present) Inner.Push(stack, present);
        else stack.PushNil();
    }
}
