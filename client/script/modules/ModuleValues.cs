using System;
using System.Globalization;

namespace Scripting;

/// <summary>Helpers that the modules share.</summary>
static class ModuleValues
{
    /// <summary>Registers the functions as a module that <c>require</c> finds.</summary>
    public static void AddModule(this LuaState state, string name, params (string, HostFunction)[] functions)
    {
        using var loaded = state.GetTable("package.loaded")!;
        using var module = state.NewLibrary(functions);
        loaded[name] = module;
    }

    /// <summary>
    /// Reads a number, longnumber or decimal string as an integer of that many bits. Throws for a fraction or an overflow, because a
    /// rounded or truncated id would name something else. An unsigned 64-bit value is returned as its bit pattern.
    /// </summary>
    public static long Whole(this LuaStack stack, int index, int bits, bool signed) => Fit(stack.TypeAt(index) switch
    {
        LuaType.Number => ToInteger(stack.Get<double>(index)),
        LuaType.Long when bits == 64 && !signed => (ulong)stack.Get<long>(index),
        LuaType.Long => stack.Get<long>(index),
        LuaType.String => Int128.TryParse(stack.Bytes(index), NumberStyles.AllowLeadingSign, null, out var parsed)
            ? parsed
            : throw new ArgumentException($"'{stack.Get<string>(index)}' is not a whole number"),
        var other => throw new ArgumentException($"number expected, got {other}"),
    }, bits, signed);

    public static long Fit(Int128 value, int bits, bool signed)
    {
        var least = signed ? -(Int128.One << (bits - 1)) : 0;
        if (value >= least && value < least + (Int128.One << bits)) return (long)value;
        throw new ArgumentException($"{value} doesn't fit into {bits} {(signed ? "signed" : "unsigned")} bits");
    }

    static Int128 ToInteger(double number) =>
        double.IsInteger(number) ? (Int128)number : throw new ArgumentException($"{number} is not a whole number");
}
