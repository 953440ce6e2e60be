using System;
using System.Collections.Generic;
using System.Net;
using System.Net.Sockets;
using System.Text;
using System.Threading;
using System.Threading.Tasks;
using Engine;
using Xunit;

namespace Tests;

public sealed class SocketLoopTests : IDisposable
{
    readonly SocketLoop _loop = new();
    readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    readonly Timer _limit;
    readonly List<string> _heard = [];

    public SocketLoopTests()
    {
        _listener.Start();
        _limit = new(_ => _loop.Stop(), null, 20_000, Timeout.Infinite);
    }

    int Port => ((IPEndPoint)_listener.LocalEndpoint).Port;

    public void Dispose()
    {
        _limit.Dispose();
        _listener.Dispose();
    }

    [Fact]
    public async Task All_that_happens_is_told_on_the_loops_thread()
    {
        var server = Task.Run(() =>
        {
            using var client = _listener.AcceptTcpClient();
            client.GetStream().ReadExactly(new byte[6]);
            client.GetStream().Write("back"u8);
        });
        int thread = Environment.CurrentManagedThreadId;
        int socket = Connect((error, id) =>
        {
            if (error != SocketError.Success)
            {
                _loop.Stop();
                return;
            }
            _loop.Send("one"u8.ToArray(), id);
            _loop.Send("two"u8.ToArray(), id);
        });
        _loop.Run();
        Assert.Equal(
            [
                $"Success {socket} {thread}", $"wrote one {socket} {thread}", $"wrote two {socket} {thread}",
                $"read back {socket} {thread}", $"ConnectionReset {socket} {thread}",
            ],
            _heard);
        await server;
    }

    [Fact]
    public void A_refused_connection_is_told_and_what_a_callback_throws_leaves_the_loop()
    {
        int port = Port;
        _listener.Stop();
        _loop.Connect("127.0.0.1", port, (_, _) => { }, (_, _) => { }, (error, _) => throw new InvalidOperationException(error.ToString()));
        Assert.Equal("ConnectionRefused", Assert.Throws<InvalidOperationException>(_loop.Run).Message);
    }

    int Connect(Action<SocketError, int> status) => _loop.Connect("127.0.0.1", Port,
        (bytes, id) => Hear("read " + Encoding.UTF8.GetString(bytes.Span), id),
        (bytes, id) => Hear("wrote " + Encoding.UTF8.GetString(bytes.Span), id),
        (error, id) =>
        {
            Hear(error.ToString(), id);
            status(error, id);
        });

    void Hear(string what, int socket) => _heard.Add($"{what} {socket} {Environment.CurrentManagedThreadId}");
}
