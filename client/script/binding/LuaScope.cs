using System;
using System.Text;

namespace Scripting;

/// <summary>
/// A table in which scripts find types: the globals, a namespace, or a type with nested ones. Binding is cheap: members are reflected and
/// compiled only on use.
/// </summary>
sealed class LuaScope(LuaTable table, string path)
{
    /// <summary>Creates or reopens a nested scope. A scope named like a bound type is that type's table.</summary>
    public LuaScope Scope(string name)
    {
        using var visit = table.Visit();
        var stack = visit.Stack;
        var key = Encoding.UTF8.GetBytes(name);
        if (stack.RawGet(visit.First, key) != LuaType.Table)
        {
            stack.NewTable();
            stack.PushCopy(-1);
            stack.RawSet(visit.First, key);
        }
        return new(new(stack, -1), PathOf(name));
    }

    /// <param name="leftOut">Members that are hidden from scripts, also in derived classes.</param>
    public void BindType(string name, Type type, params string[] leftOut)
    {
        using var visit = table.Visit();
        var stack = visit.Stack;
        var key = Encoding.UTF8.GetBytes(name);
        stack.RawGet(visit.First, key);
        stack.State.Types.Bind(stack, type, PathOf(name), leftOut);
        stack.RawSet(visit.First, key);
    }

    /// <summary>
    /// Adds a function that creates such a delegate from a script's function and, optionally, a table to pass as its first argument.
    /// </summary>
    public void BindDelegate(string name, Type delegateType)
    {
        using var constructor = table.State.NewFunction(stack =>
        {
            if (stack.TypeAt(1) != LuaType.Function || (stack.Top > 1 && stack.TypeAt(2) != LuaType.Table))
                throw Call.Refusal(stack, PathOf(name));
            stack.Push(stack.State.Delegates.Get(delegateType, stack, 1, self: stack.Top > 1 ? 2 : 0));
            return 1;
        });
        using var visit = table.Visit();
        visit.Stack.Push(constructor);
        visit.Stack.RawSet(visit.First, Encoding.UTF8.GetBytes(name));
    }

    /// <summary>Binds the type when a script requires it by its path, or when such an object first reaches a script.</summary>
    public void Preload(string name, Type type)
    {
        var state = table.State;
        state.Types.Preload(type, this, name);
        using var preload = state.GetTable("package.preload")!;
        using var opener = state.NewFunction(stack =>
        {
            stack.Push(type);
            return 1;
        });
        preload.Set(PathOf(name), opener);
    }

    string PathOf(string name) => path == "" ? name : $"{path}.{name}";
}
