using System;
using System.Collections.Concurrent;
using System.IO;
using System.Security.Cryptography.X509Certificates;
using System.Threading;
using System.Threading.Tasks;

namespace Services;

/// <summary>All that the game expects of other machines, on free ports of this one, and as broken as its switches say.</summary>
public sealed class LocalServices : IDisposable
{
    readonly X509Certificate2 _certificate = ScriptedServer.MakeCertificate();
    readonly ScriptedServer _server;
    readonly UpdateService _update;
    volatile SwitchesInForce _switches = new(new());

    LocalServices(string contentFolder)
    {
        GameServer = GameServer.Start(0, 0);
        Operator = new OperatorService(this);
        _server = new ScriptedServer(Answer, _certificate);
        _update = new UpdateService(contentFolder, this);
    }

    /// <summary>"https://127.0.0.1:PORT/", which is also the operator service's.</summary>
    public string Address => _server.Address;

    /// <summary>The two base addresses of the update service, with '|' between them.</summary>
    public string UpdateAddresses => $"{Address}a/|{Address}b/";

    /// <summary>What the client pins. It is generated at each start.</summary>
    public string CertificatePem => _certificate.ExportCertificatePem();

    /// <summary>The one that the server list names.</summary>
    public GameServer GameServer { get; }

    public OperatorService Operator { get; }

    /// <summary>May be set at any time. "Once" and "the first N times" count from then on.</summary>
    public Switches Switches
    {
        get => _switches.Are;
        set => Interlocked.Exchange(ref _switches, new(value)).Replaced.SetResult();
    }

    /// <summary>Every request, in the order of their arrival.</summary>
    public ConcurrentQueue<Exchange> Served { get; } = [];

    /// <param name="contentFolder">As the packer writes it. It is read again for each request; what it lacks is treated as empty.</param>
    public static LocalServices Start(string contentFolder) =>
        Directory.Exists(contentFolder)
            ? new(contentFolder)
            : throw new DirectoryNotFoundException($"{contentFolder}: the update service's folder is missing");

    public void Dispose()
    {
        _server.Dispose();
        GameServer.Dispose();
    }

    /// <summary>Holds an answer back until the switches allow it.</summary>
    internal async Task Until(Func<Switches, bool> allows, CancellationToken stop)
    {
        for (var now = _switches; !allows(now.Are); now = _switches) await now.Replaced.Task.WaitAsync(stop);
    }

    Task Answer(string request, Stream stream, CancellationToken stop)
    {
        // A test that sees the request in the list and then sets other switches doesn't change its answer.
        var switches = _switches;
        var exchange = new Exchange(new HttpRequest(request), stream, stop);
        Served.Enqueue(exchange);
        return (exchange.Request.Method, exchange.Path.Split('/', 3)) switch
        {
            ("GET", ["", ("a" or "b") and var side, var name]) => _update.Answer(exchange, side, name, switches),
            ("POST", ["", "operator", var call]) => Operator.Answer(exchange, call),
            _ => exchange.Answer(404),
        };
    }
}
