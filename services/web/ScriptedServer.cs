using System;
using System.Collections.Concurrent;
using System.IO;
using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using System.Text;
using System.Threading;
using System.Threading.Tasks;

namespace Services;

/// <summary>An HTTP server on this machine whose answers are written out byte by byte, so that anything can be wrong with them.</summary>
public sealed class ScriptedServer : IDisposable
{
    readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    readonly CancellationTokenSource _stop = new();
    readonly Func<string, Stream, CancellationToken, Task> _answer;
    readonly Task<SslStreamCertificateContext>? _certificate;

    /// <param name="answer">Gets a request as text, head and body, and writes all that goes back; then the connection is closed.</param>
    /// <param name="certificate">Makes all connections secure ones.</param>
    public ScriptedServer(Func<string, Stream, CancellationToken, Task> answer, X509Certificate2? certificate = null)
    {
        _answer = answer;
        // Once, or every connection would search the machine's stores for its chain. That takes longer than all else here.
        if (certificate is not null) _certificate = Task.Run(() => SslStreamCertificateContext.Create(certificate, null, offline: true));
        _listener.Start();
        Address = $"{(certificate is null ? "http" : "https")}://127.0.0.1:{((IPEndPoint)_listener.LocalEndpoint).Port}/";
        Task.Run(Accept);
    }

    public string Address { get; }

    /// <summary>All requests, in their order.</summary>
    public ConcurrentQueue<string> Requests { get; } = [];

    /// <summary>A self-signed one, for this machine and a day. Its key is never on a disk.</summary>
    public static X509Certificate2 MakeCertificate()
    {
        using var key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        return new CertificateRequest("CN=localhost", key, HashAlgorithmName.SHA256)
            .CreateSelfSigned(DateTimeOffset.Now.AddHours(-1), DateTimeOffset.Now.AddDays(1));
    }

    public void Dispose()
    {
        _stop.Cancel();
        _listener.Dispose();
    }

    async Task Accept()
    {
        while (!_stop.IsCancellationRequested)
        {
            var client = await _listener.AcceptTcpClientAsync(_stop.Token);
            _ = Serve(client);
        }
    }

    async Task Serve(TcpClient client)
    {
        using (client)
        {
            client.NoDelay = true;
            Stream stream = client.GetStream();
            if (_certificate is not null)
            {
                var secure = new SslStream(stream);
                var options = new SslServerAuthenticationOptions { ServerCertificateContext = await _certificate };
                await secure.AuthenticateAsServerAsync(options, _stop.Token);
                stream = secure;
            }
            if (await Read(stream) is not { } request) return;
            Requests.Enqueue(request);
            await _answer(request, stream, _stop.Token);
        }
    }

    /// <summary>The head, and as many bytes behind it as it announces. Null when the client disconnects before.</summary>
    async Task<string?> Read(Stream stream)
    {
        var (read, buffer) = (new MemoryStream(), new byte[4096]);
        while (!IsWhole(read.GetBuffer().AsSpan(0, (int)read.Length)))
        {
            var count = await stream.ReadAsync(buffer, _stop.Token);
            if (count == 0) return null;
            read.Write(buffer, 0, count);
        }
        return Encoding.UTF8.GetString(read.ToArray());
    }

    static bool IsWhole(ReadOnlySpan<byte> read)
    {
        var head = read.IndexOf("\r\n\r\n"u8) + 4;
        if (head < 4) return false;
        var length = new HttpRequest(Encoding.UTF8.GetString(read[..head])).Header("Content-Length");
        return !long.TryParse(length, out var body) || read.Length - head >= body;
    }
}
