/*
 * Runs downloads against a scripted HTTP server and checks how they are resumed, retried, verified
 * and put in place. A test sets _answers before it fetches, because Answer picks one by the number
 * of requests received. Fetch queues a file through Add and ticks until the bus is done, while
 * Stall returns with a transfer hanging after 20 bytes. Results are read from the requests
 * (Asked), the files on disk and Reports, where a failed file has "!" behind its name.
 */
using System;
using System.IO;
using System.IO.Hashing;
using System.Linq;
using System.Net;
using System.Net.Http;
using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;
using System.Threading;
using System.Threading.Tasks;
using Engine;
using Nimbo;
using Services;
using Xunit;

namespace Tests;

public sealed class FileDownloadTests : BusTest
{
    /// <summary>
    /// Ends in 99, so the 0 that the answer "bad" puts in place of the last byte does change the
    /// hash.
    /// </summary>
    static readonly byte[] s_hundred = [.. Enumerable.Range(0, 100).Select(static i => (byte)i)];

    readonly ScriptedServer _server;
    /// <summary>
    /// Read before a test can replace it. The default proxy holds for the whole process, so Dispose
    /// has to put this one back.
    /// </summary>
    readonly IWebProxy _proxy = HttpClient.DefaultProxy;
    byte[] _content = s_hundred;

    /// <summary>The kinds of answers, one for each request. The last one is repeated.</summary>
    string[] _answers = ["ok"];

    public FileDownloadTests() => _server = new(Answer);

    /// <summary>The requests, each with the letter of its server and the first byte that it asks for, like "a0 b30".</summary>
    string Asked => string.Join(' ', _server.Requests.Select(static head => $"{Regex.Match(head, @"/(\w)/f ").Groups[1]}{From(head)}"));

    static string Destination => Root + "/X/f";

    /// <param name="partial">The bytes that an earlier run has left; below 0, as many wrong ones.</param>
    [Theory]
    [InlineData(0, "ok", "a0")]
    [InlineData(30, "ok", "a30")]
    [InlineData(100, "ok", "")]
    [InlineData(-100, "ok", "b0")]
    [InlineData(-101, "ok", "a0")]
    [InlineData(-30, "ok", "a30 b0")]
    [InlineData(30, "whole", "a30")]
    [InlineData(0, "cut cut cut ok", "a0 b20 c40 a60")]
    [InlineData(30, "503 204 shifted ok", "a30 b30 c30 a30")]
    [InlineData(30, "416 ok", "a30 a0")]
    [InlineData(30, "416 416 ok", "a30 a0 b0")]
    [InlineData(30, "bad ok", "a30 b0")]
    [InlineData(30, "long ok", "a30 b0")]
    [InlineData(0, "spoilt ok spoilt ok", "a0 b20 c0 a0")]
    [InlineData(0, "moved ok", "a0 z0")]
    [InlineData(0, "cut", "a0 b20 c40 a60", -2, "ended prematurely")]
    [InlineData(0, "cut cut cut 503", "a0 b20 c40 a60", -3, "HTTP 503")]
    [InlineData(0, "cut cut cut bad", "a0 b20 c40 a60", -3, "")]
    [InlineData(0, "long", "a0 b0 c0 a0", -3, "Expected 100 bytes")]
    [InlineData(0, "416", "a0 a0 b0 b0 c0 c0 a0 a0", -3, "HTTP 416")]
    public void Attempts_go_on_where_the_last_one_stopped(int partial, string answers, string asked, int code = 0, string error = "")
    {
        // A download gets four attempts, each at the next server, and keeps what has arrived:
        // "cut" sends 20 bytes a time, hence a0 b20 c40 a60. A 416 makes the same server be asked
        // once more from 0 within the attempt, so eight requests can be made. After a failed hash
        // the attempts start at 0, even if the one before was cut: "spoilt ok spoilt ok" gives a0
        // b20 c0 a0.
        _answers = answers.Split(' ');
        Directory.CreateDirectory(Root + "/X");
        // A file that already has the final name spares no request, as the rows with partial 0
        // show, and after a failure Files must be empty all the same.
        File.WriteAllBytes(Destination, _content);
        // The bytes to go on from. With 100 right ones nothing is asked; 100 zeros fail the hash
        // and count as an attempt, so b0 comes next; 101 are more than the file has and are
        // dropped before the first request, which is a0.
        if (partial != 0) File.WriteAllBytes(Destination + ".temp", partial > 0 ? _content[..partial] : new byte[-partial]);
        var download = Fetch(Record("deep\\er/f", _content));

        Assert.Equal((asked, code, code == 0 ? "X/f" : ""), (Asked, download.GetErrorCode, Files));
        Assert.Equal(code == 0 ? "deep\\er/f" : "deep\\er/f!", Assert.Single(Reports));
        Assert.Contains(error, download.GetErrorString());
        if (answers.Contains("bad")) AssertLogged($"Download {Destination} hash error.");
        if (code != 0)
        {
            AssertLogged($"download [{_server.Address}a/f] error code:{code} msg:{download.GetErrorString()}");
            return;
        }
        Assert.Equal(_content, File.ReadAllBytes(Destination));
        // The size counts the whole file, whether its bytes came from an earlier run, from one
        // answer or from several.
        Assert.Equal((100, Destination, 1),
            (Bus.downloadService.totalDownloadedSize, download.downloadFile.DownloadedPath, download.downloadFile.GetStorageTag()));
    }

