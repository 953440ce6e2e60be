using System;
using System.Diagnostics;
using System.IO;
using System.IO.Compression;
using System.Linq;
using Engine;
using Xunit;

namespace Tests.player;

/// <summary>Runs the player as a separate process, which draws without a window.</summary>
public class PlayerTests(SamplePackage sample) : IClassFixture<SamplePackage>
{
    /// <summary>The process doesn't inherit the environment variables for the game, but gets the given ones.</summary>
    internal static Process Start(string[] args, params (string Name, string Value)[] variables)
    {
        var start = new ProcessStartInfo("dotnet", [Path.Combine(AppContext.BaseDirectory, "Player.dll"), .. args])
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
            Environment = { ["SDL_VIDEO_DRIVER"] = "offscreen" },
        };
        foreach (var name in start.Environment.Keys.Where(name => name.StartsWith("VELTRA_")).ToArray()) start.Environment.Remove(name);
        foreach (var (name, value) in variables) start.Environment[name] = value;
        return Process.Start(start)!;
    }

    internal static (int Code, string Output, string Error) Play(params string[] args)
    {
        using var player = Start(args);
        var error = player.StandardError.ReadToEndAsync();
        var output = player.StandardOutput.ReadToEnd();
        player.WaitForExit();
        return (player.ExitCode, output, error.Result);
    }

    [Theory]
    [InlineData("--package x --fly", "--fly")]
    [InlineData("--package x --frames ten", "'ten'")]
    [InlineData("--package x --frames -5", "'-5'")]
    [InlineData("--package x --size 1280", "'1280'")]
    [InlineData("--package x --scene", "--scene")]
    [InlineData("--package x --service closed,cut=x", "cut=x")]
    [InlineData("--debug", "--package")]
    public void WhatItCantUnderstandGetsTheUsage(string line, string reason)
    {
        var (code, _, error) = Play(line.Split(' '));
        Assert.Equal(2, code);
        Assert.Contains(reason, error.Split('\n')[0]);
        Assert.Contains("usage:", error);
    }

    [Fact]
    public void APackageThatIsNoneIsNamedInOneLine()
    {
        using var folder = new TemporaryFolder();
        File.WriteAllText(folder["text"], "no zip");
        using (var zip = ZipFile.Open(folder["zip"], ZipArchiveMode.Create)) zip.CreateEntry("assets/other");
        foreach (var name in (string[])["missing", "text", "zip"])
        {
            var (code, _, error) = Play("--package", folder[name], "--data", folder["data"]);
            Assert.Equal(1, code);
            Assert.Contains(folder[name], Assert.Single(error.Split('\n', StringSplitOptions.RemoveEmptyEntries)));
        }
    }

    [Fact]
    public void AnUnknownSceneEndsTheRunAtOnce()
    {
        using var folder = new TemporaryFolder();
        var (code, _, error) = Play("--package", sample.File, "--data", folder.Path, "--scene", "gallery/nowhere", "--frames", "5");
        Assert.Equal((1, "Scene gallery/nowhere is in no loaded bundle"), (code, error.Trim()));
    }

    [Fact]
    public void ASecondPlayerIsKeptOutOfTheDataFolderUntilTheFirstIsKilled()
    {
        using var folder = new TemporaryFolder();
        string[] common = ["--package", sample.File, "--data", folder.Path, "--size", "320x180"];
        using var first = Start(common);
        try
        {
            // Its first log line comes after it has taken the lock.
            Assert.NotNull(first.StandardOutput.ReadLine());
            WholeFile.Write(folder["files/save"], "");
            var (code, _, error) = Play([.. common, "--fresh", "--frames", "1"]);
            Assert.Equal(1, code);
            Assert.Matches("^Another player .* --data$", error.Trim());
            Assert.True(File.Exists(folder["files/save"]));
        }
        finally
        {
            first.Kill();
            first.WaitForExit();
        }
        Assert.Equal(0, Play([.. common, "--frames", "1"]).Code);
    }

    [Fact]
    public void APressThatNeverHappensFailsTheRun()
    {
        using var folder = new TemporaryFolder();
        var (code, _, error) = Play(
            "--package", sample.File, "--data", folder.Path, "--size", "320x180", "--frames", "3", "--press", "Nowhere");
        Assert.Equal(1, code);
        Assert.Contains("--press Nowhere", error);
    }

    [Fact]
    public void FreshDeletesOnlyWhatTheGameHasMade()
    {
        using var folder = new TemporaryFolder();
        var kept = Put("home/files/_temp/letter", "game/notes");
        Assert.Equal((0, 0), (Run("home"), Run("game")));
        var state = Put("game/files/save", "game/cache/picture");
        Assert.Equal((1, 0), (Run("home", "--fresh"), Run("game", "--fresh")));
        Assert.Equal(kept, kept.Concat(state).Where(File.Exists));

        string[] Put(params string[] names)
        {
            string[] paths = [.. names.Select(name => folder[name])];
            foreach (string path in paths) WholeFile.Write(path, "");
            return paths;
        }

        int Run(string data, params string[] more) =>
            Play(["--package", sample.File, "--data", folder[data], "--size", "320x180", "--frames", "1", .. more]).Code;
    }

    [Fact]
    public void EqualRunsShowEqualPictures()
    {
        using var folder = new TemporaryFolder();
        byte[][] pictures = [.. new[] { 60, 60, 20 }.AsParallel().AsOrdered().Select((frames, run) => Picture($"{run}", frames))];
        Assert.Equal(pictures[0], pictures[1]);
        Assert.NotEqual(pictures[0], pictures[2]);

        byte[] Picture(string name, int frames)
        {
            var played = Play(
                "--package", sample.File, "--data", folder[name], "--scene", "Demo",
                "--frames", $"{frames}", "--size", "640x360", "--screenshot", folder[name + ".png"]);
            Assert.Equal((0, "", ""), played);
            return File.ReadAllBytes(folder[name + ".png"]);
        }
    }
}
