/*
 * Follows content through the packer into the running game: dependencies between bundles, built-in
 * resources, and the two ways to extend the packer, a pack step and an importer. The first test
 * uses the shared sample package, the second writes its own content. AddThings and ShoutImporter
 * below are not called by the tests; the packer finds them by their attributes once this assembly
 * is registered as a module.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Security.Cryptography;
using System.Text;
using Engine;
using Packer;
using Xunit;

namespace Tests;

/// <summary>Packs content and loads it in the game.</summary>
public sealed class PackRoadTests
{
    static string InPackage(string bundle) => $"{Application.StreamingPath}/Bundles/Android/{bundle}";

    [Fact]
    public void Dependencies_follow_from_references()
    {
        var package = new SamplePackage();
        using var game = new TestGame(options => options with { Package = package.File });
        var bundle = AssetBundle.LoadFromFile(InPackage("Android"), 10)!;
        var manifest = (BundleManifest?)bundle.LoadAsset("AssetBundleManifest", typeof(BundleManifest));
        // The order is compared too, with demo_pier ahead of the two bundles that demo_hill also
        // needs.
        Assert.Equal(["demo_pier", "demo_atlas", "demo_rope"], manifest!.AllDependencies("demo_harbour"));
        Assert.Equal(["demo_atlas", "demo_rope"], manifest.AllDependencies("demo_hill"));
        Assert.Empty(manifest.AllDependencies("demo_rope"));
        // Named by "figure_*": a figure's template and model share a bundle, and need no other figure's.
        Assert.Equal(["cast_materials"], manifest.AllDependencies("figure_oldmoss"));
        var rope = package.Entries["assets/Bundles/Android/demo_rope"];
        // The manifest's hash is the SHA-256 of the whole entry in capital hex digits, unlike the
        // 32-bit hash in the block index, which leaves out the first ten bytes.
        Assert.Equal(Convert.ToHexString(SHA256.HashData(rope)), manifest.Hash("demo_rope"));
    }

    [Fact]
    public void Built_in_resources_importers_and_pack_steps_reach_the_game()
    {
        // This must come before Pack, or nothing would import the .shout file and the step would
        // not run.
        Modules.Add(typeof(PackRoadTests).Assembly);
        using var content = new TemporaryContent
        {
            ["settings/test.txt"] = "test.step = on\nlayers = Default, Sky\n",
            ["scripts/net/Messages.pb"] = "types",
            ["art/UI/Resources/Icons/Moon.txt"] = "moon",
            ["art/UI/bundle.txt"] = "ui",
            ["art/UI/Sun.shout"] = "sun",
            ["art/UI/List.asset"] = "<AssetList><assets><i>UI/Resources/Icons/Moon.txt</i><i>UI/Sun.txt</i></assets></AssetList>",
        };
        content.Pack();
        using var game = new TestGame(options => options with { Package = content.Package });

        // Layers are numbered from 0 in the order of the setting, so Sky, the second, is 1.
        Assert.Equal(1, Layers.Find("Sky"));
        Assert.Equal("moon", Resources.Load<TextAsset>("Icons/Moon")!.Text);
        // The list names Sun.txt, the path that the importer gives, and not the source file
        // Sun.shout. It also reaches from its bundle to Moon, which is a built-in resource.
        var list = (AssetList?)AssetBundle.LoadFromFile(InPackage("ui"), 10)!.LoadAsset("Assets/ProjectRes/UI/List", typeof(AssetList));
        Assert.Equal(["moon", "SUN"], list!.Assets.Select(asset => ((TextAsset)asset!).Text));
        Assert.Equal("raw", Encoding.UTF8.GetString(PackageFile.ReadAll(Application.StreamingPath + "/Fonts/raw.bin")!));
        var scripts = RawStoreIndex.Read(PackageFile.ReadAll(Application.StreamingPath + "/ORBFS/ORBFS_DB")!);
        // The first set may hold more than the second, so further scripts that the packer adds
        // don't matter.
        Assert.Subset(scripts.Select(row => row.Name).ToHashSet(), new HashSet<string> { "tests/step.lua", "net/Messages.pb" });
    }

    [PackStep]
    static void AddThings(Pack pack)
    {
        // Once registered, the step can also run for other packs in the same process, so it acts
        // only on content that asks for it by this setting.
        if (pack.Settings.Get("test.step") != "on") return;
        pack.AddScript("tests/step.lua", "return 1"u8.ToArray());
        pack.AddRawFile("Fonts/raw.bin", "raw"u8.ToArray());
    }

    /// <summary>Packs "Sun.shout" as the text asset "Sun.txt", in capitals.</summary>
    [Importer(".shout")]
    sealed class ShoutImporter : IImporter
    {
        public IEnumerable<PackAsset> Import(SourceFile file, Pack pack)
        {
            var text = File.ReadAllText(file.File).ToUpperInvariant();
            // The new ending becomes part of the asset's path, by which other files refer to it.
            return [new(file, Path.ChangeExtension(file.Path, ".txt"), typeof(TextAsset), Encoding.UTF8.GetBytes(text))];
        }
    }
}
