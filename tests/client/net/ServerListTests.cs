/*
 * Checks how ServerConfig reads its lists of end points and picks one, and how ServerListInstance
 * keeps the servers and the choice among them. An end point is host:port, and semicolons part
 * several of them. The pick is made when host or port is first read and stays from then on. Tests
 * that need the log or the list's lifetime run inside a TestGame.
 */
using System;
using System.Linq;
using Engine;
using KZ;
using Xunit;

namespace Tests;

public class ServerListTests
{
    /// <summary>
    /// An end point needs exactly one colon, so "::1:8760" is refused. "a;b:2;" logs two errors,
    /// one for "a" and one for the empty piece after the last semicolon. With none left the host is
    /// empty and the port -1.
    /// </summary>
    [Theory]
    [InlineData("a:1", "a", 1, 0)]
    [InlineData("", "", -1, 1)]
    [InlineData("::1:8760", "", -1, 1)]
    [InlineData("a;b:2;", "b", 2, 2)]
    public void Malformed_end_points_are_logged_and_skipped(string chat, string host, int port, int errors)
    {
        using var game = new TestGame();
        var server = Server("login:7", chat);
        Assert.Equal(("login", 7, host, port), (server.loginHost, server.loginPort, server.chatHost, server.chatPort));
        Assert.Equal(errors,
            game.Log.Count(line => line.Kind == LogKind.Error && line.Text.Contains($"unkown error in server url {chat}<")));
    }

    /// <summary>
    /// A port that is no number isn't skipped like a malformed end point, it throws.
    /// </summary>
    [Fact]
    public void A_port_must_be_a_number() => Assert.Throws<FormatException>(() => Server("a:http", "a:1"));

    [Fact]
    public void Any_end_point_may_be_picked_and_is_then_kept()
    {
        // With 200 picks among three end points, the chance that one is never picked is
        // practically nil.
        var servers = Enumerable.Range(0, 200).Select(_ => Server("a:1;b:2;c:3", "a:1")).ToList();
        var picked = servers.ConvertAll(server => $"{server.loginHost}{server.loginPort}");
        Assert.Equal(["a1", "b2", "c3"], picked.Distinct().Order());
        // The hosts were read above, so the added end point must not change the pick.
        servers.ForEach(server => server.AddLoginInstance(new() { Host = "d", Port = 4 }));
        Assert.Equal(picked, servers.Select(server => $"{server.loginHost}{server.loginPort}"));
    }

    [Fact]
    public void An_end_point_that_comes_after_the_first_read_is_picked()
    {
        var server = new ServerConfig();
        // Reading before there is an end point gives -1, and that empty result must not be kept as
        // the pick.
        Assert.Equal(-1, server.chatPort);
        server.AddChatInstance(new() { Host = "late", Port = 5 });
        Assert.Equal(("late", 5), (server.chatHost, server.chatPort));
    }

    [Fact]
    public void The_choice_outlasts_the_list_but_not_the_run()
    {
        using (new TestGame())
        {
            // The second call must not double the list, which still has 14 servers.
            ServerListInstance.InitList();
            ServerListInstance.InitList();
            Assert.Equal(Enumerable.Repeat(("127.0.0.1", 8600, 8760), 14),
                ServerListInstance.CurrentServerList.Select(s => (s.loginHost, s.loginPort, s.chatPort)));
            var chosen = ServerListInstance.GetServerByServerName("开发1服")!;
            Assert.Same(ServerListInstance.CurrentServerList[2], chosen);
            Assert.Equal((0, 1, 3), (chosen.loginStatus, chosen.loginMark, chosen.serverGroup));
            ServerListInstance.SelectServerConfig(chosen);
            ServerListInstance.ClearList();
            Assert.Same(chosen, ServerListInstance.currentSelectedServerConfig);
            ServerListInstance.AddServerConfig(Server("a:1", "a:1"));
            // The helper names the server "North", so this shows that case counts in the lookup.
            Assert.Null(ServerListInstance.GetServerByServerName("NORTH"));
        }
        // Disposing of the game empties the list and drops the choice, so the next run starts
        // without them.
        Assert.Equal((0, null), (ServerListInstance.CurrentServerList.Count, ServerListInstance.currentSelectedServerConfig));
    }

    static ServerConfig Server(string login, string chat) => ServerConfig.CreateSimpleServerConfig("North", login, chat, 0, 0, 0, "");
}
