using System;
using System.Reflection;
using System.Reflection.Emit;

namespace Scripting;

/// <summary>IL helpers shared by the compiled accessors and delegates.</summary>
static class Emitting
{
    public static void CallHelper(this ILGenerator il, Type owner, string name, params Type[] typeArguments)
    {
        var method = owner.GetMethod(name, BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Static | BindingFlags.Instance)!;
        // Creates the crossings now, so that the JIT sees them as constants and can call them directly or inline them.
        foreach (var type in typeArguments)
            typeof(Crossing<>).MakeGenericType(type).GetProperty(nameof(Crossing<>.Instance))!.GetValue(null);
        il.Emit(OpCodes.Call, typeArguments.Length == 0 ? method : method.MakeGenericMethod(typeArguments));
    }

    /// <summary>Converts the value on top of the IL stack to its <see cref="Argument.Carried"/> type.</summary>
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
