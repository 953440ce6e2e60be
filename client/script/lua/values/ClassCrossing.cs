/*
 * Settles nil and null in one place: Fit, Take and Push deal with them here and pass only real
 * values on to FitValue, TakeValue and PushValue, so a subclass needs no null checks.
 */
namespace Scripting;

/// <summary>Base of the crossings for which nil is null.</summary>
abstract class ClassCrossing<T> : Crossing<T?> where T : class
{
    public sealed override int Fit(LuaStack stack, int index)
    {
        var type = stack.TypeAt(index);
        // None is -1 and Nil is 0, so an absent argument fits as null too.
        return type > LuaType.Nil ? FitValue(stack, index, type) : 0;
    }

    public sealed override T? Take(LuaStack stack, int index)
    {
        var type = stack.TypeAt(index);
        return type > LuaType.Nil ? TakeValue(stack, index, type) : null;
    }

    public sealed override void Push(LuaStack stack, T? value)
    {
        if (value == null) stack.PushNil();
        else PushValue(stack, value);
    }

    protected abstract int FitValue(LuaStack stack, int index, LuaType type);

    protected abstract T TakeValue(LuaStack stack, int index, LuaType type);

    protected abstract void PushValue(LuaStack stack, T value);
}
