/*
 * Puts one NimboWebRequestImpl through downloads of eight bytes from a server that plays back
 * scripted answers. A test sets _answers, starts the downloader, usually through Run, and compares
 * the requests in Asked, the file in Stored and the error code. The main address ends in "a" and
 * the backup in "b", so "a a3" means a full request and then one from byte 3, both to the main
 * server. Answers are picked by the number of requests so far, so _answers must be set before the
 * first start.
 */
using System;
using System.IO;
using System.IO.Hashing;
using System.Linq;
using System.Text;
using System.Text.RegularExpressions;
using System.Threading;
using System.Threading.Tasks;
using Engine;
using Nimbo;
using Services;
using Xunit;
using static Tests.PathServer;

namespace Tests;

public sealed class ThreadDownloaderTests : IDisposable
{
    const string Content = "abcdefgh";

    readonly TestGame _game = new();
    readonly ScriptedServer _server;
    readonly NimboWebRequestImpl _downloader;

    /// <summary>
    /// The server's answers, in turn. Each is a status and a body: "206@3 de" begins at byte 3. A body that ends in "-" breaks off, and
    /// after "--" the connection stays open.
    /// </summary>
    string[] _answers = [];

    public ThreadDownloaderTests()
    {
        _server = new(async (_, stream, stop) =>
        {
            // The remainder makes the list start again at its end, so a single answer is repeated
            // for as long as requests come. "206@3 de" splits into "206", "3" and "de", and the
            // last part is the body.
            var answer = _answers[(_server!.Requests.Count - 1) % _answers.Length].Split(' ', '@');
            var range = answer.Length > 2 ? $"Content-Range: bytes {answer[1]}-7/8\r\n" : "";
            // Content-Length counts the dashes that are trimmed from the body: "abc-" announces
            // four bytes and sends three, which makes the answer break off.
            var head = $"HTTP/1.1 {answer[0]} X\r\n{range}Content-Length: {answer[^1].Length}\r\n\r\n";
            await stream.WriteAsync(Encoding.ASCII.GetBytes(head + answer[^1].TrimEnd('-')), stop);
            if (answer[^1].EndsWith("--")) await Task.Delay(Timeout.Infinite, stop);
        });
        // Size and hash are computed from Content, so "abcdefgX" has the right length and fails on
        // the hash alone.
        _downloader = new(
            new() { NimBoFilePath = "x", FileSize = Content.Length, NimboHash = XxHash32.HashToUInt32(Encoding.ASCII.GetBytes(Content)) },
            new()
            {
                DownloadDestDir = Application.PersistentPath + "/new",
                NimboServerPath = _server.Address + "a",
                NimboServerBackupPaths = [_server.Address + "b"],
            });
    }

    public void Dispose()
    {
        _downloader.Finish();
        // One test replaces the static Disk.Current, so a fresh disk is put back for the tests
        // that follow.
        Disk.Current = new();
        _server.Dispose();
        _game.Dispose();
    }

    /// <summary>
    /// Null means that there is no file, while an empty text means an empty file, as after the
    /// repeated 404.
    /// </summary>
    string? Stored => _downloader.Destination is var path && File.Exists(path) ? File.ReadAllText(path) : null;

    /// <summary>The server of each request, and the byte from which it was asked.</summary>
    string Asked => string.Join(' ', _server.Requests.Select(head => head[5] + Regex.Match(head, @"bytes=(\d+)-").Groups[1].Value));

