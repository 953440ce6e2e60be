using System;
using System.Collections.Generic;

namespace KZ;

/// <summary>
/// A game server that the player can choose. One login and one chat end point are picked at random on first use and then kept.
/// While there is no end point, the host is "" and the port -1.
/// </summary>
public sealed class ServerConfig
{
    public string serverName = "", upholdText = "";
    public int serverGroup, loginMark;

    /// <summary>How full it is, from 0 to 2.</summary>
    public int loginStatus;

    readonly List<ServerInstancePair> _loginInstances = [], _chatInstances = [];
    ServerInstancePair? _login, _chat;

    public string loginHost => Login?.Host ?? "";
    public int loginPort => Login?.Port ?? -1;
    public string chatHost => Chat?.Host ?? "";
    public int chatPort => Chat?.Port ?? -1;

    ServerInstancePair? Login => _login ??= Pick(_loginInstances);
    ServerInstancePair? Chat => _chat ??= Pick(_chatInstances);

    /// <summary>
    /// End points are written "host:port;host:port". A malformed one is logged and skipped; a port that isn't a number throws.
    /// </summary>
    public static ServerConfig CreateSimpleServerConfig(string serverName, string loginStrs, string chatStr,
        int loginStatus, int mark, int group, string upholdText)
    {
        var server = new ServerConfig
        {
            serverName = serverName,
            loginStatus = loginStatus,
            loginMark = mark,
            serverGroup = group,
            upholdText = upholdText,
        };
        Parse(loginStrs, server._loginInstances);
        Parse(chatStr, server._chatInstances);
        return server;
    }

    public void AddLoginInstance(ServerInstancePair pair) => _loginInstances.Add(pair);

    public void AddChatInstance(ServerInstancePair pair) => _chatInstances.Add(pair);

    static void Parse(string text, List<ServerInstancePair> into)
    {
        foreach (string piece in text.Split(';'))
        {
            if (piece.Split(':') is [var host, var port]) into.Add(new() { Host = host, Port = ConvertHelper.AToI(port) });
            else Logger.LogErr("unkown error in server url " + text);
        }
    }

    static ServerInstancePair? Pick(List<ServerInstancePair> pairs) => pairs.Count == 0 ? null : pairs[Random.Shared.Next(pairs.Count)];

    public sealed class ServerInstancePair
    {
        public string Host = "";
        public int Port;
    }
}
