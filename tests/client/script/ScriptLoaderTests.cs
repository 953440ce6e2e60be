/*
 * Checks where require finds a module, which paths it refuses and how a failed load reaches the
 * script. A test writes files through the indexer of ScriptGame, sets LuaScriptMgr.externalLoader
 * where it wants a store, and then requires a module from Lua. The external loader is asked before
 * the search patterns. Lua keeps loaded modules in package.loaded, so a test that loads one name
 * twice clears that entry or starts another state.
 */
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text;
using KZ;
using Scripting;
using Veltra.Framework;
using Veltra.Framework.Lua;
using Xunit;

namespace Tests;

public class ScriptLoaderTests
{
    /// <summary>A module that returns where it was found and the name of its chunk.</summary>
    static string Module(string place) => $"return '{place} as ' .. debug.getinfo(1, 'S').source";

    /// <summary>
    /// The rows set neighbours in the search order against each other: Thrift comes before Utils,
    /// then Game, Config and Messages, and LuaHost comes before Framework. Dots in a name become
    /// slashes, so "x.lua" means x/lua.lua and not x.lua.
    /// </summary>
    [Theory]
    [InlineData("a.b", "a/b", "Veltra/Lua/Framework/a/b.lua", "store as a/b")]
    [InlineData("a.b", "", "Veltra/Lua/Utils/a/b.lua Veltra/Lua/Thrift/a/b.lua", "Veltra/Lua/Thrift/a/b.lua as a/b")]
    [InlineData("a", "", "Veltra/Lua/Framework/a.lua LuaHost/Lua/a.lua", "LuaHost/Lua/a.lua as a")]
    [InlineData("a", "", "Game/a.lua Veltra/Lua/Utils/a.lua", "Veltra/Lua/Utils/a.lua as a")]
    [InlineData("a", "", "Config/a.lua Game/a.lua", "Game/a.lua as a")]
    [InlineData("a", "", "a.lua Messages/a.lua Config/a.lua", "Config/a.lua as a")]
    [InlineData("a", "", "a.lua Messages/a.lua", "Messages/a.lua as a")]
    [InlineData("x.lua", "", "Game/x.lua Game/x/lua.lua", "Game/x/lua.lua as x/lua")]
    [InlineData("hollow", "", "Game/hollow.lua", "not found")]
    [InlineData("outside", "", "../../outside.lua", "not found")]
    public void A_module_comes_from_the_store_or_else_from_the_first_pattern_that_has_it(
        string module, string stored, string files, string expected)
    {
        using var game = new ScriptGame();
        var setting = SettingManager.Get<VeltraSetting>();
        // The absolute pattern counts from its Assets folder on, so it finds Game/a.lua under the
        // test's own root. The last pattern points out of the root and must find nothing.
        foreach (var pattern in new[] { @"C:\work\Assets\Game\?.lua", "Veltra/Lua/Utils/?.lua", "../../?.lua" })
            setting.GetSearchPaths().Add(pattern);
        setting.luaConfigPath = "Config/?.lua";
        setting.luaThriftPath = "Messages/?.lua";
        foreach (var file in files.Split(' ')) game[file] = Module(file);
        LuaScriptMgr.externalLoader = (string name, out bool found) =>
        {
            // "hollow" is claimed without any bytes. That ends the search, so Game/hollow.lua
            // isn't tried and the module counts as not found.
            found = name == stored || name == "hollow";
            return name == stored ? Encoding.UTF8.GetBytes(Module("store")) : null;
        };
        // select(2, ...) drops the status of pcall and leaves the module's value or the error
        // message, so one assertion serves hits and misses.
        Assert.Contains(expected, game.Start().Eval($"return select(2, pcall(require, '{module}'))"));
    }

    [Fact]
    public void No_name_leads_out_of_the_root()
    {
        using var game = new ScriptGame().Start();
        // root2 begins with the same letters as the root folder, so a comparison of bare prefixes
        // would let it through.
        game["../inside.lua"] = game["../../outside.lua"] = game["../../root2/outside.lua"] = "return 1";
        // This read shows that an absolute name without its extension works, so the nulls below
        // come from the place or form of the names and not from missing files.
        Assert.NotNull(LuaFiles.Instance.ReadFile(game.Root + "/inside"));
        string[] names =
        [
            game.Game.Folder + "/outside.lua", game.Root + "/../outside", game.Root + "2/outside",
            "../../outside", @"..\..\outside", "/a\0", "a\0", "",
        ];
        Assert.All(names, name => Assert.Null(LuaFiles.Instance.ReadFile(name)));
    }

    [Fact]
    public void What_cannot_be_loaded_is_an_error_of_the_requiring_script()
    {
        using var game = new ScriptGame().Start("function LuaGameAppStart() end");
        game["Veltra/Lua/Utils/broken.lua"] = "return +";
        LuaScriptMgr.externalLoader = (string name, out bool found) =>
        {
            found = name == "unreadable";
            return found ? throw new IOException("the disk is gone") : null;
        };

        // A module that is nowhere raises an error in the script but logs none, while a broken or
        // unreadable one does both. That makes two logged errors at the end.
        Assert.Contains("no file 'Veltra/Lua/Thrift/no/such.lua'", game.Eval("return pcall(require, 'no.such')"));
        Assert.Empty(game.Errors);
        Assert.Matches("^false, .*broken.*:1: unexpected symbol", game.Eval("return pcall(require, 'broken')"));
        Assert.Contains("return +", Assert.Single(game.Errors));
        Assert.Matches("^false, .*the disk is gone", game.Eval("return pcall(require, 'unreadable')"));
        Assert.Equal(2, game.Errors.Length);

        // With package.loaded cleared, require looks for a loader again and takes the preloaded
        // one before the broken file.
        game.Eval("package.preload.broken = function() return 'preloaded' end package.loaded.broken = nil");
        Assert.Equal("preloaded", game.Eval("return require 'broken'"));
    }

