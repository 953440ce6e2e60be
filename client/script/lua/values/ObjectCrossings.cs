using System;
using System.Collections.Generic;
using System.Runtime.CompilerServices;
using Engine;

namespace Scripting;

/// <summary>A host object, which stays in the host: the script gets a handle.</summary>
class ObjectCrossing<T> : ClassCrossing<T> where T : class
{
    readonly int _cost = 10;

    /// <summary>Of two overloads the one with the more derived class wins.</summary>
    public ObjectCrossing()
    {
        for (var type = typeof(T).BaseType; type != null && _cost > 0; type = type.BaseType) _cost--;
    }

    protected override int FitValue(LuaStack stack, int index, LuaType type) => stack.State.Objects.At(stack, index) is T ? _cost : Misfit;

    protected override T TakeValue(LuaStack stack, int index, LuaType type) => (T)stack.State.Objects.Held(stack, index);

    protected sealed override void PushValue(LuaStack stack, T value) => AnyCrossing.PushAny(stack, value);
}

/// <summary>A struct that isn't represented as a Lua table: the script gets a handle to a boxed copy.</summary>
sealed class BoxCrossing<T> : Crossing<T> where T : struct
{
    public override int Fit(LuaStack stack, int index) => stack.State.Objects.At(stack, index) is T ? 0 : Misfit;
    public override T Take(LuaStack stack, int index) => (T)stack.State.Objects.Held(stack, index);
    public override void Push(LuaStack stack, T value) => stack.State.Objects.Push(stack, value);
}

sealed class DelegateCrossing<T> : ObjectCrossing<T> where T : Delegate
{
    readonly int _functionCost = ScriptDelegates.CanMake(typeof(T)) ? 1 : Misfit;

    public override string Expected => "function";

    protected override int FitValue(LuaStack stack, int index, LuaType type) =>
        type == LuaType.Function ? _functionCost : base.FitValue(stack, index, type);

    protected override T TakeValue(LuaStack stack, int index, LuaType type) =>
        type == LuaType.Function ? (T)stack.State.Delegates.Get(typeof(T), stack, index) : base.TakeValue(stack, index, type);
}

/// <summary>An array or a list. A host object is passed as it is; a Lua table is copied.</summary>
sealed class ListCrossing<T, TElement> : ObjectCrossing<T> where T : class
{
    static Crossing<TElement> Element => Crossing<TElement>.Instance;

    public override string Expected => $"list of {Element.Expected}";

    protected override int FitValue(LuaStack stack, int index, LuaType type)
    {
        if (type != LuaType.Table) return base.FitValue(stack, index, type);
        if (stack.State.Values.KindAt(stack, index) != null) return Misfit;
        stack.Reserve(4);
        var worst = 0;
        var top = stack.Top + 1;
        for (int i = 1, length = stack.Length(index); i <= length; i++)
        {
            // Holes are refused: with them, a table of thirty values can have a length of a billion.
            var cost = stack.RawGet(index, i) == LuaType.Nil ? Misfit : Element.Fit(stack, top);
            stack.Pop();
            if (cost < 0) return Misfit;
            worst = Math.Max(worst, cost);
        }
        return 2 + 2 * worst + (typeof(T).IsArray ? 0 : 1);
    }

    protected override T TakeValue(LuaStack stack, int index, LuaType type)
    {
        if (type != LuaType.Table) return base.TakeValue(stack, index, type);
        var elements = new TElement[stack.Length(index)];
        var top = stack.Top + 1;
        for (var i = 0; i < elements.Length; i++)
        {
            stack.RawGet(index, i + 1);
            elements[i] = Element.Take(stack, top);
            stack.Pop();
        }
        return elements as T ?? (T)(object)new List<TElement>(elements);
    }
}

/// <summary>A dictionary of strings. Scripts can't create a dictionary, so a table is copied into one.</summary>
sealed class TextMapCrossing : ObjectCrossing<IDictionary<string, string>>
{
    public override string Expected => "table of strings by string";

