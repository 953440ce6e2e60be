/*
 * Checks that Preferences keeps texts and numbers over a restart, and copes with damaged files and
 * failed writes. Preferences, Game, Disk.Current and Log are static, so the constructor opens the
 * preferences in a fresh folder and Dispose puts the shared state back. Restart closes and reopens
 * them, so that what is read afterwards has been through the file.
 */
using System;
using System.IO;
using System.Threading;
using Engine;
using Xunit;

namespace Tests;

public sealed class PreferencesTests : IDisposable
{
    readonly TemporaryFolder _folder = new();

    public PreferencesTests() => Preferences.Open(_folder.Path);

    public void Dispose()
    {
        Game.End();
        Preferences.Close();
        Disk.Current = new Disk();
        Log.Reset();
        _folder.Dispose();
    }

    [Theory]
    [InlineData("")]
    [InlineData("two\r\nlines\t\"quoted\" \\ <b>ü漢😀</b> \0\u2028")]
    public void TextsSurviveARestart(string text)
    {
        // The text is key and value at once, so an empty key and one full of special characters
        // have to survive too.
        Preferences.SetText(text, text);
        Restart();
        Assert.Equal(text, Preferences.GetText(text, "missing"));
    }

    [Theory]
    [InlineData(0.1f)]
    [InlineData(float.Epsilon)]
    [InlineData(-float.MaxValue)]
    [InlineData(float.NaN)]
    [InlineData(float.NegativeInfinity)]
    public void NumbersSurviveARestart(float number)
    {
        Preferences.SetFloat("volume", number);
        Restart();
        // Assert.Equal takes NaN as equal to NaN, which the == operator would not.
        Assert.Equal(number, Preferences.GetFloat("volume", -100));
    }

    [Fact]
    public void TheGameSavesAfterTheFrameAndWaitsAtItsEnd()
    {
        var options = new GameOptions { DataFolder = _folder.Path };
        Game.Start(options);
        Preferences.SetText("frame", "saved");
        Game.Step(0.1f);
        // The file may appear only after Step has returned, so this waits for up to ten seconds.
        Assert.True(SpinWait.SpinUntil(() => File.Exists(_folder["files/preferences.json"]), 10_000));
        // No frame follows this change, so only Game.End can save it.
        Preferences.SetText("end", "saved too");
        Game.End();

        Game.Start(options);
        Assert.Equal(("saved", "saved too"), (Preferences.GetText("frame"), Preferences.GetText("end")));
    }

    [Fact]
    public void AKeyHoldsWhatWasSetLastUntilDeleted()
    {
        Preferences.SetText("key", "text");
        Preferences.SetFloat("key", 2);
        Assert.Equal(("none", 2f, true), (Preferences.GetText("key", "none"), Preferences.GetFloat("key"), Preferences.Has("key")));
        // Puts the key into the file first, so that the deletion has to reach the file as well.
        Preferences.Flush();
        Preferences.Delete("key");
        Restart();
        Assert.Equal(("", -1f, false), (Preferences.GetText("key"), Preferences.GetFloat("key", -1), Preferences.Has("key")));
    }

    [Theory]
    [InlineData("")]
    [InlineData("null")]
    [InlineData("{}")]
    [InlineData("{ \"Texts\": { \"a\": null }, \"Floats\": {} }")]
    [InlineData("{ \"Texts\": { \"a\": \"\\ud800\" }, \"Floats\": {} }")]
    [InlineData("{ \"Texts\": { \"a\": \"b\" }, \"Floats\": { \"c\": 1")]
    public void DamagedFileIsSetAsideAndTheNextStartIsClean(string damaged)
    {
        Preferences.SetText("a", "b");
        Preferences.Flush();
        // Takes the file's name from the folder, which also shows that saving leaves just one
        // file.
        string file = Assert.Single(Directory.GetFiles(_folder.Path));
        File.WriteAllText(file, damaged);
        int warnings = 0;
        Log.Received += (text, _, kind) => warnings += kind == LogKind.Warning && text.Contains(file) ? 1 : 0;

        Preferences.Open(_folder.Path);
        Assert.False(Preferences.Has("a"));
        // Still one file, with the damaged text unchanged, so nothing was lost or written over by
        // opening.
        Assert.Equal(damaged, File.ReadAllText(Assert.Single(Directory.GetFiles(_folder.Path))));
        Preferences.SetText("a", "c");
        Restart();

        Assert.Equal("c", Preferences.GetText("a"));
        // The restart adds no second warning, because the file written since then is sound.
        Assert.Equal(1, warnings);
    }

    [Fact]
    public void AFailedWriteIsLoggedAndMadeUpForAtTheEnd()
    {
        int faults = 0;
        Log.Received += (_, _, kind) => faults += kind == LogKind.Exception ? 1 : 0;
        // Lets one change through and refuses the next and those after it, so Flush can't finish.
        Disk.Current = new StoppedDisk(1);
        Preferences.SetText("a", "b");
        Preferences.Flush();
        Assert.Equal(1, faults);

        Disk.Current = new Disk();
        // Closing has to write again what the failed Flush could not, now on a working disk.
        Restart();
        Assert.Equal("b", Preferences.GetText("a"));
    }

    [Fact]
    public void AFrameWithoutChangesAllocatesNothing()
    {
        Preferences.SetText("a", "b");
        Preferences.Flush();
        // One call before the count starts, so that what is allocated only once doesn't matter.
        Preferences.WriteChanges();
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 100; i++)
            Preferences.WriteChanges();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    void Restart()
    {
        Preferences.Close();
        Preferences.Open(_folder.Path);
    }
}