    [Theory]
    [InlineData(null, "a0 a0 a0 a0")]
    [InlineData("b", "a0 b0 a0 b0")]
    [InlineData("b c/ d e", "a0 b0 c0 d0")]
    [InlineData("- b", "a0 b0 a0")]
    public void Servers_take_turns_and_a_download_that_is_queued_again_starts_afresh(string? backups, string asked)
    {
        // The one answer is repeated, so all four attempts fail and Asked shows the order of the
        // servers.
        _answers = ["503"];
        var config = Config(_server.Address + "a");
        // "-" becomes an empty path, which uses up its turn without a request: of the turns a,
        // empty, b, a the server sees a0 b0 a0. The slash in "c/" must not be doubled, and "e"
        // would only be the fifth.
        config.NimboServerBackupPaths = backups?.Split(' ').Select(name => name == "-" ? "" : _server.Address + name).ToList();
        var download = Fetch(Record("f", _content), config);
        Assert.Equal(asked, Asked);

        _answers = ["ok"];
        // Queued again, the same object gets new attempts and begins with the first server, not
        // with the one after the last that failed.
        NimboDownloadFactory.ReAddEngineDownloaderBackend(download);
        NimboDownloadFactory.ResumeDownloadService();
        TickUntil(Bus.IsAllDone);
        Assert.Equal((asked + " a0", "f! f"), (Asked, string.Join(' ', Reports)));
    }

    /// <param name="skipped">The bytes at the start that the record's hash leaves out.</param>
    [Theory]
    [InlineData(100, 100, 10, null, true)]
    [InlineData(100, 100, 9, null, false)]
    [InlineData(600_000, 600_000, 10, "right", true)]
    [InlineData(100, 100, 0, "wrong", false)]
    [InlineData(100, 0, 0, null, true)]
    [InlineData(100, -1, 0, null, true)]
    [InlineData(5, 5, 0, null, true)]
    [InlineData(5, 5, 5, null, false)]
    [InlineData(0, 0, 0, null, true)]
    public void A_file_passes_by_either_form_of_its_hash(int length, int recordedSize, int skipped, string? sha, bool passes)
    {
        // Must come before Fetch, since Answer serves _content. The fixed seed gives the same
        // bytes in every run.
        new Random(1).NextBytes(_content = new byte[length]);
        // What the hash leaves out depends on the recorded size: with 100 it is the first 10
        // bytes, so skipping 9 fails, while with 5, 0 or -1 it covers everything. The SHA-256 may
        // be missing, but a wrong one fails the file.
        var download = Fetch(new()
        {
            NimBoFilePath = "f",
            FileSize = recordedSize,
            NimboHash = XxHash32.HashToUInt32(_content.AsSpan(skipped)),
            NimboSha256 = sha is null ? null : Convert.ToHexStringLower(SHA256.HashData(sha == "right" ? _content : [])),
        });
        Assert.Equal((!passes, passes ? "X/f" : ""), (download.IsError, Files));
    }

