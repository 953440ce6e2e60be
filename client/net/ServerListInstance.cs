using System.Collections.Generic;
using Engine;

namespace KZ;

/// <summary>The game servers to choose from, and the choice.</summary>
public static class ServerListInstance
{
    /// <summary>The preference in which the scripts remember the chosen server's name.</summary>
    public const string SELECTED_NAME_KEY = "_xxx_xselected_name";

    static readonly (string Name, int Status, int Mark)[] s_builtIn =
        [("大活动", 0, -1), ("外网测试服", 0, -1), ("开发1服", 0, 1), ("本地测试服", 2, -1), ("开发2服", 1, -1), ("开发3服", 1, -1), ("开发4服", 0, -1)];

    static ServerListInstance() => Game.Ended += static () =>
    {
        ClearList();
        SelectServerConfig(null);
    };

    public static readonly List<ServerConfig> s_ListServerConfigs = [];

    public static ServerConfig? s_selectServer;

    /// <summary>The list itself, not a copy.</summary>
    public static List<ServerConfig> CurrentServerList => s_ListServerConfigs;

    public static ServerConfig? currentSelectedServerConfig => s_selectServer;

    /// <summary>Adds the development servers, all on this machine. They are listed until the hot update brings the real ones.</summary>
    public static void InitList()
    {
        int group = 0;
        foreach (var (name, status, mark) in s_builtIn) _AddServer(name, "127.0.0.1", 8600, 8760, status, mark, ++group);
    }

    /// <summary>Keeps the selected server.</summary>
    public static void ClearList() => CurrentServerList.Clear();

    public static void AddServerConfig(ServerConfig entry) => CurrentServerList.Add(entry);

    public static void SelectServerConfig(ServerConfig? entry) => s_selectServer = entry;

    public static ServerConfig? GetServerByServerName(string name) => CurrentServerList.Find(server => server.serverName == name);

    public static void _AddServer(string name, string host, int loginPort, int chatPort, int loginStatus, int mark, int group) =>
        AddServerConfig(ServerConfig.CreateSimpleServerConfig(
            name, $"{host}:{loginPort}", $"{host}:{chatPort}", loginStatus, mark, group, ""));
}
