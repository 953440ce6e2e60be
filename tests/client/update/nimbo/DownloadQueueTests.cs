using System.Collections.Generic;
using System.Linq;
using System.Threading.Tasks;
using Nimbo;
using Xunit;
using static Nimbo.NimboDownloadHandler.DownloadStrategy;

namespace Tests;

public sealed class DownloadQueueTests : BusTest
{
    readonly Dictionary<char, HandDownloader> _files = [];

    static NimboDownloadHandler Queue => Bus.downloadService;

    /// <summary>
    /// Two downloads run at once. Each file is a letter; "A" is saved to the same path as "a". A step begins with what happens to its
    /// files: they are added (+), added and held back (=), arrive (.), fail (!) or are queued again (^). Each step ends with a tick.
    /// </summary>
    /// <param name="running">The files that are being downloaded after each step.</param>
    [Theory]
    [InlineData("+abcde .b - .ac -", "ab a ac - de")]
    [InlineData("=abc - release", "- - ab")]
    [InlineData("+ab =c .a - release", "ab ab b b bc")]
    [InlineData("+abc !a - .b - resume", "ab b b - - c")]
    [InlineData("+abc !ab ^ab resume .b - .a", "ab - - ab a ac c")]
    [InlineData("+abcd !a .b ^a resume", "ab b - - ac")]
    [InlineData("+aAb .b - .a -", "ab a a - A")]
    [InlineData("+abc =d !a restart +e", "ab ab b - e")]
    [InlineData("+abc !a -", "ab b bc", ERROR_CONTINUE)]
    public void Order_hold_and_pause(string steps, string running, NimboDownloadHandler.DownloadStrategy strategy = ERROR_PAUSE)
    {
        Queue.MaxConcurrent = 2;
        Queue.currentStategy = strategy;
        // Without the worker, which would keep a path for an unknown time.
        Queue.onDownloaderFinish = null;
        Assert.Equal(running, string.Join(' ', steps.Split(' ').Select(step =>
        {
            Take(step);
            Tick();
            return Running() is not "" and var names ? names : "-";
        })));
    }

    [Fact]
    public void Ten_run_at_once_and_the_last_to_be_queued_again_comes_first()
    {
        Take("+abcdefghijkl");
        Tick();
        Assert.Equal("abcdefghij", Running());
        Take("!abc");
        Tick();
        Queue.MaxConcurrent = 8;
        Take("^abc");
        Take("resume");
        Tick();
        Assert.Equal("cdefghij", Running());
    }

    [Fact]
    public void Totals_count_each_file_once_and_beyond_32_bits()
    {
        const long Size = int.MaxValue;
        Take("+abc");
        Queue.AddWaitDownloader(new HandDownloader(new() { NimBoFilePath = "unknown", FileSize = -5 }, Config()));
        _files['a'].Bytes = Size;
        _files['b'].Bytes = 20;
        _files['c'].Bytes = 3;
        Take(".a");
        Tick();
        Assert.Equal((3 * Size, Size + 23, 3), (Queue.totalWaitSize, Queue.totalDownloadedSize, Queue.totalDownloadSpeed));
        Take("!b");
        Tick();
        Assert.Equal(Size + 23, Queue.totalDownloadedSize);
        Take("^ab");
        Tick();
        Assert.Equal((3 * Size, 3), (Queue.totalWaitSize, Queue.totalDownloadedSize));
        Take("restart");
        Assert.Equal((0, 0, false, true), (Queue.totalWaitSize, Queue.totalDownloadedSize, _files['a'].IsAborted, _files['c'].IsAborted));
    }

    [Fact]
    public void Nothing_that_another_thread_adds_is_lost()
    {
        const int Count = 20_000;
        var queue = new NimboDownloadHandler(ERROR_PAUSE) { MaxConcurrent = 50 };
        var config = Config();
        int ended = 0;
        queue.onDownloaderFinish = _ => ended++;
        var adding = Task.Run(() =>
        {
            for (var i = 0; i < Count; i++)
            {
                var file = new NimboFile { NimBoFilePath = $"{i}", FileSize = 1 };
                queue.AddWaitDownloaderBackend(new HandDownloader(file, config) { IsWhole = true });
            }
        });
        while (!adding.IsCompleted || queue.IsBusy)
        {
            queue.AddWaitDownloaderBackendOPDone();
            queue.Tick(0);
        }
        Assert.Equal((Count, Count), (ended, queue.totalWaitSize));
    }

    string Running() => string.Concat(_files.Where(static file => file.Value.IsRunning).Select(static file => file.Key));

    void Take(string step)
    {
        if (step == "release") NimboDownloadFactory.AddEngineDownloaderBackendDone();
        else if (step == "resume") NimboDownloadFactory.ResumeDownloadService();
        else if (step == "restart") Bus.StartAgent(this);
        else foreach (var name in step[1..]) Take(step[0], name);
    }

    void Take(char what, char name)
    {
        _files.TryAdd(name, new(new() { NimBoFilePath = $"{char.ToLower(name)}", FileSize = int.MaxValue }, Config()));
        var file = _files[name];
        switch (what)
        {
            case '+': Queue.AddWaitDownloader(file); break;
            case '=': Queue.AddWaitDownloaderBackend(file); break;
            case '.': file.IsWhole = true; break;
            case '!': file.MarkError(-2, "cut"); break;
            case '^': NimboDownloadFactory.ReAddEngineDownloaderBackend(file); break;
        }
    }
}
