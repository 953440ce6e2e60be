using System;
using System.Text;
using Engine;
using Scripting;

namespace Veltra.Framework.Lua;

public sealed partial class LuaScriptMgr
{
    /// <summary>A source of scripts that is tried first. When <paramref name="found"/> is false, the files are searched.</summary>
    public delegate byte[]? LuaExternalLoader(string fileName, out bool found);

    /// <summary>The environment of modules that are required from now on; null unless the scripts have set one.</summary>
    LuaTable? _loaderEnv;

    /// <summary>Kept across restarts of the scripts.</summary>
    public static LuaExternalLoader? externalLoader { get; set; }

    /// <summary>Off by default, because Lua doesn't verify precompiled chunks: a crafted one can take over the process.</summary>
    static bool AllowsPrecompiled => bool.TryParse(Settings.Get("Scripts.AllowPrecompiled"), out var allowed) && allowed;

    /// <summary>Runs a whole script file.</summary>
    public static void _DoFile_B(LuaState state, string fileName)
    {
        var bytes = AskExternalLoader(fileName, out var found);
        if (!found)
        {
            Log.Line($"lua loader func {fileName} found:{false}");
            state.DoFile(fileName);
            return;
        }
        if (bytes is null)
            throw new LuaException($"cannot open {fileName}: in external loader{LuaFiles.Instance.NotFoundText(fileName)}");
        var debuggedFile = LuaConst.openZbsDebugger ? LuaLoader._FindFile(fileName) : null;
        state.DoBytes(bytes, "@" + (debuggedFile ?? fileName), AllowsPrecompiled);
    }

    static void InitSearchPaths()
    {
        var files = new LuaLoader();
        var setting = SettingManager.Get<VeltraSetting>();
        string?[] patterns =
        [
            LuaFiles.Folder + "/Lua/?.lua", "Veltra/Lua/Framework/?.lua", "Veltra/Lua/Thrift/?.lua", "Veltra/Lua/Utils/?.lua",
            .. setting.GetSearchPaths(), setting.luaConfigPath, setting.luaThriftPath,
        ];
        foreach (var pattern in patterns)
            if (!string.IsNullOrEmpty(pattern)) files.AddSearchPath(pattern);
    }

    /// <summary>Inserts <see cref="Loader"/> as the second package loader, after that of the preloaded modules.</summary>
    void InitLoader(LuaState lua) => lua.GetFunction("table.insert")!.Call(lua.GetTable("package.loaders"), 2, lua.NewFunction(Loader));

    /// <summary>The loader for <c>require</c>. Returns the module's chunk, or a text that lists the places searched.</summary>
    int Loader(LuaStack stack)
    {
        var name = stack.Get<string>(1).Replace('.', '/');
        byte[]? bytes = null;
        try
        {
            bytes = AskExternalLoader(name, out var inStore);
            if (!inStore) bytes = LuaFiles.Instance.ReadFile(name);
            if (bytes is null)
            {
                stack.Push(LuaFiles.Instance.NotFoundText(name));
                return 1;
            }
            using var chunk = stack.State.Load(bytes, name, _loaderEnv, inStore && AllowsPrecompiled);
            stack.Push(chunk);
            return 1;
        }
        catch (Exception e)
        {
            KZ.Logger.LogErr(bytes is null ? $"{name}: {e}" : Encoding.UTF8.GetString(bytes));
            throw;
        }
    }

    int SetLoaderEnv(LuaStack stack)
    {
        if (stack.TypeAt(1) is not (LuaType.Table or LuaType.Nil)) return 0;
        if (_loaderEnv != null) _loaderEnv.Dispose();
        _loaderEnv = stack.Get<LuaTable?>(1);
        return 0;
    }

    /// <summary>The bytes of a file that isn't a script, which is searched in the same places; null when there is none.</summary>
    static byte[]? ReadData(string path)
    {
        var bytes = AskExternalLoader(path, out var found);
        return found ? bytes : LuaFiles.Instance.ReadData(path);
    }

    static byte[]? AskExternalLoader(string fileName, out bool found)
    {
        found = false;
        return externalLoader?.Invoke(fileName, out found);
    }
}
