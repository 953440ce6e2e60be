using System.Collections.Generic;

namespace Scripting;

/// <summary>The scripts' functions that see the values of a type while records are decoded, or while they are encoded.</summary>
sealed class PbHooks
{
    /// <summary>By the type's full name, which begins with a dot.</summary>
    readonly Dictionary<string, LuaFunction> _functions = [];

    public void Push(LuaStack stack, string type)
    {
        if (_functions.TryGetValue(type, out var function)) function.Push(stack);
        else stack.PushNil();
    }

    /// <summary>Sets the type's function, or removes it when the value at that index is nil.</summary>
    public void Set(LuaStack stack, string type, int index)
    {
        if (stack.TypeAt(index) == LuaType.Nil) _functions.Remove(type);
        else _functions[type] = stack.Get<LuaFunction>(index);
    }

    /// <summary>Calls the type's function, if any, with the value at that index. A result other than nil takes the value's place.</summary>
    public void Run(LuaStack stack, string type, int index)
    {
        if (!_functions.TryGetValue(type, out var function)) return;
        using var visit = function.Visit();
        stack.PushCopy(index);
        if (!visit.Call(results: 1) || stack.TypeAt(visit.First) == LuaType.Nil) return;
        stack.PushCopy(visit.First);
        stack.Replace(index);
    }
}
