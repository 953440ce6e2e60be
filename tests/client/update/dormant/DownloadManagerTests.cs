/*
 * Checks what DownloadManager and FtpHelper leave behind when a download does not come to its end.
 * HalfServer sends half of a file and then holds the connection, so a test can wait for progress
 * and act in the middle of a transfer. Requests are played by PathServer.PlayUntil, and the file
 * on disk, the flags of the request and the callbacks are compared afterwards.
 */
using System.IO;
using System.Text;
using Engine;
using KZ;
using Services;
using Veltra.Framework;
using Xunit;
using Task = System.Threading.Tasks.Task;

namespace Tests.client.update.dormant;

public class DownloadManagerTests(SamplePackage sample) : IClassFixture<SamplePackage>
{
    [Theory]
    [InlineData("cancel")]
    [InlineData("destroy")]
    public void An_unfinished_file_is_dropped_and_the_old_one_stays(string end)
    {
        using var game = new TestGame();
        using var server = HalfServer();
        string path = Path.Join(game.Folder, "file");
        File.WriteAllText(path, "old");
        // Both requests write to the same path, so the text there tells which of them got through.
        var (stopped, next) = (Request(server.Address + "half"), Request(server.Address + "whole"));
        bool isCalled = false, isNextCalled = false;
        DownloadManager.Instance.DownloadRequestAsync(stopped, _ => isCalled = true);
        DownloadManager.Instance.DownloadRequestAsync(next, _ => isNextCalled = true);
        PathServer.PlayUntil(() => stopped.Progress > 0);
        // Two of four bytes have come, hence 0.5, and the old file must still be whole.
        Assert.Equal((0.5, "old"), (stopped.Progress, File.ReadAllText(path)));

        if (end == "cancel")
        {
            stopped.Cancle();
            // Cancelling one request must let the queue go on to the next.
            PathServer.PlayUntil(() => isNextCalled);
            Assert.False(next.Fail);
            Assert.Equal("whole", File.ReadAllText(path));
        }
        else
        {
            SceneObject.DestroyNow(DownloadManager.Instance.Object);
            // Destroying the manager also cancels the request that was still waiting, and neither
            // callback comes.
            Assert.True(stopped.IsCancel && next.IsCancel && !isNextCalled);
            Assert.Equal("old", File.ReadAllText(path));
        }
        // A cancelled request counts as failed, but its callback is not called.
        Assert.True(stopped.Fail && !isCalled);
        Assert.False(File.Exists(path + WholeFile.HalfWritten));
        Assert.Empty(game.Errors);

        DownloadRequest Request(string address)
        {
            var request = new DownloadRequest();
            request.AddTask("file", address, path, NetType.HTTP);
            return request;
        }
    }

    /// <summary>
    /// The server cuts the transfer and gives no size, so the client cannot find the loss by
    /// comparing lengths. Neither the request nor the direct call may hand out the part that came.
    /// </summary>
    [Fact]
    public void Half_a_file_is_none_also_when_the_server_tells_no_sizes()
    {
        using var game = new TestGame();
        Deployment.Current = new() { AllowPlainFtp = true };
        using var server = new FtpServer { TellsSizes = false, Files = { ["map"] = new byte[100] }, Faults = { ["map"] = FtpFault.Cut } };
        var request = new DownloadRequest();
        request.AddTask("map", $"ftp://{server.Host}/map", Path.Join(game.Folder, "map"));
        DownloadManager.Instance.DownloadRequestAsync(request, null);
        PathServer.PlayUntil(() => request.IsDone || request.IsCancel);
        Assert.Equal((true, false), (request.Fail, File.Exists(Path.Join(game.Folder, "map"))));
        Assert.Null(new FtpHelper("ftp://" + server.Host).DownloadFileBytes("map"));
    }

    /// <summary>
    /// The run ends with the request half done. The two singletons are touched as well, so that
    /// their statics are filled before the check that nothing of the run is remembered.
    /// </summary>
    [Fact]
    public void No_static_remembers_a_run_that_ends_during_a_download() => Statics.AssertForgottenAfter(sample, static _ =>
    {
        using var game = new TestGame();
        using var server = HalfServer();
        var request = new DownloadRequest();
        request.AddTask("file", server.Address + "half", Path.Join(game.Folder, "file"), NetType.HTTP);
        DownloadManager.Instance.DownloadRequestAsync(request, null);
        PathServer.PlayUntil(() => request.Progress > 0);
        Assert.Equal("MD5Version.xml", MD5FileHotfix.GetInstance().GetVersionName());
        Assert.NotNull(HttpManager.Instance);
    });

    /// <summary>A server that sends all of the file "whole", and the first half of any other file.</summary>
    static ScriptedServer HalfServer() => new(async (request, stream, stop) =>
    {
        var isWhole = request.StartsWith("GET /whole ");
        var text = isWhole ? "whole" : "ha";
        // Announces 4 bytes where only the 2 of "ha" follow, which makes the progress 0.5.
        var head = $"HTTP/1.1 200 OK\r\nConnection: close\r\nContent-Length: {(isWhole ? 5 : 4)}\r\n\r\n";
        await stream.WriteAsync(Encoding.ASCII.GetBytes(head + text), stop);
        // Keeps the connection open until the server is disposed. If it closed here, the download
        // would end by itself before a test could act on it.
        if (!isWhole) await Task.Delay(-1, stop);
    });
}
