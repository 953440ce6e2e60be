using System;
using System.Collections.Concurrent;
using System.Linq;
using System.Text;
using System.Threading;
using System.Threading.Tasks;
using Engine;
using Services;
using Xunit;

namespace Tests;

/// <summary>
/// A server whose answer is named by the first part of the path: "text/WORDS", "moved/PATH", "cut", "endless", "held/WORDS" (once
/// it is released) and "file". All else is not found.
/// </summary>
sealed class PathServer : IDisposable
{
    const string Fine = "HTTP/1.1 200 OK\r\nConnection: close\r\n";

    readonly ScriptedServer _server;
    readonly ConcurrentDictionary<string, TaskCompletionSource> _held = [];

    public PathServer() => _server = new(async (head, stream, stop) =>
    {
        var parts = Uri.UnescapeDataString(PathOf(head)).Split('?')[0].Split('/', 2);
        var (kind, rest) = (parts[0], parts.ElementAtOrDefault(1) ?? "");
        if (kind == "held") await Gate(rest).Task.WaitAsync(stop);
        await stream.WriteAsync(Encoding.UTF8.GetBytes(kind switch
        {
            "text" or "held" => $"{Fine}\r\n{rest}",
            "file" or "endless" => $"{Fine}\r\n",
            "cut" => $"{Fine}Content-Length: 9\r\n\r\nhalf",
            "moved" => $"HTTP/1.1 302 Found\r\nConnection: close\r\nLocation: /{rest}\r\n\r\n",
            _ => "HTTP/1.1 404 Not Found\r\nConnection: close\r\n\r\nan error page",
        }), stop);
        if (kind == "file") await stream.WriteAsync(File, stop);
        while (kind == "endless") await stream.WriteAsync(new byte[1 << 16], stop);
    });

    public byte[] File { get; set; } = [];

    /// <summary>The paths of all requests so far.</summary>
    public string[] Asked => [.. _server.Requests.Select(PathOf)];

    public string this[string path] => _server.Address + path;

    /// <summary>Plays frames without a length, so that no time-out ends, however long it takes.</summary>
    public static void PlayUntil(Func<bool> isSo) => Assert.True(SpinWait.SpinUntil(() =>
    {
        Game.Step(0);
        return isSo();
    }, TimeSpan.FromSeconds(20)));

    public void Release(string words) => Gate(words).SetResult();

    public void Dispose() => _server.Dispose();

    static string PathOf(string head) => head.Split(' ')[1][1..];

    TaskCompletionSource Gate(string words) => _held.GetOrAdd(words, static _ => new(TaskCreationOptions.RunContinuationsAsynchronously));
}