    // The server's answers, separated by "|", and the requests, each as Asked writes it.
    [Theory]
    [InlineData("200 a-|206@1 b-|206@2 c-|206@3 d-|206@4 e-|206@5 f-|206@6 gh", "a a1 a2 a3 a4 a5 a6", Content, 0)]
    [InlineData("200 abc-|200 abcdefgh", "a a3", Content, 0)]
    [InlineData("200 abc-|206@2 cdefgh|503 busy|206@3 defgh", "a a3 a3 a3", Content, 0)]
    [InlineData("200 xyz-|416 |200 abcdefgh", "a a3 a", Content, 0)]
    [InlineData("200 abcdefghi|200 abc|200 abcdefgh", "a a a", Content, 0)]
    [InlineData("404 gone", "a a a a a", "", -1)]
    [InlineData("200 abc-", "a a3 a3 a3 a3 a3", "abc", -1)]
    [InlineData("200 abc-|206@3 de", "a a3 a a3 a a3 a a3 a a3", null, -1)]
    public void It_goes_on_as_long_as_it_gets_further(string answers, string asked, string? stored, int errorCode)
    {
        _answers = answers.Split('|');
        Run(_downloader.Boot);
        // The first row needs seven requests and still succeeds, since each gains a byte. The
        // repeated "200 abc-" gains nothing after its first answer and ends with an error after
        // five more requests, leaving "abc" in place.
        Assert.Equal((asked, stored, errorCode), (Asked, Stored, _downloader.GetErrorCode));
    }

    [Fact]
    public void Each_boot_takes_the_next_server_until_it_is_reset()
    {
        _answers = ["200 " + Content];
        // There are two servers, so the third boot finds none left: it sends no request and ends
        // with -1. ResetStatus then makes "a" the next server again.
        for (var i = 0; i < 3; i++) Run(_downloader.Boot);
        Assert.Equal(("a b", -1, false), (Asked, _downloader.GetErrorCode, _downloader._RetryDownload()));

        _downloader.ResetStatus();
        Run(_downloader.Boot);
        Assert.Equal(("a b a", 0, 1), (Asked, _downloader.GetErrorCode, _downloader.Percent()));
    }

    [Theory]
    [InlineData("200 abcdefgX|200 abcdefgh", "a a", Content, 0)]
    [InlineData("200 abcdefgX", "a a a a a", null, -1)]
    public void A_wrong_hash_fetches_it_again_but_not_for_ever(string answers, string asked, string? stored, int errorCode)
    {
        _answers = answers.Split('|');
        Run(_downloader.Boot);
        // Alternates between the two ways to verify. After a good download the remaining rounds
        // must fetch nothing more, and a hash that stays wrong has to become an error within nine
        // rounds.
        for (var i = 0; i < 9 && !_downloader.IsError; i++) Run(i % 2 == 0 ? _downloader._StartVerifySync : _downloader._StartVerifyAsync);
        Assert.Equal((asked, stored, errorCode), (Asked, Stored, _downloader.GetErrorCode));
    }

    [Theory]
    [InlineData("disk", "stopped")]
    [InlineData("folder", "leads out")]
    [InlineData("address", "AllowPlainHttp")]
    public void What_cannot_work_ends_it_with_the_reason(string fault, string reason)
    {
        if (fault == "disk") Disk.Current = new StoppedDisk(0);
        else if (fault == "folder") _downloader.downloadConfig.DownloadDestDir = _game.Folder;
        else _downloader.downloadConfig.NimboServerPath = "http://elsewhere.invalid";

        Run(_downloader.Boot);

        // An empty Asked shows that each of the three faults ended the download before a request
        // was sent.
        Assert.Equal((-1, ""), (_downloader.GetErrorCode, Asked));
        Assert.Contains(reason, _downloader.GetErrorString());
    }

    [Fact]
    public void An_abort_closes_the_file_without_waiting_for_the_server()
    {
        _answers = ["200 abc--"];
        _downloader.Boot();
        // The answer announces five bytes, sends three and then hangs, so the wait is for the
        // size; isDone would not come.
        PlayUntil(() => _downloader.downloadedSize == 3);

        _downloader.Abort();

        // No frame is played between the abort and this line, so Stored must be able to read the
        // file at once.
        Assert.Equal(("a", "abc", false), (Asked, Stored, _downloader.isDone()));
    }

    /// <summary>
    /// Needs a start that leads to isDone. The abort test, where isDone stays false, therefore
    /// calls Boot itself.
    /// </summary>
    void Run(Action start)
    {
        start();
        PlayUntil(_downloader.isDone);
    }
}