    [Theory]
    [InlineData(false, null, "cannot open RequireList.lua: No such file or directory\n\tno file 'LuaHost/Lua/RequireList.lua'")]
    [InlineData(true, null, "cannot open RequireList.lua: in external loader\n\tno file 'LuaHost/Lua/RequireList.lua'")]
    [InlineData(true, "\nerror('early')", "RequireList.lua:2: early")]
    public void A_start_script_that_fails_fails_the_start(bool known, string? text, string error)
    {
        using var game = new ScriptGame();
        ScriptGame.Host.Init();
        LuaScriptMgr.externalLoader = (string _, out bool found) =>
        {
            found = known;
            return known && text is not null ? Encoding.UTF8.GetBytes(text) : null;
        };
        Assert.StartsWith(error, Assert.Throws<LuaException>(ScriptGame.Host.Start).Message);
    }

    [Fact]
    public void The_loader_environment_holds_for_modules_until_it_is_taken_back_or_the_state_ends()
    {
        using var game = new ScriptGame().Start("Where = 'globals'");
        game["Veltra/Lua/Utils/where.lua"] = "Ran = Where return Where";
        // Clearing package.loaded makes the module run again, so its answer shows the environment
        // in force at that moment.
        string After(string argument) =>
            game.Eval($"LuaInternalFunction.SetLoaderEnv({argument}) package.loaded.where = nil return require 'where'");

        // A table replaces the environment and nil takes it back to the globals. The number 5 and
        // a missing argument change nothing, so "two" is answered three times in a row.
        Assert.Equal(["globals", "one", "two", "two", "two", "globals", "three"],
            new[] { "nil", "{ Where = 'one' }", "{ Where = 'two' }", "5", "", "nil", "{ Where = 'three' }" }.Select(After));
        game.Eval("Ran = nil");
        // The environment "three" is still set here, but a file run by _DoFile_B uses the globals,
        // so its Ran becomes visible to Eval.
        LuaScriptMgr._DoFile_B(ScriptGame.Host.luaState!, "where.lua");
        Assert.Equal("globals", game.Eval("return Ran"));

        // The weak table doesn't keep its entry alive, so the entry turns nil when the loader lets
        // go of the replaced environment.
        game.Eval("""
            Weak = setmetatable({ {} }, { __mode = 'v' })
            LuaInternalFunction.SetLoaderEnv(Weak[1])
            LuaInternalFunction.SetLoaderEnv({})
            """);
        ScriptGame.Host.luaState!.Collect();
        Assert.Equal("nil", game.Eval("collectgarbage() return Weak[1]"));
        ScriptGame.Host.ReStart();
        // The argument 5 sets nothing, so the answer shows that the restarted state didn't take
        // over the old environment.
        Assert.Equal("globals", After("5"));
    }

    [Theory]
    [InlineData("", "false")]
    [InlineData("Scripts.AllowPrecompiled = true", "true")]
    public void Precompiled_chunks_run_only_from_a_store_and_where_the_settings_allow_it(string setting, string runs)
    {
        using var content = new TemporaryContent { ["settings/game.txt"] = setting };
        content.Pack();
        using var game = new ScriptGame(content.Package).Start("function Dump() return string.dump(function() return 1 end) end");
        var chunk = ScriptGame.Host.GetLuaFunction("Dump")!.Invoke<byte[]>()!;
        File.WriteAllBytes(game.Root + "/Assets/Veltra/Lua/Framework/filed.lua", chunk);
        LuaScriptMgr.externalLoader = (string name, out bool found) => (found = name == "stored") ? chunk : null;
        // Both calls are cut to their status, the first by the value after it and the second by
        // its parentheses. The chunk in a plain file is refused under either setting.
        Assert.Equal($"{runs}, false", game.Eval("return pcall(require, 'stored'), (pcall(require, 'filed'))"));
    }

    [Fact]
    public void The_packed_store_comes_first_and_gives_way_to_the_files_while_it_is_damaged()
    {
        using var content = new TemporaryContent { ["settings/game.txt"] = "", ["scripts/ui/Main.lua"] = Module("store") };
        content.Pack();
        using var game = new ScriptGame(content.Package) { ["Veltra/Lua/Utils/ui/Main.lua"] = Module("file") };
        var store = LuaOrbFS.getInstance;
        List<string> answers = [];
        // Each launch ends with Dispose, so the next require can't be answered from
        // package.loaded.
        void Launch()
        {
            store.InitLuaOrbFS();
            answers.Add(game.Start().Eval("return require 'ui.Main'"));
            ScriptGame.Host.Dispose();
        }

        Launch();
        // false leaves the database file on disk, where the next line damages it and the files
        // answer instead. After true, the next InitLuaOrbFS gets a sound store again.
        store.ClearLuaOrbFS(false);
        File.WriteAllText(Directory.GetFiles(game.Game.Folder, "ORBFS_DB", SearchOption.AllDirectories).Single(), "<html>");
        Launch();
        store.ClearLuaOrbFS(true);
        Launch();
        Assert.Equal(["store as ui/Main", "file as ui/Main", "store as ui/Main"], answers);
    }
}
