using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using System.Text;
using System.Threading;
using Engine;
using Services;
using Tests.client.files.dormant;
using Veltra.Core.FileSystem;
using Veltra.Framework;
using Xunit;
using Task = System.Threading.Tasks.Task;

namespace Tests.client.update.dormant;

/// <summary>Both variants of the older hot fix, each over FTP with TLS and over HTTP.</summary>
public sealed class HotfixTests : IDisposable
{
    const string Map = "assetMapName.xml";

    readonly ZippedGame _game = ZippedGame.Launched();
    readonly Dictionary<string, byte[]> _old = [], _new = [];
    readonly Listener _listener = new();
    readonly X509Certificate2 _certificate = ScriptedServer.MakeCertificate();
    readonly FtpServer _ftp;
    readonly ScriptedServer _http;

    public HotfixTests()
    {
        Certificates.Pin(_certificate.ExportCertificatePem());
        _ftp = new(_certificate) { Password = "lantern" };
        _http = new(Answer);
        for (var i = 0; i < 14; i++)
        {
            _old["file" + i] = Encoding.UTF8.GetBytes("old " + i);
            _new["file" + i] = i < 2 ? _old["file" + i] : Encoding.UTF8.GetBytes(new string('n', 70_000) + i);
        }
    }

    public static TheoryData<NetType, bool> Ways =>
        new() { { NetType.FTP, false }, { NetType.FTP, true }, { NetType.HTTP, false }, { NetType.HTTP, true } };

    public void Dispose()
    {
        StreamingGet.LongestWait = Ftp.LongestWait = 10_000;
        _game.Dispose();
        _ftp.Dispose();
        _http.Dispose();
        _certificate.Dispose();
    }

    [Theory, MemberData(nameof(Ways))]
    public void Files_that_differ_are_fetched_once(NetType transport, bool bundles)
    {
        Install(bundles);
        Publish(bundles, _new);
        Update(transport, bundles);
        Assert.Equal(["complete"], _listener.Ends);
        Assert.Equal(_new.Values, _new.Keys.Select(Local));
        Assert.Equal(_new.Keys.Skip(2).Order(), Fetched(transport).Where(_new.ContainsKey).Order());
        Assert.Equal(_listener.Progress.Order(), _listener.Progress);

        Forget();
        Update(transport, bundles);
        Assert.Equal(["complete"], _listener.Ends);
        Assert.Equal(bundles ? ["Android", Map] : ["MD5Version.xml"], Fetched(transport));
        Assert.Empty(_game.Game.Errors);
    }

    [Theory]
    [InlineData("refused")]
    [InlineData("cut")]
    [InlineData("silent")]
    [InlineData("digest")]
    [InlineData("../x")]
    [InlineData("login")]
    [InlineData("version")]
    [InlineData("disk")]
    public void A_fault_is_reported_once_and_every_file_is_old_or_new(string fault)
    {
        StreamingGet.LongestWait = Ftp.LongestWait = 1000;
        foreach (var (transport, bundles) in from way in Ways select ((NetType)way[0], (bool)way[1]))
        {
            if (fault == "login" && transport == NetType.HTTP) continue;
            Install(bundles);
            var published = new Dictionary<string, byte[]>(_new);
            if (fault == "../x") published[fault] = [1];
            Publish(bundles, published);
            var version = Local(Version(bundles));
            if (fault == "digest") _ftp.Files["file5"] = [1];
            if (fault == "version") _ftp.Files[Version(bundles)] = [1];
            if (fault == "login") _ftp.Password = "changed";
            if (fault is "refused" or "cut" or "silent") _ftp.Faults["file5"] = Enum.Parse<FtpFault>(fault, ignoreCase: true);
            if (fault == "disk") Disk.Current = new FullDisk();

            Update(transport, bundles);
            Disk.Current = new();
            _ftp.Faults.Clear();
            Assert.StartsWith("error", Assert.Single(_listener.Ends));
            Assert.Equal(version, Local(Version(bundles)));
            Assert.Equal(_old["file5"], Local("file5"));
            Assert.All(_new.Keys, name => Assert.Contains(Local(name), new[] { _old[name], _new[name] }));
            Assert.DoesNotContain(Directory.GetFiles(OuterPackage.GetRealPath("")), file => file.EndsWith(WholeFile.HalfWritten));
            if (fault is "../x" or "login" or "version") Assert.DoesNotContain(Fetched(transport), _new.ContainsKey);
            Assert.DoesNotContain(_game.Game.Log, line => line.Text.Contains("lantern"));
            _ftp.Password = "lantern";
            Forget();
        }
    }

    [Fact]
    public void Hot_fixes_that_are_started_at_once_wait_their_turn_and_keep_their_logins()
    {
        Install(bundles: false);
        Publish(bundles: false, _new);
        Start(MD5FileHotfix.GetInstance(), NetType.FTP);
        Start(MD5FileHotfix.GetInstance(), NetType.FTP);
        Start(AssetBundleHotfix.GetInstance(), NetType.FTP, "wrong");
        PathServer.PlayUntil(() => _listener.Ends.Count == 3);
        Assert.Equal(["complete", "complete", "error AssetBundleHotFix:download remote version file fail"], _listener.Ends.Order());
        Assert.Equal(_new.Keys.Skip(2).Order(), Fetched(NetType.FTP).Where(_new.ContainsKey).Order());
    }