    [Theory]
    [InlineData("/etc", "f", "")]
    [InlineData("..", "f", "")]
    [InlineData("../files-beside", "f", "")]
    [InlineData("..\\cache", "f", "")]
    [InlineData("X\0", "f", "")]
    [InlineData("X", "../f", "")]
    [InlineData("X", "a\\..\\..\\f", "")]
    [InlineData("", ".", "")]
    [InlineData("X", "a/", "")]
    [InlineData("X", "", "")]
    [InlineData("X", "f", "..")]
    [InlineData("X", "f", "/etc")]
    [InlineData("X", "f.temp", "")]
    [InlineData("X", "f" + WholeFile.HalfWritten, "")]
    [InlineData("", "preferences.json", "")]
    [InlineData("dev/1000000001", "f", "")]
    [InlineData("", "_HU2_DOWNLOAD_DB", "")]
    [InlineData("X/../_HU2_UPGRADE_DB", "f", "")]
    [InlineData("", "_AB", "")]
    [InlineData("", "OuterPackage", "")]
    public void A_name_that_leads_out_or_is_reserved_fails_its_file(string folder, string path, string alias)
    {
        var file = Record(path, _content);
        // The alias is part of the path too, so ".." or an absolute path in it has to be refused
        // like one in the folder or the name.
        file.SetClientPkgName(alias);
        Fetch(file, Config(_server.Address + "a", folder));
        // The refusal comes before the network: no request is made, and the file is still reported
        // once, as failed.
        Assert.Equal(("", "", path + "!"), (Asked, Files, Assert.Single(Reports)));
        AssertLogged("leads out of its folder");
    }

    [Theory]
    [InlineData("X/f/first")]
    [InlineData("X")]
    public void What_is_in_the_way_of_a_file_or_its_folder_gives_way(string old)
    {
        // "X/f/first" makes a folder where the file has to go, and "X" a file where its folder has
        // to go. Both must be cleared away for X/f to be written.
        WholeFile.Write($"{Root}/{old}", "of an earlier version");
        Fetch(Record("f", _content));
        Assert.Equal(("X/f", "f"), (Files, Assert.Single(Reports)));
    }

    [Theory]
    [InlineData("a\\b/c.pak", 0, "X/c.pak")]
    [InlineData("/a/b%20c", 0, "X/b%20c")]
    [InlineData("/a/b%20c", 1, "X/a/b%20c")]
    [InlineData("https://host/a/b%20c?x=1", 0, "X/b c")]
    [InlineData("https://host/a/b%20c?x=1", 1, "X/a/b c")]
    [InlineData("a", 2, "X")]
    public void Where_a_name_lands(string name, int combineType, string path)
    {
        var config = Config();
        config.combineType = (NimboPathCombineType)combineType;
        // Nothing is fetched; the engine only works out its path. Type 0 keeps the last part of
        // the name, 1 the whole path and 2 just the folder. Escapes are decoded and the query is
        // cut off only if the name is a full URL.
        var engine = new NimboFileDownloaderEngineWebRequest(new() { FileDestName = name }, config);
        Assert.Equal($"{Root}/{path}", engine.GetSimpleFullDestPath());
    }

    [Theory]
    [InlineData(false, "", "AllowPlainHttp")]
    [InlineData(true, "a0", "")]
    public void Plain_HTTP_to_another_machine_needs_the_setting(bool isAllowed, string asked, string error)
    {
        // The proxy leads requests for the other host to the scripted server, so no outside
        // machine is contacted. If plain HTTP is refused, the server sees no request at all.
        HttpClient.DefaultProxy = new WebProxy(_server.Address);
        Http.AllowPlain = isAllowed;
        var download = Fetch(Record("f", _content), Config("http://elsewhere.example/a"));
        Assert.Equal((asked, isAllowed ? 0 : -2), (Asked, download.GetErrorCode));
        Assert.Contains(error, download.GetErrorString());
    }

    [Fact]
    public void Only_a_minute_without_a_byte_ends_an_attempt()
    {
        var download = Stall();
        // Ticks 100 times by 100 while TrustsFrames is off, which must not count as silence. Once
        // it is on, 40 is still too little, and 40 + 21 = 61 passes the minute: server b is asked
        // from byte 20.
        for (var i = 0; i < 100; i++) Tick(100);
        Http.TrustsFrames = true;
        Tick(40);
        Assert.Equal(_server.Address + "a/f", download.rawUrl);
        Tick(21);
        Http.TrustsFrames = false;
        TickUntil(Bus.IsAllDone);
        Assert.Equal(("a0 b20", "X/f"), (Asked, Files));
    }

    [Fact]
    public void A_new_run_aborts_the_transfer_and_goes_on_with_its_bytes()
    {
        Stall();
        // Starting the agent again while the transfer hangs must keep its 20 bytes, so the next
        // request is a20. The aborted download adds no report of its own.
        Bus.StartAgent(this);
        Fetch(Record("f", _content));
        Assert.Equal(("a0 a20", "X/f", "f"), (Asked, Files, Assert.Single(Reports)));
    }

