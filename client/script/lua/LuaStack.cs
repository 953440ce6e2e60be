using System;
using System.Buffers;
using System.Globalization;
using System.Runtime.CompilerServices;
using System.Text;
using static Scripting.LuaApi;

namespace Scripting;

/// <summary>The stack of one coroutine. No method here raises a Lua error; failures are C# exceptions.</summary>
readonly unsafe struct LuaStack(LuaState state, nint pointer)
{
    const int PromisedSlots = 20;

    public readonly LuaState State = state;
    public readonly nint L = pointer;

    public int Top
    {
        get => lua_gettop(L);
        set => lua_settop(L, value);
    }

    public void Pop(int count = 1) => lua_settop(L, -count - 1);

    /// <summary>Converts a relative index to an absolute one, which stays valid while values are pushed.</summary>
    public int Fixed(int index) => index is < 0 and > Registry ? Top + index + 1 : index;

    public void Reserve(int slots)
    {
        if (Top + slots > PromisedSlots) Probe(slots);
    }

    public LuaType TypeAt(int index) => lua_type(L, index);

    public T Get<T>(int index)
    {
        index = Fixed(index);
        var crossing = Crossing<T>.Instance;
        return crossing.Fit(this, index) >= 0 ? crossing.Take(this, index) : throw BadArgument(index, crossing.Expected);
    }

    /// <summary>As in a Lua condition: false for nil and false only.</summary>
    public bool IsTrue(int index) => lua_toboolean(L, index) != 0;

    /// <summary>A number, or the one that Lua reads in a string; null for any other value.</summary>
    public double? NumberAt(int index)
    {
        int isNumber;
        var number = lua_tonumberx(L, index, &isNumber);
        return isNumber != 0 ? number : null;
    }

    /// <summary>The bytes of a string in Lua's own memory, valid while the string stays on the stack.</summary>
    public ReadOnlySpan<byte> Bytes(int index)
    {
        if (TypeAt(index) != LuaType.String) throw BadArgument(index, "string");
        nint length;
        var bytes = lua_tolstring(L, index, &length);
        return new(bytes, (int)length);
    }

    /// <summary>A string or a number as text; for any other value, the name of its kind.</summary>
    public string ToText(int index) => TypeAt(index) switch
    {
        LuaType.String => Encoding.UTF8.GetString(Bytes(index)),
        LuaType.Number => lua_tonumber(L, index).ToString(CultureInfo.InvariantCulture),
        _ => KindAt(index),
    };

    /// <summary>The kind of the value at that index, in words for an error message.</summary>
    public string KindAt(int index) => TypeAt(index) switch
    {
        LuaType.None => "no value",
        LuaType.Long => "longnumber",
        LuaType.Userdata when State.Objects.Describe(this, index) is { } description => description,
        LuaType.Table when State.Values.KindAt(this, index) is { } value => value.Expected,
        var type => type.ToString().ToLowerInvariant(),
    };

    public nint AddressAt(int index) => (nint)lua_topointer(L, index);

    public void Push<T>(T value) => Crossing<T>.Instance.Push(this, value);

    public void PushNil() => lua_pushnil(L);

    public void PushCopy(int index) => lua_pushvalue(L, index);

    /// <summary>Pops the value on top and stores it at that index of the stack.</summary>
    public void Replace(int index) => lua_replace(L, index);

    public void PushBytes(ReadOnlySpan<byte> bytes)
    {
        fixed (byte* first = bytes) lua_pushlstring(L, first, bytes.Length);
    }

    [SkipLocalsInit]
    public void PushText(ReadOnlySpan<char> text)
    {
        const int small = 128;
        var rented = text.Length <= small ? null : ArrayPool<byte>.Shared.Rent(Encoding.UTF8.GetByteCount(text));
        Span<byte> bytes = rented ?? stackalloc byte[small * 3];
        PushBytes(bytes[..Encoding.UTF8.GetBytes(text, bytes)]);
        if (rented != null) ArrayPool<byte>.Shared.Return(rented);
    }

    /// <summary>Pushes a longnumber, however small the value.</summary>
    public void PushLong(long value, bool unsigned = false)
    {
        PushKept(State.Border.NewLong);
        Push(unsigned);
        Call(1, 1);
        *(long*)AddressAt(-1) = value;
    }

    /// <summary>Stores the value in the registry and returns its reference.</summary>
    public int Keep(int index)
    {
        PushCopy(index);
        return luaL_ref(L, Registry);
    }

    /// <summary>Stores a field of the table on top in the registry, and returns its reference.</summary>
    public int KeepField(ReadOnlySpan<byte> key)
    {
        RawGet(-1, key);
        return luaL_ref(L, Registry);
    }

    public void PushKept(int reference) => lua_rawgeti(L, Registry, reference);

    public void NewTable(int array = 0, int fields = 0) => lua_createtable(L, array, fields);

    /// <summary>The length of a table or a string; 0 for any other value.</summary>
    public int Length(int index) => TypeAt(index) is LuaType.Table or LuaType.String ? (int)lua_objlen(L, index) : 0;

    /// <summary>Replaces the key on top by its value.</summary>
    public LuaType RawGet(int table)
    {
        lua_rawget(L, Table(table));
        return TypeAt(-1);
    }

    public LuaType RawGet(int table, int key)
    {
        lua_rawgeti(L, Table(table), key);
        return TypeAt(-1);
    }

    public LuaType RawGet(int table, ReadOnlySpan<byte> key)
    {
        table = Fixed(table);
        PushBytes(key);
        return RawGet(table);
    }

    /// <summary>Pops a value and the key beneath it.</summary>
    public void RawSet(int table)
    {
        var key = TypeAt(-2);
        if (key == LuaType.Nil || (key == LuaType.Number && double.IsNaN(lua_tonumber(L, -2))))
            throw new LuaException("table index is nil or NaN");
        lua_rawset(L, Table(table));
    }

    public void RawSet(int table, int key) => lua_rawseti(L, Table(table), key);

    public void RawSet(int table, ReadOnlySpan<byte> key)
    {
        table = Fixed(table);
        PushBytes(key);
        lua_insert(L, -2);
        lua_rawset(L, Table(table));
    }

    public void CopyPairs(int from, int into)
    {
        for (PushNil(); Next(from); Pop())
        {
            PushCopy(-2);
            PushCopy(-2);
            RawSet(into);
        }
    }

    /// <summary>
    /// Replaces the key on top by the next key and its value, or pops it at the end. No keys may be added during the iteration.
    /// </summary>
    public bool Next(int table) => lua_next(L, Table(table)) != 0;

    /// <summary>Calls one of the bridge's own Lua functions, whose errors need no traceback.</summary>
    public void Call(int arguments, int results)
    {
        if (lua_pcall(L, arguments, results, 0) == 0) return;
        var text = ToText(-1);
        Pop();
        throw new LuaException(text);
    }

    // lua_checkstack raises an error near the stack's limit, so the stack is grown in a protected call instead.
    void Probe(int slots)
    {
        PushKept(State.Border.Probe);
        Push(slots + PromisedSlots);
        Call(1, 0);
    }

    int Table(int index) => TypeAt(index) == LuaType.Table ? index : throw BadArgument(index, "table");

    LuaException BadArgument(int index, string expected) => new($"bad argument #{Fixed(index)} ({expected} expected, got {KindAt(index)})");
}