    protected override int FitValue(LuaStack stack, int index, LuaType type)
    {
        if (type != LuaType.Table) return base.FitValue(stack, index, type);
        stack.Reserve(4);
        for (stack.PushNil(); stack.Next(index); stack.Pop())
        {
            if (stack.TypeAt(-2) == LuaType.String && stack.TypeAt(-1) == LuaType.String) continue;
            stack.Pop(2);
            return Misfit;
        }
        return 2;
    }

    protected override IDictionary<string, string> TakeValue(LuaStack stack, int index, LuaType type)
    {
        if (type != LuaType.Table) return base.TakeValue(stack, index, type);
        var map = new Dictionary<string, string>();
        for (stack.PushNil(); stack.Next(index); stack.Pop()) map[stack.Get<string>(-2)] = stack.Get<string>(-1);
        return map;
    }
}

/// <summary>A bound type is its table in Lua. Any other type is a handle without members, so scripts can't reach reflection.</summary>
sealed class TypeCrossing : ObjectCrossing<Type>
{
    protected override int FitValue(LuaStack stack, int index, LuaType type) =>
        stack.State.Types.At(stack, index) != null ? 0 : base.FitValue(stack, index, type);

    protected override Type TakeValue(LuaStack stack, int index, LuaType type) =>
        stack.State.Types.At(stack, index) ?? base.TakeValue(stack, index, type);
}

sealed class ReferenceCrossing<T>(LuaType kind, Func<LuaStack, int, T> make) : ClassCrossing<T> where T : LuaReference
{
    public override string Expected => kind.ToString().ToLowerInvariant();

    // A table costs 1, because a vector or a bound type is a table too and should prefer the overload for its own type.
    protected override int FitValue(LuaStack stack, int index, LuaType type) => type != kind ? Misfit : kind == LuaType.Table ? 1 : 0;

    protected override T TakeValue(LuaStack stack, int index, LuaType type) => make(stack, index);

    protected override void PushValue(LuaStack stack, T value) => value.Push(stack);
}

/// <summary>For <c>object</c>: converts each value to its most natural form, so that it returns to Lua unchanged.</summary>
sealed class AnyCrossing : ClassCrossing<object>
{
    /// <summary>A coroutine or another library's object, which the host can only keep and hand back.</summary>
    sealed class Foreign(LuaStack stack, int index) : LuaReference(stack, index);

    public override string Expected => "value";

    public static void PushAny(LuaStack stack, object value)
    {
        switch (value)
        {
            case EngineObject when !EngineObject.Exists(value):
                stack.PushNil();
                break;
            case LuaReference reference:
                reference.Push(stack);
                break;
            case Type type when stack.State.Types.TryPushTableOf(stack, type):
                break;
            case Enum:
                stack.Push(Convert.ToDouble(value));
                break;
            case string or byte[] or ReadOnlyMemory<byte>:
            case ValueType when value.GetType().IsPrimitive || ValueTables.CrossingOf(value.GetType()) != null:
                For(value.GetType()).PushBoxed(stack, value);
                break;
            default:
                stack.State.Objects.Push(stack, RuntimeHelpers.GetObjectValue(value));
                break;
        }
    }

    protected override int FitValue(LuaStack stack, int index, LuaType type) =>
        stack.State.Objects.IsDestroyed(stack, index) ? Misfit : Anything;

    protected override object TakeValue(LuaStack stack, int index, LuaType type) => type switch
    {
        LuaType.Boolean => stack.Get<bool>(index),
        LuaType.Number => stack.Get<double>(index),
        LuaType.Long => stack.Get<long>(index),
        LuaType.String => stack.Get<string>(index),
        LuaType.Function => new LuaFunction(stack, index),
        LuaType.Table => stack.State.Values.KindAt(stack, index)?.TakeBoxed(stack, index)
            ?? (object?)stack.State.Types.At(stack, index)
            ?? new LuaTable(stack, index),
        _ => RuntimeHelpers.GetObjectValue(stack.State.Objects.At(stack, index)) ?? new Foreign(stack, index),
    };

    protected override void PushValue(LuaStack stack, object value) => PushAny(stack, value);
}
