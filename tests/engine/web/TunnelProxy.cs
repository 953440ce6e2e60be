using System;
using System.Collections.Concurrent;
using System.IO;
using System.Net;
using System.Net.Sockets;
using System.Text;
using System.Threading.Tasks;

namespace Tests.engine.web;

/// <summary>An HTTP proxy that only knows CONNECT.</summary>
sealed class TunnelProxy : IDisposable
{
    readonly TcpListener _listener = new(IPAddress.Loopback, 0);

    public TunnelProxy()
    {
        _listener.Start();
        Host = _listener.LocalEndpoint.ToString()!;
        Task.Run(async () =>
        {
            while (true)
            {
                var client = await _listener.AcceptTcpClientAsync();
                _ = Task.Run(() => Serve(client));
            }
        });
    }

    public string Host { get; }

    /// <summary>The header lines of all requests.</summary>
    public ConcurrentQueue<string> Requests { get; } = [];

    public void Dispose() => _listener.Dispose();

    async Task Serve(TcpClient client)
    {
        using var near = client.GetStream();
        var head = new StringBuilder();
        // Carriage returns are skipped, so that both kinds of line ends are read.
        while (!head.ToString().EndsWith("\n\n"))
        {
            if (near.ReadByte() is var letter && letter != '\r') head.Append((char)letter);
        }
        Requests.Enqueue(head.ToString());
        using var server = new TcpClient();
        await server.ConnectAsync(IPEndPoint.Parse(head.ToString().Split(' ')[1]));
        using var far = server.GetStream();
        near.Write("HTTP/1.1 200 Fine\r\n\r\n"u8);
        await Task.WhenAny(near.CopyToAsync(far), far.CopyToAsync(near));
    }
}
