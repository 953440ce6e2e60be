/*
 * Checks how a game starts from its package, a zip archive with the player's bundle under
 * "engine/player". The first test packs settings, scenes and a built-in text, starts a game on
 * them and reads each back through the engine. The second gives Game.Start packages it can't use
 * and expects one kind of exception and no running game.
 */
using System.IO;
using System.IO.Compression;
using System.Text;
using Engine;
using Engine.Scenes;
using Xunit;

namespace Tests.engine.assets;

public class PlayerBundleTests
{
    [Theory]
    [InlineData(null, "Start")]
    [InlineData("Other", "Other")]
    public void The_package_brings_the_first_scene_and_its_settings(string? asked, string expected)
    {
        var writer = new BundleWriter("engine/player") { Settings = { ["start.scene"] = "Start", ["layers"] = "Default, Water" } };
        var (empty, _) = TreeWriter.Write(new DraftTree());
        writer.AddScene("Assets/Scenes/Start.scene", empty);
        writer.AddScene("Assets/Scenes/Other.scene", empty);
        writer.Add("UI/Text.txt", typeof(TextAsset), Encoding.UTF8.GetBytes("built in"));
        // Declared before the game, so it is disposed after it and the package outlives the game
        // that reads it.
        using var package = new TemporaryFolder();
        Write(package["game.pkg"], "engine/player", writer.Write());

        using var game = new TestGame(o => o with { Package = package["game.pkg"], Scene = asked });
        var request = Resources.LoadAsync("UI/Text", typeof(TextAsset));
        game.Step();
        Assert.Equal(expected, SceneManager.ActiveScene.Name);
        Assert.Equal(1, Layers.Find("Water"));
        // The setting keeps its value even when the options ask for another scene, which only
        // overrides it for this start.
        Assert.Equal("Start", Settings.Get("start.scene"));
        Assert.Equal("none", Settings.Get("unknown", "none"));
        Assert.Equal("built in", ((TextAsset)request.Asset!).Text);
        // Built-in assets need their path; the bare file name, which is enough in a bundle, finds
        // nothing.
        Assert.True(Resources.Load("Text", typeof(TextAsset)) == null);
        Assert.Empty(game.Log);
    }

    /// <summary>
    /// In turn: no file, a file that is no archive, an archive without the player's entry, and an
    /// entry whose bytes are no bundle.
    /// </summary>
    [Theory]
    [InlineData("missing.pkg")]
    [InlineData("text.pkg")]
    [InlineData("foreign.pkg")]
    [InlineData("damaged.pkg")]
    public void A_package_that_is_none_of_ours_ends_the_start(string name)
    {
        using var folder = new TemporaryFolder();
        File.WriteAllText(folder["text.pkg"], "no package");
        Write(folder["foreign.pkg"], "readme", [1]);
        Write(folder["damaged.pkg"], "engine/player", new byte[100]);
        var options = new GameOptions { DataFolder = folder["data"], Package = folder[name] };
        var fault = Assert.Throws<PackageException>(() => Game.Start(options));
        Assert.StartsWith(folder[name] + ": ", fault.Message);
        Assert.DoesNotContain('\n', fault.Message);
        // A failed start must not leave a game behind that counts as running.
        Assert.False(Game.Running);
    }

    static void Write(string path, string name, byte[] bytes)
    {
        using var zip = ZipFile.Open(path, ZipArchiveMode.Create);
        using var entry = zip.CreateEntry(name, CompressionLevel.NoCompression).Open();
        entry.Write(bytes);
    }
}
