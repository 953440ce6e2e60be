using System;
using System.Collections.Generic;
using System.IO;
using Engine;
using Veltra.Framework.Network.LuaThrift;
using static Scripting.LuaApi;

namespace Scripting;

/// <summary>The types that one state knows: their Lua tables, the metatables of their objects, and the look-up of members.</summary>
sealed class BoundTypes
{
    // The values must match the constants in Members.lua.
    enum Purpose { Read, Write, ReadStatic, WriteStatic }

    sealed class Known(Type type, int number)
    {
        public readonly Type Type = type;
        public readonly int Number = number;
        public string Name = type.Name;
        public string[] LeftOut = [];
        public bool IsBound;
        public int Table, Metatable;
    }

    /// <summary>Result types of bound members. Scripts see their members although they aren't in the binding list.</summary>
    static readonly Type[] s_answers =
    [
        typeof(AssetRequest), typeof(BundleRequest), typeof(Routine), typeof(Engine.Scenes.Scene), typeof(TextAsset), typeof(LuaBridgePack),
    ];

    readonly List<Known> _all = [];
    readonly Dictionary<Type, Known> _known = [], _shown = [];
    readonly Dictionary<nint, Type> _byTable = [];
    readonly Dictionary<Type, (LuaScope Scope, string Name)> _preloaded = [];
    readonly int _makeClass, _makeMetatable;

    public BoundTypes(LuaStack stack)
    {
        var state = stack.State;
        LuaState.PushChunk(stack, BaseScripts.Read("Members.lua"), "=Members.lua");
        stack.PushKept(state.Border.Wrap);
        stack.PushKept(state.Objects.Notes);
        foreach (var function in (HostFunction[])[Find, ToText, AreEqual]) state.PushUnwrapped(stack, function);
        stack.Call(5, 1);
        _makeClass = stack.KeepField("class"u8);
        _makeMetatable = stack.KeepField("metatable"u8);
        stack.Pop();
    }

    /// <summary>Binds the type and pushes its table. If a plain table is on top of the stack, that becomes the type's table.</summary>
    public void Bind(LuaStack stack, Type type, string path, string[] leftOut)
    {
        var known = Know(type);
        known.Name = path;
        known.LeftOut = leftOut;
        known.IsBound = true;
        _preloaded.Remove(type);
        _shown.Clear();
        if (known.Table == 0 && stack.TypeAt(-1) == LuaType.Table && At(stack, -1) == null) MakeTable(stack, known);
        PushTableOf(stack, type);
    }

    public void Preload(Type type, LuaScope scope, string name) => _preloaded[type] = (scope, name);

    /// <summary>The type whose table is at that stack index, or null.</summary>
    public Type? At(LuaStack stack, int index) =>
        stack.TypeAt(index) == LuaType.Table ? _byTable.GetValueOrDefault(stack.AddressAt(index)) : null;

    public bool TryPushTableOf(LuaStack stack, Type type)
    {
        if (!IsBound(type)) return false;
        PushTableOf(stack, type);
        return true;
    }

    public void PushTableOf(LuaStack stack, Type type)
    {
        var known = Know(type);
        if (known.Table != 0) stack.PushKept(known.Table);
        else
        {
            stack.NewTable();
            MakeTable(stack, known);
        }
    }

    /// <summary>The registry reference of the metatable for objects of this class.</summary>
    public int MetatableFor(LuaStack stack, Type type)
    {
        if (_shown.TryGetValue(type, out var known)) return known.Metatable;
        known = Know(ShownFor(type));
        if (known.Metatable == 0)
        {
            stack.Reserve(4);
            stack.PushKept(_makeMetatable);
            stack.Push(known.Number);
            stack.Push(known.Type.IsValueType);
            stack.Push(known.Type.IsSubclassOf(typeof(Delegate)));
            stack.Call(3, 1);
            known.Metatable = luaL_ref(stack.L, Registry);
        }
        _shown[type] = known;
        return known.Metatable;
    }

    public void Clear()
    {
        _all.Clear();
        _known.Clear();
        _shown.Clear();
        _byTable.Clear();
        _preloaded.Clear();
    }

