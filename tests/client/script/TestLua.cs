/*
 * Builds a bare Lua state for tests that need no game. Start puts the base scripts into
 * package.preload before it runs the start script, so require finds them without a file search,
 * and Eval runs code in that state and returns its results as text.
 */
using System.IO;
using System.Text;
using Scripting;

namespace Tests;

/// <summary>A Lua state with the base files, without a package.</summary>
static class TestLua
{
    public static LuaState Start()
    {
        var lua = new LuaState();
        using var preload = lua.GetTable("package.preload")!;
        foreach (var (name, bytes) in BaseScripts.All)
        {
            using var chunk = lua.Load(bytes, "@" + name);
            preload[Path.GetFileNameWithoutExtension(name)] = chunk;
        }
        lua.DoBytes(BaseScripts.All[LuaFiles.StartScript], "@" + LuaFiles.StartScript);
        lua.Start();
        return lua;
    }

    /// <summary>The results of the chunk, "test", as texts with ", " between them.</summary>
    public static string Eval(this LuaState lua, string code)
    {
        using var chunk = lua.Load(Encoding.UTF8.GetBytes(code), "=test");
        // The code runs inside this chunk, so its results never pass through C#. select("#")
        // counts nils, and the inner parentheses keep one value per step.
        using var show = lua.Load("""
            local function show(...)
              local texts = {}
              for i = 1, select("#", ...) do texts[i] = tostring((select(i, ...))) end
              return table.concat(texts, ", ")
            end
            return show((...)())
            """u8, "=show");
        return show.Invoke<string, LuaFunction>(chunk) ?? "";
    }
}
