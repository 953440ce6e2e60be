using OrbFS;
using Veltra.Framework.Lua;

namespace KZ;

/// <summary>Makes the packed store the first source of scripts.</summary>
public sealed class LuaOrbFS : SingletonPtr<LuaOrbFS>
{
    /// <summary>Reloads the store's index. If there is none, the source of the scripts is left unchanged.</summary>
    public void InitLuaOrbFS()
    {
        OrbFSReader.GetInstance.InitReader();
        if (OrbFSReader.GetInstance.IsValid) LuaScriptMgr.externalLoader = TryLoadFromOrbFS;
    }

    /// <summary>Closes the store's files and, for a repair, deletes its index.</summary>
    public void ClearLuaOrbFS(bool isDelDB)
    {
        OrbFSReader.GetInstance.ClearOrbFSReader();
        if (isDelDB) OrbFSReader.GetInstance.ClearOrbFSDB();
    }

    public byte[]? TryLoadFromOrbFS(string path, out bool isFound)
    {
        isFound = false;
        return OrbFSReader.GetInstance is { IsValid: true } reader ? reader.GetFileContent(path, out isFound) : null;
    }
}