    /// <summary>
    /// The type whose members scripts see on an object: its nearest bound base. Without one, plain data shows its own members:
    /// collections, delegates, and structs other than the runtime's. Streams show <see cref="StreamMembers"/>. Everything else shows only
    /// its root class, which keeps scripts away from reflection and sockets.
    /// </summary>
    Type ShownFor(Type type)
    {
        if (s_answers.Contains(type)) return type;
        if (type.IsSubclassOf(typeof(Stream))) return typeof(Stream);
        for (var candidate = type; candidate != null; candidate = candidate.BaseType)
            if (IsBound(candidate)) return candidate;
        var isData = type.IsSZArray || type.IsSubclassOf(typeof(Delegate)) || IsIn(type, "System.Collections")
            || (type.IsValueType && !IsIn(type, "System"));
        if (isData) return type;
        return type.IsSubclassOf(typeof(EngineObject)) ? typeof(EngineObject) : typeof(object);
    }

    static bool IsIn(Type type, string space) => $"{type.Namespace}.".StartsWith(space + ".", StringComparison.Ordinal);

    /// <summary>Binds a preloaded type as a side effect.</summary>
    bool IsBound(Type type)
    {
        if (_preloaded.TryGetValue(type, out var entry)) entry.Scope.BindType(entry.Name, type);
        return _known.TryGetValue(type, out var known) && known.IsBound;
    }

    Known Know(Type type)
    {
        if (_known.TryGetValue(type, out var known)) return known;
        known = new(type, _all.Count);
        _known[type] = known;
        _all.Add(known);
        return known;
    }

    /// <summary>Turns the table on top of the stack into the type's table, and leaves it there.</summary>
    void MakeTable(LuaStack stack, Known known)
    {
        stack.PushKept(_makeClass);
        stack.PushCopy(-2);
        stack.Push(known.Number);
        stack.Call(2, 0);
        known.Table = stack.Keep(-1);
        _byTable[stack.AddressAt(-1)] = known.Type;
    }

    /// <summary>
    /// The member look-up for Members.lua. Takes a type's number, a key and the purpose. Returns the unwrapped function, its kind and its
    /// result count, or nil and the reason.
    /// </summary>
    int Find(LuaStack stack)
    {
        var known = _all[stack.Get<int>(1)];
        var purpose = stack.Get<Purpose>(3);
        var name = stack.TypeAt(2) == LuaType.String ? stack.Get<string>(2) : Member.Indexer;
        var isStatic = purpose >= Purpose.ReadStatic;
        var writes = purpose is Purpose.Write or Purpose.WriteStatic;
        var fullName = name == Member.Constructor ? known.Name : $"{known.Name}.{name}";
        if (Reached(writes) is { } member)
        {
            stack.State.PushUnwrapped(stack, new Call(member.Overloads, fullName).Run, fullName);
            stack.Push((int)member.Kind);
            stack.Push(member.ResultCount);
            return 3;
        }
        stack.PushNil();
        stack.Push(name == Member.Constructor ? $"{known.Name} has no constructor"
            : Reached(!writes) != null ? $"{fullName} can't be {(writes ? "written" : "read")}"
            : $"{known.Name} has no {(isStatic ? "static " : "")}member {name}");
        return 2;

        Member? Reached(bool writing)
        {
            var found = Member.Find(known.Type, name, writing);
            return found != null && found.IsReached(isStatic) && !IsLeftOut(known.Type, name) ? found : null;
        }
    }

    bool IsLeftOut(Type type, string name)
    {
        // A member that is left out can't be reached by the name of its accessor either.
        var plain = name.Split('_', 2) is ["get" or "set" or "add" or "remove", var rest] ? rest : name;
        for (var owner = type; owner != null; owner = owner.BaseType)
            if (_known.TryGetValue(owner, out var known) && (known.LeftOut.Contains(name) || known.LeftOut.Contains(plain))) return true;
        return false;
    }

    static int ToText(LuaStack stack)
    {
        stack.Push(stack.State.Objects.At(stack, 1)?.ToString() ?? stack.KindAt(1));
        return 1;
    }

    static int AreEqual(LuaStack stack)
    {
        stack.Push(Equals(stack.State.Objects.At(stack, 1), stack.State.Objects.At(stack, 2)));
        return 1;
    }
}
