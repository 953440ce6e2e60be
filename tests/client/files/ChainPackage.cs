using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine;
using KZ;
using Veltra.Core.FileSystem;

namespace Tests;

/// <summary>
/// A package of small bundles that need each other. The bundle "a" has the asset "A", which refers to the assets of the bundles that "a"
/// needs, and a second one, "A2". The others are alike, and "x" is damaged.
/// </summary>
public sealed class ChainPackage : IDisposable
{
    public const string Damaged = "x";

    public static readonly Dictionary<string, string[]> Needs = new()
    {
        ["a"] = ["b"], ["b"] = ["c"], ["c"] = [], ["d"] = ["c"],
        ["p"] = ["q"], ["q"] = ["c", "p"],
        ["x"] = ["b"], ["y"] = ["x"],
    };

    readonly TemporaryContent _content = new()
    {
        ["templates/a/A2.asset"] = "<AssetList/>",
        ["templates/UI/bundle.txt"] = "ui\nui_copy",
        ["templates/UI/Icon.prefab"] = "<Object><Object name='Glow'/></Object>",
        ["templates/UI/Words.txt"] = "words",
        ["templates/Resources/Help/Intro.txt"] = "built in",
        ["scenes/Plain.scene"] = "<Scene/>",
        ["scenes/Places/bundle.txt"] = ResourcesLoad.SCENE_AB_NAME,
        ["scenes/Places/Night/TownNight.scene"] = "<Scene/>",
        ["scenes/Places/Town.scene"] = "<Scene/>",
    };

    public ChainPackage()
    {
        foreach (var (name, needed) in Needs)
        {
            _content[$"templates/{name}/bundle.txt"] = name;
            string assets = string.Concat(needed.Select(other => $"<i>{AssetOf(other)}.asset</i>"));
            _content[$"templates/{AssetOf(name)}.asset"] = $"<AssetList><assets>{assets}</assets></AssetList>";
        }
        _content.Pack();

        var package = File.ReadAllBytes(_content.Package);
        var damaged = Packaged(Damaged);
        while (package.AsSpan().IndexOf(damaged) is >= 0 and var at) package.AsSpan(at, damaged.Length).Clear();
        File.WriteAllBytes(_content.Package, package);
    }

    /// <summary>The bundles that the engine has open.</summary>
    public static IEnumerable<string> Open =>
        AssetBundle.Loaded.Where(bundle => bundle != PlayerBundle.Current).Select(bundle => bundle.Name).Order();

    /// <summary>The path of an asset, "a/A2" for "A2". For a bundle "a" it is that of its first asset, "a/A".</summary>
    public static string AssetOf(string name) => $"{char.ToLower(name[0])}/{name.ToUpper()}";

    /// <summary>The bytes of a file in the package's folder of bundles.</summary>
    public byte[] Packaged(string name)
    {
        using var zip = System.IO.Compression.ZipFile.OpenRead(_content.Package);
        using var bytes = new MemoryStream();
        zip.GetEntry("assets/" + KZAssetBundleUtils.GetPlatBundlePath(name))!.Open().CopyTo(bytes);
        return bytes.ToArray();
    }

    public TestGame Start(bool withAssets = true)
    {
        var game = new TestGame(options => options with { Package = _content.Package });
        InnerPackage.Init();
        if (withAssets) KZAssetManager.getInstance.Init();
        return game;
    }

    public void Dispose() => _content.Dispose();
}
