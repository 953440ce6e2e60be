/*
 * Checks that WholeFile.Write replaces a file completely or leaves it as it was, makes missing
 * folders and holds up only writers of the same path. Failures come from a StoppedDisk put into
 * the static Disk.Current, which Dispose sets back.
 */
using System;
using System.IO;
using System.Threading.Tasks;
using Engine;
using Xunit;

namespace Tests;

public sealed class WholeFileTests : IDisposable
{
    readonly TemporaryFolder _folder = new();

    public void Dispose()
    {
        Disk.Current = new Disk();
        _folder.Dispose();
    }

    [Fact]
    public void StoppedAnywhereTheFileIsOldOrNew()
    {
        string path = _folder["save.txt"];
        WholeFile.Write(path, "old content");

        int stops = 0;
        while (true)
        {
            // Each round lets one more change through than the last, until a write finishes
            // without being stopped.
            var disk = new StoppedDisk(stops);
            Disk.Current = disk;
            var fault = Record.Exception(() => WholeFile.Write(path, "new content, longer"));
            if (!disk.Stopped)
                break;
            Assert.IsType<IOException>(fault);
            Assert.Equal("old content", File.ReadAllText(path));
            stops++;
        }

        // Three changes could be refused; the first half of a write isn't counted.
        Assert.Equal(3, stops);
        Assert.Equal("new content, longer", File.ReadAllText(path));
        Assert.Equal([path], Directory.GetFileSystemEntries(_folder.Path));
    }

    [Fact]
    public async Task AFileThatIsBeingWrittenKeepsOnlyItsOwnPathWaiting()
    {
        string large = _folder["large"];
        Task next = Task.CompletedTask;
        WholeFile.Write(large, "first", (stream, _) =>
        {
            // Must not be waited for in here: it can go on only once the outer write has ended.
            next = Task.Run(() => WholeFile.Write(large, "next"));
            // Another path has to be written while the large file is still open.
            Assert.True(Task.Run(() => WholeFile.Write(_folder["save"], "")).Wait(TimeSpan.FromSeconds(10)));
        });
        await next;
        Assert.Equal("next", File.ReadAllText(large));
    }

    [Fact]
    public void MakesFoldersAndLeavesNoLitterAfterAFailure()
    {
        WholeFile.Write(_folder["a/b/c.bin"], [1, 2, 3]);
        Assert.Equal([1, 2, 3], File.ReadAllBytes(_folder["a/b/c.bin"]));

        // A folder has the file's name, so only the last step fails: the renaming.
        Assert.ThrowsAny<Exception>(() => WholeFile.Write(_folder["a/b"], "text"));
        // The folder is alone, so the half-written file beside it was removed.
        Assert.Equal([_folder["a/b"]], Directory.GetFileSystemEntries(_folder["a"]));
    }
}
