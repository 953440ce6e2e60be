using System;
using System.Collections.Concurrent;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text;
using System.Text.Json;
using System.Threading;
using System.Threading.Tasks;
using Engine;
using KZ;
using Nimbo;
using Services;
using Veltra.Core.FileSystem;
using Xunit;

namespace Tests;

/// <summary>
/// A device without screens that runs the hot update at each start. A test can replace every document of the update service.
/// </summary>
sealed class UpdatingDevice : IDisposable
{
    public const string VersionDocument = "twgp_b210628tw_android.txt", ServerDocument = "twgp_b210628tw_android_v01.txt";
    public const string SizeNotice = "HOT_UPDATE_WILL_DOWNLOAD_TIP", FailureNotice = "HOT_UPDATE_DOWNLOAD_FAIL", Finished = "finished";

    readonly TemporaryFolder _folder = new();
    readonly UpdatePackage _package;
    readonly ScriptedServer _server;
    readonly Queue<(string What, KZSysEventCtx? Context)> _told = [];
    TestGame? _game;
    KZSysEventCtx? _notice;

    public UpdatingDevice(UpdatePackage package)
    {
        _package = package;
        _server = new(async (head, stream, stop) =>
        {
            string name = head.Split(' ')[1][1..];
            if (name == Silent) await Task.Delay(Timeout.Infinite, stop);
            await stream.WriteAsync(Find(name) is { } body ? [.. Head("200 OK", body.Length), .. body] : Head("404 Not Found", 0), stop);
        });
        Publish(File.ReadAllText(package["files.json"]));
        Restart();

        static byte[] Head(string status, int length) =>
            Encoding.ASCII.GetBytes($"HTTP/1.1 {status}\r\nContent-Length: {length}\r\nConnection: close\r\n\r\n");
    }

    /// <summary>The documents of the service by their paths. "@" stands for the service's address, and null is answered with 404.</summary>
    public ConcurrentDictionary<string, string?> Served { get; } = new()
    {
        [VersionDocument] = """{"status":200,"clientVersionInfos":[{"allowMinVersion":"x_V01","curMaxVersion":"any"}]}""",
    };

    /// <summary>The members of the server document.</summary>
    public Dictionary<string, string?> Embedded { get; } = new()
    {
        ["serverListInfo"] = """{"serverGroup":[{"serverName":"One","loginServer":"host:1"}]}""",
        ["resourceInfo"] = """{"resources":[{"url":"@index"}]}""",
        ["channelReviewInfo"] = """{"status":200}""",
        ["loginNoticeInfo"] = """{"status":200,"success":1}""",
    };

    /// <summary>The path of the request that is never answered.</summary>
    public string? Silent { get; set; }

    /// <summary>The paths of the requests since the last start of the game.</summary>
    public string[] Asked => [.. _server.Requests.Select(static head => head.Split(' ')[1][1..])];

    public string[] FilesAsked
    {
        get
        {
            var files = Asked.Where(static path => path.StartsWith("Files/")).Select(static path => path[6..]);
            return [.. files.Order(StringComparer.Ordinal)];
        }
    }

    /// <summary>The paths of the files that the database on disk lists.</summary>
    public string[] Recorded
    {
        get
        {
            string database = this[HotUpdater2._HU2DOWNLOAD_DB];
            if (!File.Exists(database)) return [];
            var paths =
                from package in JsonElement.Parse(File.ReadAllText(database)).GetProperty("packagesList").EnumerateArray()
                from file in package.GetProperty("nimboFileList").EnumerateArray()
                select file.GetProperty("NimBoFilePath").GetString()!;
            return [.. paths.Order(StringComparer.Ordinal)];
        }
    }

    public TestGame Game => _game!;

    /// <summary>The parameters of the last notice.</summary>
    public KZSysEventCtx Notice => _notice!;

    /// <summary>The path of a file in the persistent folder.</summary>
    public string this[string name] => _folder["files/" + name];

    public void Publish(string packages, string folder = "Files") =>
        Served["index"] = $$"""{"NimboServerPath":"@{{folder}}","NimboIndexCollection":{{packages}}}""";

    public void Write(string name, string text) => WholeFile.Write(this[name], text);

    /// <summary>Ends the game as the player does, and starts it on the same folder.</summary>
    public void Restart()
    {
        _game?.Dispose();
        _game = new(options => options with { Package = _package.Package, DataFolder = _folder.Path });
        InnerPackage.Init();
        Deployment.Current = new() { UpdateService = _server.Address };
        _told.Clear();
        _server.Requests.Clear();
        foreach (var type in (KZSysEventType[])[KZSysEventType.HOT_UPDATE_NET_ERROR, KZSysEventType.NOTICE_OPEN_ONE])
            KZSysEventMgr.RegEvent(type, context => _told.Enqueue((context!.strParam1, context)));
        new SceneObject("Ticker").Add<KZSysEventIndieTicker>();
    }

    public HotUpdateAgent Begin()
    {
        var agent = new SceneObject("--HotUpdater").Add<HotUpdateAgent>();
        agent.callback = () => _told.Enqueue((Finished, null));
        return agent;
    }

    /// <summary>Plays until the next error or notice, or the end of the update, and returns its text.</summary>
    public string Next()
    {
        PathServer.PlayUntil(() => _told.Count > 0);
        (string what, _notice) = _told.Dequeue();
        return what;
    }

    public void Agree()
    {
        Assert.Equal(SizeNotice, Next());
        Notice.cbParam1!();
    }

    /// <summary>Does the same as <see cref="Next"/>, but agrees to the download first if it is asked to.</summary>
    public string Outcome()
    {
        string what = Next();
        if (what != SizeNotice) return what;
        Notice.cbParam1!();
        return Next();
    }

    public string Update()
    {
        Begin();
        return Outcome();
    }

    public string Retry()
    {
        KZSysEventMgr.PushEvent(KZSysEventType.HOT_UPDATE_REACTIVE);
        return Outcome();
    }

    /// <summary>Plays until the queues are empty, and a while longer, and asserts that no notice is shown.</summary>
    public void StaysQuiet()
    {
        PathServer.PlayUntil(NimboBusMgr.getInstance.IsAllDone);
        Game.Step(5);
        Assert.Empty(_told);
    }

    public void Dispose()
    {
        Game.Dispose();
        _server.Dispose();
        _folder.Dispose();
    }

    byte[]? Find(string name)
    {
        if (Served.TryGetValue(name, out string? text)) return text is null ? null : Bytes(text);
        if (name == ServerDocument) return Bytes(JsonSerializer.Serialize(Embedded));
        return File.Exists(_package[name]) ? File.ReadAllBytes(_package[name]) : null;

        byte[] Bytes(string document) => Encoding.UTF8.GetBytes(document.Replace("@", _server.Address));
    }
}
