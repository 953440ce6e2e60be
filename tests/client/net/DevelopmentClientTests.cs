/*
 * Runs the two development clients, KZVeltraNetworkMgr and ____Mgr, against servers on the local
 * machine. Connections change in the background, so the tests poll with Talk.Until or block on the
 * socket. Both clients work in a game with Debug set and must do nothing in one without it.
 */
using System;
using System.Linq;
using System.Net;
using System.Net.Sockets;
using System.Text;
using Engine;
using KZ;
using Message;
using Services;
using Xunit;

namespace Tests;

public sealed class DevelopmentClientTests
{
    static KZVeltraNetworkMgr Manager => KZVeltraNetworkMgr.getInstance;

    [Fact]
    public void Starting_again_replaces_the_connection()
    {
        using var game = new TestGame(o => o with { Debug = true });
        using var server = GameServer.Start(0, 0);
        Deployment.Current = new() { DevelopmentServer = $"127.0.0.1:{server.LoginEndPoint.Port}" };
        Manager.StartNetwork();
        Assert.True(Talk.Until(() => Manager.IsConnected));
        Manager.StartNetwork();
        // The old connection is given up at once, before the new one stands. The next check also
        // waits until the server has just one connection left.
        Assert.False(Manager.IsConnected);
        Assert.True(Talk.Until(() => Manager.IsConnected && server.OpenConnections == 1));
        server.Dispose();
        Assert.True(Talk.Until(() => !Manager.IsConnected));
    }

    [Fact]
    public void A_new_name_goes_into_the_properties_that_the_server_has_sent()
    {
        using var game = new TestGame();
        int events = 0;
        KZSysEventMgr.RegEvent(KZSysEventType.USER_INFO_FETECHED, _ => events++);
        Manager.OnGetPorpsResult(new() { Props = new() { Props = new() { ["name"] = "Ann", ["level"] = "3" } } });
        KZMsgFunc.SendSetName("Bea");
        // The rename replaces one entry in the stored properties and keeps the others, without a
        // further result from the server.
        Assert.Equal(new() { ["name"] = "Bea", ["level"] = "3" }, KZVeltraSharedData.getInstance.netProps!.Props);
        // A result without properties clears the stored ones.
        Manager.OnGetPorpsResult(new());
        Assert.Null(KZVeltraSharedData.getInstance.netProps);
        Assert.Equal(2, events);
    }

    [Fact]
    public void The_test_client_greets_whoever_sends_it_something()
    {
        using var game = new TestGame(o => o with { Debug = true });
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        // Constructing the object is enough to make it connect, so the instance is discarded.
        _ = new ____Mgr(((IPEndPoint)listener.LocalEndpoint).Port);
        using var stream = listener.AcceptTcpClient().GetStream();
        // If the greeting fails to come, the read ends with an error after 20 seconds and doesn't
        // hang.
        stream.ReadTimeout = 20_000;
        // "hello world" is 11 bytes long, and ReadExactly waits for all of them even if they
        // arrive in pieces.
        var greeting = new byte[11];
        for (int i = 0; i < 2; i++)
        {
            stream.WriteByte(0);
            stream.ReadExactly(greeting);
            Assert.Equal("hello world", Encoding.UTF8.GetString(greeting));
        }
        Game.End();
        Assert.Contains(game.Errors, text => text.Contains("SubThread finished"));
    }

    [Fact]
    public void The_test_client_ends_when_nobody_listens()
    {
        using var game = new TestGame(o => o with { Debug = true });
        int port;
        // The system picks a free port, and closing the listener leaves a port number on which
        // nobody listens.
        using (var listener = new TcpListener(IPAddress.Loopback, 0))
        {
            listener.Start();
            port = ((IPEndPoint)listener.LocalEndpoint).Port;
        }
        _ = new ____Mgr(port);
        Assert.True(Talk.Until(() =>
        {
            // The client logs from its own thread, so the log is locked while it is searched.
            lock (game.Log) return game.Errors.Any(text => text.Contains("SubThread finished"));
        }));
    }

    [Fact]
    public void A_release_build_starts_neither()
    {
        using var game = new TestGame();
        // An address is configured, so it isn't the lack of one that prevents the attempt.
        Deployment.Current = new() { DevelopmentServer = "127.0.0.1:1" };
        Manager.StartNetwork();
        ____Mgr.getInstance.InitSockets();
        Game.End();
        // Each of them logs its attempt to connect or its end.
        Assert.Empty(game.Log);
    }
}
