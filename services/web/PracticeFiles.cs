using System;
using System.IO;
using System.Text;
using System.Threading;
using System.Threading.Tasks;

namespace Services;

/// <summary>Files to fetch in the gallery: a whole one, one that breaks off, and one from a server without a trusted certificate.</summary>
public static class PracticeFiles
{
    const int Length = 4_000_000, Piece = 50_000;
    const string Cut = "cut";

    /// <summary>They start when the addresses are first requested, and run until the process ends.</summary>
    static readonly ScriptedServer s_server = new(Answer), s_untrusted = new(Answer, ScriptedServer.MakeCertificate());

    public static (string Title, string Address)[] Offer() =>
        [("Whole file", s_server.Address), ("Cut file", s_server.Address + Cut), ("Untrusted server", s_untrusted.Address)];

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
