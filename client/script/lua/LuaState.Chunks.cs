using System;
using System.Runtime.InteropServices;
using static Scripting.LuaApi;

namespace Scripting;

// Loading code into the state: chunks and native modules.
public sealed unsafe partial class LuaState
{
    public void DoBytes(byte[] source, string chunkName, bool allowPrecompiled = false)
    {
        using var visit = Visit();
        PushChunk(visit.Stack, source, chunkName, allowPrecompiled);
        visit.Call(results: 0);
    }

    public void DoFile(string fileName)
    {
        var files = LuaFiles.Instance;
        var source = files.ReadFile(fileName)
            ?? throw new LuaException($"cannot open {fileName}: No such file or directory{files.NotFoundText(fileName)}");
        DoBytes(source, "@" + fileName);
    }

    /// <summary>Compiles a chunk without running it; the exception carries the compiler's text.</summary>
    internal LuaFunction Load(ReadOnlySpan<byte> source, string chunkName, LuaTable? environment = null, bool allowPrecompiled = false)
    {
        using var visit = Visit();
        var stack = visit.Stack;
        PushChunk(stack, source, chunkName, allowPrecompiled);
        stack.Push(environment);
        if (stack.TypeAt(-1) == LuaType.Table) lua_setfenv(stack.L, visit.First);
        return new(stack, visit.First);
    }

    /// <summary>Opens a native module, so that <c>require</c> finds it. A null library means LuaJIT's own.</summary>
    internal void Open(string? library, string opener, string module)
    {
        using var open = GetOpener(library, opener);
        open.Call(module);
    }

    /// <summary>The function that opens a native module, in the form that <c>package.preload</c> expects.</summary>
    internal LuaFunction GetOpener(string? library, string opener)
    {
        var address = NativeLibrary.GetExport(LuaLibraries.Open(library ?? Library), opener);
        using var visit = Visit();
        visit.Stack.PushKept(Border.Opener);
        lua_pushcclosure(visit.Stack.L, address, 0);
        visit.Call(results: 1);
        return new(visit.Stack, -1);
    }

    internal static void PushChunk(LuaStack stack, ReadOnlySpan<byte> source, string chunkName, bool allowPrecompiled = false)
    {
        fixed (byte* first = source)
        {
            if (luaL_loadbufferx(stack.L, first, source.Length, chunkName, allowPrecompiled ? "bt" : "t") == 0) return;
        }
        var text = stack.ToText(-1);
        stack.Pop();
        throw new LuaException(text);
    }
}
