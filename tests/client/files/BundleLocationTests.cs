/*
 * Checks where bundles, the manifest, the asset map and file hashes are read from, and what
 * happens if a copy is damaged or missing. Tests start a game on the shared package, lay files
 * over it with Override or into the downloads with Write, and then call the static functions of
 * KZAssetBundleUtils. That class keeps its state between calls, so the order of Clear, Init,
 * InitBlock and InitNormalBlock is part of what is tested.
 */
using System.IO;
using System.IO.Hashing;
using System.Linq;
using Engine;
using GNBehaviorTree;
using KZ;
using Veltra.Core.FileSystem;
using Xunit;
using static KZ.KZAssetBundleUtils;

namespace Tests;

public sealed class BundleLocationTests(ChainPackage package) : IClassFixture<ChainPackage>
{
    /// <summary>
    /// The bundle "a" is looked for in the downloads, in a plain file of the package and in the package's block. The first two hold other
    /// bundles in its place, such as "b" and "c", or "x", which is damaged. Expected is the one that is loaded.
    /// </summary>
    [Theory]
    [InlineData("now", true, "b", "c", "a")]
    [InlineData("now", false, null, "c", "c")]
    [InlineData("now", false, null, "x", "a")]
    [InlineData("file", true, null, "c", "c")]
    [InlineData("file", true, null, "x", "a")]
    [InlineData("later", true, "b", "c", "a")]
    [InlineData("later", false, null, "c", "c")]
    [InlineData("later", false, null, "x", null)]
    [InlineData("boot", true, "b", "c", "b")]
    [InlineData("boot", true, "x", "c", "c")]
    [InlineData("boot", true, null, "c", "c")]
    [InlineData("boot", true, null, "x", null)]
    public void A_bundle_comes_from_the_first_place_that_its_form_tries(
        string form, bool blocks, string? download, string plain, string? expected)
    {
        // The form "boot" loads before the asset manager is initialised, so the game starts
        // without it.
        using var game = package.Start(withAssets: form != "boot");
        isOpenOneBlocking = blocks;
        if (download is not null) Write(Path.Join(Application.PersistentPath, AB_PERSISTENT_PATH, "a"), package.Packaged(download));
        Override("a", package.Packaged(plain));

        var path = GetAssetBundlePath("a");
        // An asynchronous request has to be made before the step, which gives it the frame to
        // complete. The other forms load within their call.
        var request = form == "later" ? LoadABFromFileAsync(path) : null;
        game.Step();
        var bundle = form switch
        {
            "later" => request!.Bundle,
            "boot" => LoadABFromFileBeforeHotupdate(path, true),
            _ => LoadABFromFile(path, form == "file"),
        };
        Assert.Equal(expected, bundle != null ? bundle.Name : null);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Without_a_manifest_the_start_fails_and_can_be_repeated(bool isCut)
    {
        using var game = package.Start(withAssets: false);
        isOpenOneBlocking = false;
        var manifest = package.Packaged(MANIFEST_BUNDLE);
        // One changed bit at the end keeps the length, so this is the damaged file, and the empty
        // array is the cut one.
        manifest[^1] ^= 1;
        Override(MANIFEST_BUNDLE, isCut ? [] : manifest);
        Assert.Contains("manifest bundle not found", Assert.Throws<FileNotFoundException>(Init).Message);
        Assert.Empty(GetAllDependencies("a"));

        // Leads the second Init past the bad plain file to the packaged manifest. The failed first
        // try must not block it.
        isOpenOneBlocking = true;
        Init();
        // The needs form a chain, a to b to c: all of them are b and c, the direct one is b.
        Assert.Equal(["b", "c"], GetAllDependencies("a"));
        Assert.Equal(["b"], GetDirectDependencies("a"));
        Assert.Empty(ChainPackage.Open);
    }

    [Fact]
    public void The_first_entry_of_an_asset_decides_and_a_cleared_map_is_read_anew()
    {
        using var game = package.Start();
        // Backslashes are accepted and the extension may be left out. Of the two bundles that hold
        // the icon, the first counts.
        Assert.Equal((true, "ui", ".prefab"), Find(@"Assets\ProjectRes\UI\Icon"));

        var map = new PBABMap
        {
            abnodes = { new(), Node("Twice", ".png", "one"), Node("Twice", ".mat", "two"), Node("Bare", null, "one") },
        };
        using var bytes = new MemoryStream();
        ProtoBuf.Serializer.Serialize(bytes, map);
        Override(ASSET_MAP_FILE, bytes.ToArray());
        // The map read at the start is kept until it is cleared. Afterwards the old icon is
        // unknown too.
        Clear();
        Init();
        Assert.Equal((true, "one", ".png"), Find("Twice"));
        Assert.All(["Bare", "", null, "Assets/ProjectRes/UI/Icon"], path => Assert.Equal((false, null, null), Find(path)));

        static PBABNode Node(string path, string? ext, string abName) => new() { path = path, ext = ext, abName = abName };
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_damaged_asset_map_gives_way_to_the_packaged_one_or_leaves_no_entries(bool downloaded)
    {
        using var game = package.Start(withAssets: false);
        var cut = package.Packaged(ASSET_MAP_FILE)[..^3];
        var copy = Path.Join(game.Folder, "copy");
        if (downloaded) Write(copy, cut);
        else Override(ASSET_MAP_FILE, cut);

        _LoadAssetMapPB(downloaded ? copy : null);
        // A damaged download falls back to the intact packaged map. If the packaged one is damaged
        // itself, nothing is found, but the call still returns.
        Assert.Equal(downloaded, Find("Assets/ProjectRes/a/A").Found);
        Assert.Contains(game.Log, line => line.Kind == LogKind.Error && line.Text.Contains(ASSET_MAP_FILE));
    }

    [Fact]
    public void The_hot_update_is_told_the_hashes_of_packaged_files()
    {
        using var game = package.Start(withAssets: false);
        // 0 means that no hash is known, here because neither table has been read.
        Assert.Equal([0u, 0u], Hashes("a", ASSET_MAP_FILE));

        InitNormalBlock();
        Assert.True(InitBlock(false));
        uint[] expected =
        [
            XxHash32.HashToUInt32(package.Packaged("a")[AB_SHUFFLE_BYTE..]),
            XxHash32.HashToUInt32(package.Packaged(ASSET_MAP_FILE)),
        ];
        Assert.Equal(expected, Hashes("a", ASSET_MAP_FILE));
        Assert.Equal([0u, 0u], Hashes("unknown", "unknown"));

        // A repair drops the block's reader. Only InitBlock(true) opens a new one.
        Clear();
        InitBlock(false);
        Assert.Equal([0u, expected[1]], Hashes("a", ASSET_MAP_FILE));
        InitBlock(true);
        Assert.Equal(expected, Hashes("a", ASSET_MAP_FILE));

        static uint[] Hashes(string bundle, string file) => [GetABHashFromInternal(bundle), GetHashFromNormalBlock(file)];
    }

    [Fact]
    public void A_package_without_the_two_tables_is_reported()
    {
        // This game has no chain package. Both calls must return and log one error each instead of
        // throwing.
        using var game = new TestGame();
        Assert.False(InitBlock(true));
        InitNormalBlock();
        Assert.Collection(game.Log.Where(line => line.Kind == LogKind.Error),
            line => Assert.Contains(DB_NAME, line.Text),
            line => Assert.StartsWith("Read normal block error:", line.Text));
    }

    /// <summary>
    /// The call stands first because tuple elements are evaluated from left to right, and it fills
    /// the two variables read after it.
    /// </summary>
    static (bool Found, string? Bundle, string? Extension) Find(string? path) =>
        (TryGetAssetBundleName(path, out var bundle, out var extension), bundle, extension);

    static void Override(string name, byte[] bytes) => Write(OuterPackage.GetRealPath(GetPlatBundlePath(name)), bytes);

    static void Write(string path, byte[] bytes)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllBytes(path, bytes);
    }
}
