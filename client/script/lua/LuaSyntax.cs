using System;
using System.Globalization;
using static Scripting.LuaApi;

namespace Scripting;

/// <summary>Compiles scripts without running them.</summary>
public static class LuaSyntax
{
    const string Chunk = "script";

    /// <summary>The first syntax error of a script, or null if it compiles.</summary>
    public static (int Line, string Reason)? FindError(byte[] source)
    {
        var pointer = luaL_newstate();
        if (pointer == 0) throw new LuaException("not enough memory for a Lua state");
        try
        {
            LuaState.PushChunk(new LuaStack(null!, pointer), source, "=" + Chunk, allowPrecompiled: true);
            return null;
        }
        catch (LuaException e)
        {
            // "script:12: '=' expected near 'x'". Precompiled code that doesn't fit has no line.
            return e.Text.Split(':', 3) is [Chunk, var line, var reason] && int.TryParse(line, CultureInfo.InvariantCulture, out var number)
                ? (number, reason.Trim())
                : (1, e.Text);
        }
        finally
        {
            lua_close(pointer);
        }
    }
}
