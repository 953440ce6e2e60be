/*
 * Gives LuaStack and LuaState the raw C entry points they build on. A call works on one
 * coroutine's stack, named by its pointer, and takes its operands from that stack or by index.
 * Nothing is checked here: LuaStack tests types, reserves slots and turns failure codes into
 * exceptions before managed code goes on.
 */
using System.Runtime.InteropServices;

namespace Scripting;

/// <summary>
/// The native Lua library, without the functions that can raise a Lua error: an error that unwinds through managed frames ends the
/// process. Only functions that neither allocate nor call back may skip the GC transition.
/// </summary>
static unsafe class LuaApi
{
    /// <summary>
    /// The resolver in LuaLibraries compares against this exact name to supply its own handle; any
    /// other name falls back to the runtime's loader.
    /// </summary>
    public const string Library = "libluajit-5.1.so.2";
    /// <summary>
    /// Pseudo-indices, which name no stack slot. Upvalue n lies at Globals - n, so the first is
    /// -10003. LuaStack.Fixed leaves Registry and everything below it unchanged.
    /// </summary>
    public const int Registry = -10000, Globals = -10002, FirstUpvalue = -10003;

    [DllImport(Library)] public static extern nint luaL_newstate();
    [DllImport(Library)] public static extern void luaL_openlibs(nint l);
    [DllImport(Library)] public static extern void lua_close(nint l);
    /// <summary>
    /// Returns 0 on success. Otherwise one error value replaces the function and its arguments, and
    /// the caller has to pop it.
    /// </summary>
    [DllImport(Library)] public static extern int lua_pcall(nint l, int arguments, int results, int handler);
    [DllImport(Library)] public static extern int lua_gc(nint l, int what, int data);
    /// <summary>
    /// Pops the value it stores, which is why LuaStack.Keep pushes a copy first.
    /// </summary>
    [DllImport(Library)] public static extern int luaL_ref(nint l, int table);
    [DllImport(Library)] public static extern void luaL_unref(nint l, int table, int reference);
    /// <summary>
    /// Lua copies the bytes, so the caller's buffer need only stay pinned during the call.
    /// </summary>
    [DllImport(Library)] public static extern void lua_pushlstring(nint l, byte* bytes, nint length);
    [DllImport(Library)] public static extern void lua_pushlightuserdata(nint l, nint pointer);
    [DllImport(Library)] public static extern void lua_pushcclosure(nint l, nint function, int upvalues);
    [DllImport(Library)] public static extern void* lua_newuserdata(nint l, nint size);
    [DllImport(Library)] public static extern void lua_createtable(nint l, int array, int fields);
    /// <summary>
    /// Pops key and value. A nil or NaN key would raise an error, so LuaStack.RawSet rejects those
    /// before calling.
    /// </summary>
    [DllImport(Library)] public static extern void lua_rawset(nint l, int table);
    [DllImport(Library)] public static extern void lua_rawseti(nint l, int table, int key);
    [DllImport(Library)] public static extern int lua_next(nint l, int table);
    [DllImport(Library)] public static extern int lua_setmetatable(nint l, int index);
    [DllImport(Library)] public static extern int lua_setfenv(nint l, int index);

    [DllImport(Library)]
    public static extern int luaL_loadbufferx(nint l, byte* bytes, nint length,
        [MarshalAs(UnmanagedType.LPUTF8Str)] string name, [MarshalAs(UnmanagedType.LPUTF8Str)] string mode);

    [DllImport(Library), SuppressGCTransition] public static extern int lua_gettop(nint l);
    /// <summary>
    /// A negative top counts from the end: popping one value passes -2, popping three passes -4.
    /// </summary>
    [DllImport(Library), SuppressGCTransition] public static extern void lua_settop(nint l, int top);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_insert(nint l, int index);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_replace(nint l, int index);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_remove(nint l, int index);
    [DllImport(Library), SuppressGCTransition] public static extern LuaType lua_type(nint l, int index);
    [DllImport(Library), SuppressGCTransition] public static extern double lua_tonumber(nint l, int index);
    /// <summary>
    /// The flag separates a real 0 from a failed conversion, which also returns 0.
    /// </summary>
    [DllImport(Library), SuppressGCTransition] public static extern double lua_tonumberx(nint l, int index, int* isNumber);
    [DllImport(Library), SuppressGCTransition] public static extern int lua_toboolean(nint l, int index);
    [DllImport(Library), SuppressGCTransition] public static extern void* lua_touserdata(nint l, int index);
    /// <summary>
    /// Serves as identity when LuaReference compares values, and as the payload address that
    /// PushLong writes to.
    /// </summary>
    [DllImport(Library), SuppressGCTransition] public static extern void* lua_topointer(nint l, int index);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_pushnil(nint l);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_pushboolean(nint l, int value);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_pushnumber(nint l, double value);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_pushvalue(nint l, int index);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_rawget(nint l, int table);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_rawgeti(nint l, int table, int key);
    /// <summary>
    /// Returns 0 and pushes nothing when the value has no metatable, so pop only after a nonzero
    /// result.
    /// </summary>
    [DllImport(Library), SuppressGCTransition] public static extern int lua_getmetatable(nint l, int index);

    // Never call these two on a number: they would convert it to a string, which allocates.
    [DllImport(Library), SuppressGCTransition] public static extern byte* lua_tolstring(nint l, int index, nint* length);
    [DllImport(Library), SuppressGCTransition] public static extern nint lua_objlen(nint l, int index);
}
