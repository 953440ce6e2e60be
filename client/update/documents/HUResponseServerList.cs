/*
 * Carries the server list as plain fields and turns an entry into a ServerConfig. ToConfig copies
 * the entry's values, then adds a login and a chat address only where EndPoint can split the text
 * into host and port.
 */
using System.Collections.Generic;
using Engine;

namespace KZ;

/// <summary>The game servers.</summary>
public sealed class HUResponseServerList
{
    public int status = -1;
    public string worldServer = "";
    public List<Server?>? serverGroup;

    public sealed class Server
    {
        public string serverName = "", upholdText = "";

        /// <summary>"host:port".</summary>
        public string loginServer = "", chatServer = "";

        public int masterStatus, serverStatus, serverMark, group;

        internal ServerConfig ToConfig()
        {
            var config = new ServerConfig
            {
                serverName = serverName,
                serverGroup = group,
                loginStatus = serverStatus,
                loginMark = serverMark,
                upholdText = upholdText,
            };
            if (EndPoint(loginServer) is { } login) config.AddLoginInstance(login);
            if (EndPoint(chatServer) is { } chat) config.AddChatInstance(chat);
            return config;
        }

        ServerConfig.ServerInstancePair? EndPoint(string text)
        {
            // Exactly one colon is required: "" and "a:1:2" give null without a log entry, "a:x"
            // gives null with an error, and "a:80" gives host "a" and port 80.
            if (text.Split(':') is not [var host, var port]) return null;
            if (int.TryParse(port, out int number)) return new() { Host = host, Port = number };
            Log.Error($"The server '{serverName}' has an end point whose port is no number: {text}");
            return null;
        }
    }
}
