using Scripting;

namespace Packer;

/// <summary>Puts the script host's own Lua files into the script store.</summary>
static class BaseScriptsStep
{
    [PackStep]
    static void Add(Pack pack)
    {
        foreach (var (name, bytes) in BaseScripts.All) pack.AddScript($"{LuaFiles.Folder}/Lua/{name}", bytes);
    }
}
