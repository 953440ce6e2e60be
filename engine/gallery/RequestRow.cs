using System;
using System.IO;
using System.Text;
using System.Threading;
using System.Threading.Tasks;

namespace Engine;

/// <summary>Fetches files from servers that it runs itself: a whole one, one that breaks off, and one from a server that nobody vouches for.</summary>
public sealed class RequestRow : MediaRow
{
    const int Length = 4_000_000, Piece = 50_000;
    const string Cut = "cut";

    static readonly Rect s_bar = new(2, 46, 500, 8);

    ScriptedServer? _server, _untrusted;
    WebRequest? _request;

    protected override void EnableStep() => (_server, _untrusted) = (new(Answer), new(Answer, ScriptedServer.MakeCertificate()));

    protected override void DisableStep()
    {
        _request?.Dispose();
        _server!.Dispose();
        _untrusted!.Dispose();
    }

    public override void Draw()
    {
        using (Gui.Row())
        {
            if (Gui.Button("Whole file")) Fetch(_server!.Address);
            if (Gui.Button("Cut file")) Fetch(_server!.Address + Cut);
            if (Gui.Button("Untrusted server")) Fetch(_untrusted!.Address);
        }
        if (_request is null) return;
        DrawBar(s_bar, _request.Progress, _request.IsNetworkError ? new(0.95f, 0.45f, 0.3f) : new(0.35f, 0.7f, 0.5f));
        Gui.Space(18);
        Say($"Status {_request.Status}    {_request.ReceivedBytes / 1000:N0} of {Length / 1000:N0} kB    {(_request.IsDone && _request.Error == "" ? "done" : _request.Error)}");
    }

    void Fetch(string address)
    {
        _request?.Dispose();
        _request = new(address) { SilenceTimeout = 5 };
        _request.Send();
    }

    /// <summary>Slow enough to be watched.</summary>
    static async Task Answer(string head, Stream stream, CancellationToken stop)
    {
        await stream.WriteAsync(Encoding.ASCII.GetBytes($"HTTP/1.1 200 OK\r\nContent-Length: {Length}\r\n\r\n"), stop);
        var sent = head.StartsWith("GET /" + Cut, StringComparison.Ordinal) ? Length * 2 / 3 : Length;
        for (; sent > 0; sent -= Piece)
        {
            await stream.WriteAsync(new byte[Piece], stop);
            await Task.Delay(20, stop);
        }
    }
}
