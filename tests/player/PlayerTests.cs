using System;
using System.Diagnostics;
using System.IO;
using System.IO.Compression;
using Xunit;

namespace Tests.player;

/// <summary>The program itself, as a process with a screen in memory.</summary>
public class PlayerTests(SamplePackage sample) : IClassFixture<SamplePackage>
{
    internal static (int Code, string Output, string Error) Play(params string[] args)
    {
        var start = new ProcessStartInfo("dotnet", [Path.Combine(AppContext.BaseDirectory, "Player.dll"), .. args])
        {
            RedirectStandardOutput = true, RedirectStandardError = true, Environment = { ["SDL_VIDEO_DRIVER"] = "offscreen" },
        };
        using var player = Process.Start(start)!;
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
    public void EqualRunsShowEqualPictures()
    {
        using var folder = new TemporaryFolder();
        var picture = Picture("first", 60);
        Assert.Equal(picture, Picture("second", 60));
        Assert.NotEqual(picture, Picture("earlier", 20));

        byte[] Picture(string name, int frames)
        {
            var played = Play("--package", sample.File, "--data", folder[name], "--scene", "Demo", "--frames", $"{frames}", "--size", "640x360", "--screenshot", folder[name + ".png"]);
            Assert.Equal((0, "", ""), played);
            return File.ReadAllBytes(folder[name + ".png"]);
        }
    }
}
