using System;
using System.Globalization;

namespace Scripting;

/// <summary>What the modules share.</summary>
static class ModuleValues
{
    /// <summary>Makes a module of the functions, for <c>require</c> to find.</summary>
    public static void AddModule(this LuaState state, string name, params (string, HostFunction)[] functions)
    {
        using var loaded = state.GetTable("package.loaded")!;
        using var module = state.NewLibrary(functions);
        loaded[name] = module;
    }

    /// <summary>
    /// A number, longnumber or decimal text that is whole and fits into so many bits. An id that was rounded or cut on its way
    /// would name something else, so that is an error. Unsigned 64 bits come back as their bit pattern.
    /// </summary>
    public static long Whole(this LuaStack stack, int index, int bits, bool signed, ReadOnlySpan<byte> optionalPrefix = default)
    {
        var value = stack.TypeAt(index) switch
        {
            LuaType.Number when stack.Get<double>(index) is var number =>
                double.IsInteger(number) ? (Int128)number : throw new ArgumentException($"{number} is not a whole number"),
            LuaType.Long when bits == 64 && !signed => (ulong)stack.Get<long>(index),
            LuaType.Long => stack.Get<long>(index),
            LuaType.String => Parse(stack.Bytes(index), optionalPrefix)
                ?? throw new ArgumentException($"'{stack.Get<string>(index)}' is not a whole number"),
            var other => throw new ArgumentException($"number expected, got {other}"),
        };
        var least = signed ? -(Int128.One << (bits - 1)) : 0;
        return value >= least && value < least + (Int128.One << bits)
            ? (long)value : throw new ArgumentException($"{value} doesn't fit into {bits} {(signed ? "signed" : "unsigned")} bits");
    }

    static Int128? Parse(ReadOnlySpan<byte> text, ReadOnlySpan<byte> optionalPrefix)
    {
        var digits = text.StartsWith(optionalPrefix) ? text[optionalPrefix.Length..] : text;
        return Int128.TryParse(digits, NumberStyles.AllowLeadingSign, null, out var parsed) ? parsed : null;
    }
}
