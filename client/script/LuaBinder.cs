/*
 * Walks the tree of listed names from the state's globals downwards and registers what it finds,
 * going one script scope deeper for each nested scope of the list.
 */
using System.Diagnostics;

namespace Scripting;

/// <summary>Makes every type of the binding list that exists in this build available to a state's scripts.</summary>
public static class LuaBinder
{
    public static void Bind(LuaState state)
    {
        var start = Stopwatch.GetTimestamp();
        Bind(BindingList.Globals, state.Globals);
        ScriptLog.Log($"Register lua type cost time: {(float)Stopwatch.GetElapsedTime(start).TotalSeconds}");
    }

    static void Bind(BindingScope listed, LuaScope scope)
    {
        foreach (var line in listed.Lines)
            switch (line)
            {
                case BindingScope inner:
                    Bind(inner, scope.Scope(inner.Name));
                    break;
                // An entry whose Type is null matches none of the cases and is skipped without a
                // message.
                case BindingEntry { Kind: BindingKind.Type, Type: { } type } entry:
                    scope.BindType(entry.Name, type, entry.LeftOut);
                    break;
                case BindingEntry { Kind: BindingKind.Delegate, Type: { } type }:
                    scope.BindDelegate(line.Name, type);
                    break;
                // The name must have exactly two parts: "a.b" preloads b in scope a, below the
                // current scope, while "a" or "a.b.c" is passed over.
                case BindingEntry { Kind: BindingKind.Preload, Type: { } type } when line.Name.Split('.') is [var outer, var name]:
                    scope.Scope(outer).Preload(name, type);
                    break;
            }
    }
}
