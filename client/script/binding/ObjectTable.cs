using System;
using System.Collections.Generic;
using Engine;
using static Scripting.LuaApi;

namespace Scripting;

/// <summary>
/// The host objects that scripts hold. In Lua each is a userdata that contains the number of its slot; the same object always maps to the
/// same userdata.
/// </summary>
sealed unsafe class ObjectTable
{
    /// <summary>The sweep for destroyed objects covers all slots within this many frames.</summary>
    const int WalkFrames = 64;

    /// <param name="Handle">The address of the userdata, which distinguishes it from any other that contains the same number.</param>
    record struct Slot(object? Object, nint Handle);

    /// <summary>Replaces a destroyed object, so that it can be garbage-collected while error messages can still name it.</summary>
    sealed record Remains(Type Type, string Name);

    readonly Dictionary<object, int> _numbers = new(ReferenceEqualityComparer.Instance);
    readonly Stack<int> _free = [];
    readonly int _handles;
    Slot[] _slots = new Slot[256];
    int _used = 1, _walked;

    public ObjectTable(LuaStack stack)
    {
        stack.NewTable();
        Notes = luaL_ref(stack.L, Registry);
        stack.NewTable();
        stack.NewTable();
        stack.Push("v");
        stack.RawSet(-2, "__mode"u8);
        lua_setmetatable(stack.L, -2);
        _handles = luaL_ref(stack.L, Registry);
    }

    /// <summary>The registry reference of the list to which Lua's finalizers append the handles that have become unused.</summary>
    public int Notes { get; }

    public int Count => _numbers.Count;

    /// <summary>Null for any other value, and for an object that has been destroyed.</summary>
    public object? At(LuaStack stack, int index) => Find(stack, index) is { } found && !IsDestroyed(found) ? found : null;

    /// <summary>The object at a stack index, unchecked. Call it only after <see cref="At"/> has returned one there.</summary>
    public object Held(LuaStack stack, int index) => _slots[*(int*)lua_touserdata(stack.L, index)].Object!;

    public bool IsDestroyed(LuaStack stack, int index) => Find(stack, index) is { } found && IsDestroyed(found);

    /// <summary>The object's description for an error message; null when the value isn't a host object.</summary>
    public string? Describe(LuaStack stack, int index) => Find(stack, index) switch
    {
        null => null,
        Remains remains => $"destroyed {remains.Type.Name} '{remains.Name}'",
        EngineObject o when !o => $"destroyed {o.GetType().Name} '{EngineObject.LastNameOf(o)}'",
        var other => other.GetType().Name,
    };

    public void Push(LuaStack stack, object value)
    {
        stack.PushKept(_handles);
        if (_numbers.TryGetValue(value, out var known))
        {
            lua_rawgeti(stack.L, -1, known);
            // Nil means that the userdata was collected and its slot isn't freed yet. That slot can't be reused, so take a new one.
            if (stack.TypeAt(-1) == LuaType.Nil) stack.Pop();
            else
            {
                lua_remove(stack.L, -2);
                return;
            }
        }
        PushNew(stack, value);
        lua_remove(stack.L, -2);
    }

    public void Collect(LuaStack stack)
    {
        stack.PushKept(Notes);
        for (var i = stack.Length(-1); i > 0; i--)
        {
            stack.RawGet(-1, i);
            var number = NumberAt(stack, -1);
            if (number > 0) Free(number);
            stack.Pop();
            stack.PushNil();
            stack.RawSet(-2, i);
        }
        stack.Pop();
        ForgetDestroyed();
    }

    public void Clear()
    {
        _slots = [];
        _used = 0;
        _numbers.Clear();
        _numbers.TrimExcess();
    }

    static bool IsDestroyed(object value) => value is Remains || !EngineObject.Exists(value);

    object? Find(LuaStack stack, int index) => _slots[NumberAt(stack, index)].Object;

    /// <summary>The slot number of the handle at that stack index; for any other value 0, whose slot is always empty.</summary>
    int NumberAt(LuaStack stack, int index)
    {
        if (stack.TypeAt(index) != LuaType.Userdata) return 0;
        var handle = (int*)lua_touserdata(stack.L, index);
        return (uint)*handle < (uint)_used && _slots[*handle].Handle == (nint)handle ? *handle : 0;
    }

    /// <summary>Expects the table of handles on top of the stack.</summary>
    void PushNew(LuaStack stack, object value)
    {
        var metatable = stack.State.Types.MetatableFor(stack, value.GetType());
        if (!_free.TryPop(out var number))
        {
            if (_used == _slots.Length) Array.Resize(ref _slots, _used * 2);
            number = _used++;
        }
        var handle = (int*)lua_newuserdata(stack.L, sizeof(int));
        *handle = number;
        _slots[number] = new(value, (nint)handle);
        _numbers[value] = number;
        stack.PushKept(metatable);
        lua_setmetatable(stack.L, -2);
        stack.PushCopy(-1);
        lua_rawseti(stack.L, -3, number);
    }

    void Free(int number)
    {
        Unlist(number);
        _slots[number] = default;
        _free.Push(number);
    }

    void Unlist(int number)
    {
        var value = _slots[number].Object!;
        if (_numbers.TryGetValue(value, out var current) && current == number) _numbers.Remove(value);
    }

    // Releases destroyed objects. A listener that refers to its own button forms a cycle through both heaps, which neither garbage
    // collector can free.
    void ForgetDestroyed()
    {
        for (var left = _used / WalkFrames + 1; left > 0; left--)
        {
            if (++_walked >= _used) _walked = 0;
            if (_slots[_walked].Object is not EngineObject o || o) continue;
            Unlist(_walked);
            _slots[_walked].Object = new Remains(o!.GetType(), EngineObject.LastNameOf(o));
        }
    }
}