    [Fact]
    public void The_end_of_the_game_closes_the_partial_file()
    {
        Stall();
        var partial = Destination + ".temp";
        Engine.Game.End();
        // Opening without sharing fails while another handle is open, so this shows that the file
        // was closed; its length shows that the received bytes were written.
        using var file = File.Open(partial, FileMode.Open, FileAccess.Read, FileShare.None);
        Assert.Equal(20, file.Length);
    }

    [Fact]
    public void A_disk_that_refuses_fails_the_file_and_nothing_unchecked_gets_its_name()
    {
        // Gives the disk a higher number in each round until the download succeeds, so that the
        // refusal strikes at different steps. In every round the final name may exist only if the
        // download has no error.
        for (var changes = 0; Reports.LastOrDefault() != "f"; changes++)
        {
            Assert.InRange(changes, 0, 10);
            Disk.Current = new StoppedDisk(changes);
            Bus.StartAgent(this);
            var download = Fetch(Record("f", _content));
            Assert.Equal(download.IsError, !File.Exists(Destination));
            Assert.Equal(download.IsError, download.GetErrorString() != "");
        }
        // At least two rounds must have failed before the good one, or the loop would have tested
        // too little.
        Assert.True(Reports.Count > 2);
        Assert.Equal(_content, File.ReadAllBytes(Destination));
    }

    public override void Dispose()
    {
        HttpClient.DefaultProxy = _proxy;
        _server.Dispose();
        base.Dispose();
    }

    /// <summary>
    /// Throws if a request has no Range header, so even a download from the first byte must send
    /// "bytes=0-".
    /// </summary>
    static int From(string head) => int.Parse(Regex.Match(head, @"Range: bytes=(\d+)-\r").Groups[1].Value);

    NimboFileDownloader Add(NimboFile file, NimboDownloadPackageSharedConfig? config = null)
    {
        // Without a config there are three servers, a, b and c, which the fourth attempt wraps
        // round to a.
        if (config is null)
        {
            config = Config(_server.Address + "a");
            config.NimboServerBackupPaths = [_server.Address + "b", _server.Address + "c"];
        }
        return NimboDownloadFactory.AddEngineDownloader(config, file, null);
    }

    NimboFileDownloader Fetch(NimboFile file, NimboDownloadPackageSharedConfig? config = null)
    {
        var download = Add(file, config);
        TickUntil(Bus.IsAllDone);
        return download;
    }

    /// <summary>A download whose server has fallen silent after 20 bytes.</summary>
    NimboFileDownloader Stall()
    {
        _answers = ["stall", "ok"];
        var download = Add(Record("f", _content));
        // Waits until the bytes have been counted; a test that went on earlier could find fewer
        // than 20 to resume from.
        TickUntil(() => download.downloadedSize == 20);
        return download;
    }

    async Task Answer(string request, Stream stream, CancellationToken stop)
    {
        // The current request is already in Requests, so the first one gives index 0. With two
        // answers the third request gives min(3, 2) - 1 = 1, the last answer again.
        var answer = _answers[Math.Min(_server.Requests.Count, _answers.Length) - 1];
        // "whole" and "shifted" ignore the range. The first says so with 200 and is accepted; the
        // second sends a 206 that begins at 0 instead of 30, which must be refused.
        var from = answer is "whole" or "shifted" ? 0 : From(request);
        byte[] body = answer switch
        {
            "bad" => [.. _content[from..^1], 0],
            "long" => [.. _content[from..], 0],
            "spoilt" => new byte[_content.Length - from],
            _ => _content[from..],
        };
        // Error answers carry the content as their body, so a client that stored it would ask for
        // a wrong offset next. From byte 30 a good answer has 70 bytes and the range 30-99.
        var status = answer switch
        {
            "whole" => "200 OK",
            "moved" => "302 Found\r\nLocation: /z/f",
            "204" or "416" or "503" => answer + " No",
            _ when body.Length == 0 => "416 No",
            _ => $"206 Part\r\nContent-Range: bytes {from}-{from + body.Length - 1}/*",
        };
        var head = $"HTTP/1.1 {status}\r\nConnection: close\r\nContent-Length: {body.Length}\r\n\r\n";
        await stream.WriteAsync(Encoding.ASCII.GetBytes(head), stop);
        // The header has announced the full length, so ending after 20 bytes looks like a broken
        // connection. The slice needs a body of at least 20 bytes.
        await stream.WriteAsync(answer is "cut" or "spoilt" or "stall" ? body[..20] : body, stop);
        if (answer == "stall") await Task.Delay(Timeout.Infinite, stop);
    }
}