    [Fact]
    public void A_fetched_bundle_gives_its_assets()
    {
        SmallBundles.Write("", "lamp");
        foreach (var name in new[] { "Android", Map, "lamp" })
        {
            _ftp.Files[name] = Local(name);
            File.Delete(OuterPackage.GetRealPath(name));
        }
        Update(NetType.FTP, bundles: true);
        AssetManager.Create();
        AssetManager.Instance!.Init();
        Assert.Equal("lamp", ((TextAsset)AssetManager.Instance.LoadAsset("Assets/lamp/lamp", typeof(TextAsset))!).Text);
    }

    static string Version(bool bundles) => bundles ? "Android" : "MD5Version.xml";

    static byte[] Local(string name) => File.ReadAllBytes(OuterPackage.GetRealPath(name));

    /// <summary>Puts the old files where the game has them.</summary>
    void Install(bool bundles)
    {
        foreach (var (name, content) in _old) WholeFile.Write(OuterPackage.GetRealPath(name), content);
        WholeFile.Write(OuterPackage.GetRealPath(Version(bundles)), Describe(bundles, _old));
    }

    void Publish(bool bundles, Dictionary<string, byte[]> files)
    {
        _ftp.Files.Clear();
        foreach (var (name, content) in files) _ftp.Files[name] = content;
        _ftp.Files[Map] = "<Assets/>"u8.ToArray();
        _ftp.Files[Version(bundles)] = Describe(bundles, files);
    }

    static byte[] Describe(bool bundles, Dictionary<string, byte[]> files)
    {
        if (bundles)
        {
            var writer = new BundleWriter("Android");
            var dependencies = files.ToDictionary(file => file.Key, _ => Array.Empty<string>());
            writer.Add(BundleManifest.AssetName, typeof(BundleManifest), BundleManifest.Pack(dependencies, files));
            return writer.Write();
        }
        var lines = from file in files
                    select $"<f name='{file.Key}' md5='{Convert.ToHexString(MD5.HashData(file.Value))}' size='{file.Value.Length}'/>";
        return Encoding.UTF8.GetBytes($"<MD5Files>{string.Concat(lines)}</MD5Files>");
    }

    void Update(NetType transport, bool bundles)
    {
        if (bundles) Start(AssetBundleHotfix.GetInstance(), transport);
        else Start(MD5FileHotfix.GetInstance(), transport);
        PathServer.PlayUntil(() => _listener.Ends.Count > 0);
        _game.Game.Step(3);
    }

    void Start<T>(AbstractHotfix<T> hotfix, NetType transport, string password = "lantern") where T : AbstractHotfix<T>, new()
    {
        hotfix.RootUri = transport == NetType.FTP ? $"ftp://{_ftp.Host}/" : _http.Address;
        hotfix.NetType = transport;
        hotfix.SetCredentials("keeper", password);
        hotfix.StartHotfixAsync(_listener);
    }

    IEnumerable<string> Fetched(NetType transport) => transport == NetType.FTP
        ? _ftp.Lines.Where(line => line.StartsWith("RETR ")).Select(line => line[5..].Trim('/'))
        : _http.Requests.Select(PathOf);

    void Forget()
    {
        _listener.Clear();
        _ftp.Lines.Clear();
        _http.Requests.Clear();
    }

    static string PathOf(string request) => request.Split(' ')[1][1..];

    /// <summary>Answers over HTTP with the files and the faults of the FTP server.</summary>
    async Task Answer(string request, Stream stream, CancellationToken stop)
    {
        var path = PathOf(request);
        var isFaulty = _ftp.Faults.TryGetValue(path, out var fault);
        if (!_ftp.Files.TryGetValue(path, out var file) || isFaulty && fault == FtpFault.Refused)
        {
            await stream.WriteAsync("HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n"u8.ToArray(), stop);
            return;
        }
        var head = $"HTTP/1.1 200 OK\r\nConnection: close\r\nContent-Length: {file.Length}\r\n\r\n";
        await stream.WriteAsync(Encoding.ASCII.GetBytes(head), stop);
        await stream.WriteAsync(file.AsMemory(0, isFaulty ? file.Length / 2 : file.Length), stop);
        if (isFaulty && fault == FtpFault.Silent) await Task.Delay(-1, stop);
    }

    /// <summary>A disk that is full when one of the files is written.</summary>
    sealed class FullDisk : Disk
    {
        public override FileStream Open(string path, FileMode mode, FileAccess access = FileAccess.Write) =>
            path.EndsWith("file5" + WholeFile.HalfWritten)
                ? new FileStream("/dev/full", FileMode.Open, access)
                : base.Open(path, mode, access);
    }

    sealed class Listener : IHotfixCallback
    {
        public List<float> Progress { get; } = [];
        public List<string> Ends { get; } = [];

        public void OnPrepare() { }

        public void OnProcess(float progress) => Progress.Add(progress);

        public void OnError(Exception exception) => Ends.Add("error " + exception.Message);

        public void OnComplate() => Ends.Add("complete");

        public void OnCancel() => Ends.Add("cancel");

        public void Clear()
        {
            Progress.Clear();
            Ends.Clear();
        }
    }
}
