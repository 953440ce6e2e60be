/*
 * Writes sound packages into the folder for downloads, has the package manager reload them, and
 * checks which bank and which click are then in use. Download makes a whole package, one with a
 * broken bank or a file that is no zip. A broken package has to be reported, and the sounds that
 * came with the game must go on working.
 */
using System.IO;
using System.IO.Compression;
using System.Linq;
using System.Text;
using Engine;
using KZ;
using Tests.engine.sound;
using Xunit;

namespace Tests.client.render;

public sealed class SoundUpdateTests(SoundContent content) : IClassFixture<SoundContent>
{
    /// <summary>
    /// Differs from the pitch of the click that came with the game, so the recording tells which
    /// file was played.
    /// </summary>
    const int NewClick = 1300;

    [Theory]
    [InlineData("whole", false, NewClick)]
    [InlineData("whole", true, NewClick)]
    [InlineData("no zip", false, SoundContent.Click)]
    [InlineData("no zip", true, SoundContent.Click)]
    [InlineData("broken bank", false, SoundContent.Click)]
    [InlineData("broken bank", true, SoundContent.Click)]
    public void An_updated_init_package_counts_only_when_it_is_whole(string state, bool wasThereAtStart, int pitch)
    {
        // Declared before the game, so it is disposed after it.
        using var device = new TemporaryFolder();
        var file = device["files/_AB/Sound/Init.pck"];
        if (wasThereAtStart) Download(file, state);
        using var game = new TestGame(o => o with { Package = content.Package, DataFolder = device.Path });
        // The volume has to survive the reload: a file at full volume has the loudness 0.5, and 40
        // percent of that is the 0.2 expected below.
        WwiseHelper.SetRTPCValue("Sound", 40, null);
        if (!wasThereAtStart) Download(file, state);

        WwiseSoundFilePackageMgr.ReloadFilePackages();
        var heard = new Recording();
        WwiseHelper.Play("Click", WwiseHelper.GetWwiseGlabal(), null);
        game.Step(seconds: 0.2f);
        Assert.Equal(0.2, heard.Loudness(pitch, 0, 0.2), 0.01);
        Assert.Equal(SoundResult.Success, WwiseHelper.LoadBank("Level", async: true));
        // The error must appear for a broken package and must be absent for a whole one.
        Assert.Equal(state != "whole", game.Log.Any(line => line.Kind == LogKind.Error && line.Text.Contains("Init.pck")));
    }

    [Fact]
    public void A_broken_package_is_named_and_the_others_load()
    {
        using var game = new TestGame(o => o with { Package = content.Package });
        Download(Application.PersistentPath + "/_AB/Bad.pck", "no zip");
        Download(Application.PersistentPath + "/_AB/Good.pck", "whole", bank: "Extra");
        WwiseSoundFilePackageMgr.ReloadFilePackages();
        Assert.Contains((LogKind.Error, "WwiseEngine: AkFilePackage bank Bad.pck loading failed with result 3"), game.Log);
        Assert.Equal(SoundResult.Success, WwiseHelper.LoadBank("Extra", async: false));
        Assert.DoesNotContain(game.Log, line => line.Text.Contains("init.bank")); // It hasn't been updated.

        // A repair deletes the downloads, and the next update need not bring this package again.
        Directory.Delete(Application.PersistentPath + "/_AB", recursive: true);
        WwiseSoundFilePackageMgr.ReloadFilePackages();
        Assert.Equal(SoundResult.Success, WwiseHelper.LoadBank("Level", async: false));
    }

    static void Download(string file, string state, string bank = "Init")
    {
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        if (state == "no zip")
        {
            File.WriteAllText(file, state);
            return;
        }
        // The archive is complete only when it is disposed at the end of the method. Create mode
        // throws if the file exists, so each path can be written once.
        using var zip = ZipFile.Open(file, ZipArchiveMode.Create);
        // For any state but "whole", the state's own text becomes the content of the bank.
        Add($"{bank}.bank", Encoding.UTF8.GetBytes(state == "whole" ? SoundContent.InitBank : state));
        Add("Click.wav", Sounds.Wav(NewClick));

        void Add(string name, byte[] bytes) => ZippedGame.Add(zip.CreateEntry(name, CompressionLevel.NoCompression), bytes);
    }
}
