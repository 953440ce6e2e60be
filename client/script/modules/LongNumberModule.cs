using System;

namespace Scripting;

/// <summary>
/// The module "longnumber". Its values are LuaJIT's own 64-bit integers, which already support arithmetic and comparisons.
/// </summary>
static class LongNumberModule
{
    public static void Open(LuaState state)
    {
        var tostring = state.GetFunction("tostring")!;
        state.AddModule("longnumber", ("new", New), ("tostring", stack => ToText(stack, tostring)), ("halves", Halves));
    }

    /// <summary>Creates a longnumber from a number or a decimal string, or from a high and a low half, each signed or unsigned.</summary>
    static int New(LuaStack stack)
    {
        if (stack.Top < 2) PushArgument(stack);
        else stack.PushLong(Half(1) << 32 | (uint)Half(2));
        return 1;

        long Half(int index) => stack.Whole(index, 32, signed: stack.Get<double>(index) < 0);
    }

    /// <summary>
    /// Uses Lua's own <paramref name="tostring"/>, which alone knows whether the value is unsigned, and trims its "LL" or "ULL".
    /// </summary>
    static int ToText(LuaStack stack, LuaFunction tostring)
    {
        stack.Push(tostring);
        PushArgument(stack);
        stack.Call(1, 1);
        stack.PushBytes(stack.Bytes(-1).TrimEnd("UL"u8));
        return 1;
    }

    static int Halves(LuaStack stack)
    {
        PushArgument(stack);
        var bits = (ulong)stack.Get<long>(-1);
        stack.Push((double)(bits >> 32));
        stack.Push((double)(uint)bits);
        return 2;
    }

    /// <summary>
    /// Pushes the first argument as a longnumber. A string from 2^63 on becomes an unsigned one, as the other modules return such a value.
    /// </summary>
    static void PushArgument(LuaStack stack)
    {
        if (stack.TypeAt(1) == LuaType.Long)
        {
            stack.PushCopy(1);
            return;
        }
        var mayBeUnsigned = stack.TypeAt(1) == LuaType.String && !stack.Bytes(1).StartsWith("-"u8);
        var bits = stack.Whole(1, 64, signed: !mayBeUnsigned);
        stack.PushLong(bits, unsigned: mayBeUnsigned && bits < 0);
    }
}
