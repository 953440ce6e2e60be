using System;
using System.Reflection;
using System.Reflection.Emit;

namespace Scripting;

/// <summary>What accessors and delegates have in common when they are compiled.</summary>
static class Emitting
{
    public static void CallHelper(this ILGenerator il, Type owner, string name, params Type[] typeArguments)
    {
        var method = owner.GetMethod(name, BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Static | BindingFlags.Instance)!;
        // A crossing that exists by the time of compiling is called directly, or not called at all but built in.
        foreach (var type in typeArguments) typeof(Crossing<>).MakeGenericType(type).GetProperty(nameof(Crossing<>.Instance))!.GetValue(null);
        il.Emit(OpCodes.Call, typeArguments.Length == 0 ? method : method.MakeGenericMethod(typeArguments));
    }

    /// <summary>Turns the value on top into the form in which it crosses.</summary>
    public static void Carry(this ILGenerator il, Argument value)
    {
        if (value.IsByRef) il.Emit(OpCodes.Ldobj, value.Declared);
        if (!value.IsSpan) return;
        var span = il.DeclareLocal(value.Declared);
        il.Emit(OpCodes.Stloc, span);
        il.Emit(OpCodes.Ldloca, span);
        il.CallHelper(value.Declared, nameof(Span<>.ToArray));
    }
}
