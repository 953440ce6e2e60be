using System;
using System.IO;
using Engine;
using Veltra.Framework;
using Veltra.Framework.Lua;

namespace Tests;

/// <summary>A run with the whole script host, whose script files the test writes.</summary>
sealed class ScriptGame : IDisposable
{
    public ScriptGame(string? package = null, string? scene = null)
    {
        Game = new(options => options with { Package = package, Scene = scene });
        LuaLoader.Root = Root = Path.Combine(Game.Folder, "root");
        VeltraFramework.Start();
    }

    public static LuaScriptMgr Host => LuaScriptMgr.Instance;

    public TestGame Game { get; }
    public string Root { get; }

    public string[] Errors => Game.Errors;

    /// <summary>A file, by its path below "Assets".</summary>
    public string this[string path]
    {
        set
        {
            var file = Path.GetFullPath(Path.Combine(Root, "Assets", path));
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            File.WriteAllText(file, value);
        }
    }

    /// <summary>Starts the script host as the launcher does.</summary>
    public ScriptGame Start(string requireList = "")
    {
        this["Veltra/Lua/Framework/RequireList.lua"] = requireList;
        try
        {
            Host.PreInit();
            Host.Init();
            Host.Start();
            return this;
        }
        catch
        {
            // The caller gets no object to dispose, and the next test needs the engine.
            Dispose();
            throw;
        }
    }

    public string Eval(string code) => Host.luaState!.Eval(code);

    public void Dispose()
    {
        if (Directory.Exists(Game.Folder)) Game.Dispose();
    }
}
