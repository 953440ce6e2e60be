using System;
using System.Collections.Concurrent;
using System.IO;
using System.IO.Hashing;
using System.Linq;
using System.Threading;
using Engine;
using Nimbo;
using Xunit;

namespace Tests;

/// <summary>A game with a started bus, whose version service is the test itself.</summary>
public abstract class BusTest : NimboVersionInterface, IDisposable
{
    protected static readonly TimeSpan Guard = TimeSpan.FromSeconds(20);

    protected BusTest() => Bus.StartAgent(this);

    protected TestGame Game { get; } = new();
    protected static NimboBusMgr Bus => NimboBusMgr.getInstance;
    protected static string Root => Application.PersistentPath;

    /// <summary>The paths of the files in the order of their reports, with "!" behind those that failed.</summary>
    protected ConcurrentQueue<string> Reports { get; } = [];

    /// <summary>Every file of the game's folders, from the persistent one.</summary>
    protected string Files => string.Join(' ', Directory.GetFiles(Game.Folder, "*", SearchOption.AllDirectories)
        .Select(static file => Path.GetRelativePath(Root, file).Replace('\\', '/')).Order(StringComparer.Ordinal));

    public virtual void OnLocalVersionConfirmed(NimboFileDownloader downloader) => Reports.Enqueue(downloader.downloadFile.NimBoFilePath);
    public void OnLocalVersionError(NimboFileDownloader downloader) => Reports.Enqueue(downloader.downloadFile.NimBoFilePath + "!");
    public virtual void FrontedTickService() { }
    public void OnAllDone() { }
    public void StartService() { }
    public void StopService() { }

    public virtual void Dispose() => Game.Dispose();

    protected static NimboFile Record(string path, byte[] content) =>
        new() { NimBoFilePath = path, FileSize = content.Length, NimboHash = XxHash32.HashToUInt32(content) };

    protected static NimboDownloadPackageSharedConfig Config(string server = "", string folder = "X") =>
        new() { NimboServerPath = server, DownloadDestDir = Path.Combine(Root, folder) };

    protected void Tick(float seconds = TestGame.Frame)
    {
        Game.Step(1, seconds);
        Bus.Tick(seconds);
    }

    protected void TickUntil(Func<bool> isDone) => Assert.True(SpinWait.SpinUntil(() =>
    {
        Tick();
        return isDone();
    }, Guard));

    protected void AssertLogged(string text)
    {
        lock (Game.Log) Assert.Contains(Game.Log, line => line.Text.Contains(text));
    }
}
