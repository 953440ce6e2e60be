/*
 * Loads small bundles that depend on each other through an asset manager and checks which of them
 * stay loaded as their assets are requested and given back. The constructor writes the bundles and
 * then starts the manager, and Dispose ends the game after the test. A load counts as one use that
 * a matching UnuseAsset or UnuseAssetBundle ends, and SmallBundles.Loaded shows the result as
 * sorted names. Asynchronous requests are answered while the game is stepped, which Get hides from
 * tests that run both ways.
 */
using System;
using System.IO;
using Engine;
using Veltra.Core.FileSystem;
using Veltra.Framework;
using Veltra.Framework.Asset;
using Xunit;

namespace Tests.client.files.dormant;

public sealed class ReferenceStackTests : IDisposable
{
    const string Folder = "Bundles/Android/";

    readonly TestGame _game = new();

    /// <summary>
    /// Field initializers run before this body, so the game exists by the time the bundles are
    /// written.
    /// </summary>
    public ReferenceStackTests()
    {
        // Both b and c need d, which makes d shared, while p and q form a cycle. No bundle "late"
        // is written, so "broken" can't load until a test adds it.
        SmallBundles.Write(Folder, "a: b c, b: d, c: d, d, p: q, q: p, broken: b late p");
        VeltraAssetManager.Init();
    }

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Bundles_live_as_long_as_somebody_needs_them(bool isAsync)
    {
        var a = Get("Assets/a/a", isAsync)!;
        var c = Get("Assets/c/c", isAsync)!;
        Assert.Equal("a b c d", SmallBundles.Loaded);
        VeltraAssetManager.UnuseAsset(a);
        // Only a needed b, so b goes with it, but c is still in use and holds d.
        Assert.Equal("c d", SmallBundles.Loaded);
        VeltraAssetManager.UnuseAsset(c);
        Assert.Equal("", SmallBundles.Loaded);

        VeltraAssetManager.UnuseAsset(Get("Assets/p/p", isAsync)!);
        Assert.Equal("p q", SmallBundles.Loaded);   // Both bundles need each other.
        Assert.Empty(_game.Errors);
    }

    [Fact]
    public void Everybody_who_waits_gets_a_live_asset()
    {
        var answers = "";
        // The three requests wait for the same load. The first gives its use back inside its
        // callback and the second throws, and neither may cost the third its asset.
        Ask(asset => VeltraAssetManager.UnuseAsset(asset!));
        Ask(_ => throw new InvalidOperationException("mine"));
        Ask(asset => answers += ((TextAsset)asset!).Text);
        _game.Step(4);
        Assert.Equal("a", answers);
        Assert.Contains("mine", Assert.Single(_game.Errors));

        var again = VeltraAssetManager.GetAsset("a/a");
        // Three uses are left: that of the callback that threw, that of the third callback and
        // that of GetAsset. All four bundles must stay until the last one ends.
        for (var users = 3; users > 0; users--)
        {
            Assert.Equal("a b c d", SmallBundles.Loaded);
            VeltraAssetManager.UnuseAsset(again);
        }
        Assert.Equal("", SmallBundles.Loaded);

        void Ask(Action<EngineObject?> callback) => VeltraAssetManager.GetAssetAsync("Assets/a/a", (asset, _) => callback(asset), null);
    }

    [Fact]
    public void A_synchronous_load_overtakes_a_pending_one()
    {
        EngineObject? late = null;
        VeltraAssetManager.GetAssetAsync("Assets/a/a", (asset, _) => late = asset, null);
        var early = VeltraAssetManager.GetAsset("a/a");
        _game.Step(4);
        Assert.Same(early, late);
        Assert.Equal("a b c d", SmallBundles.Loaded);
        // Both requests got the same object, yet each counts as a use of its own, so it takes two
        // releases to unload the bundles.
        VeltraAssetManager.UnuseAsset(early);
        VeltraAssetManager.UnuseAsset(early);
        Assert.Equal("", SmallBundles.Loaded);
    }

    [Fact]
    public void A_bundle_that_is_given_back_at_once_takes_none_from_others()
    {
        var manager = new DefalutReferenceBundleManager(new DefaultAssetBundleLoader());
        AssetBundle? d = null;
        // The first callback returns d while the second request for it is still waiting, so d must
        // survive for the second.
        manager.GetAssetBunldeAsync("d", (bundle, _) => manager.UnuseAssetBundle(bundle!, true), null);
        manager.GetAssetBunldeAsync("d", (bundle, _) => d = bundle, null);
        _game.Step(6);
        Assert.Equal("d", SmallBundles.Loaded);
        manager.UnuseAssetBundle(d!, true);
        Assert.Equal("", SmallBundles.Loaded);
        Assert.Empty(_game.Errors);
    }

    /// <summary>"broken" needs a bundle that is missing, beside one that is there and one that is in use.</summary>
    [Theory]
    [InlineData("Assets/broken/broken", false, "AssetBundleLoader:Load Bundle Fail")]
    [InlineData("Assets/broken/broken", true, "AssetBundleLoader:Load Bundle Fail")]
    [InlineData("Assets/a/none", false, "DefaultAssetFromBundleLoader:Load Asset is null")]
    [InlineData("Assets/a/none", true, "DefaultAssetFromBundleLoader:Load Asset is null")]
    public void A_failed_load_leaves_nothing_behind_and_can_be_tried_again(string path, bool isAsync, string failure)
    {
        // Holding d makes both kinds of mistake visible: a failed load that releases too much
        // would unload it, and one that releases too little would leave more names beside it.
        var d = VeltraAssetManager.GetAsset("d/d");
        for (var tries = 2; tries > 0; tries--)
        {
            // A synchronous failure throws, while an asynchronous one calls back with null and
            // logs its error.
            if (isAsync) Assert.Null(Get(path, true));
            else Assert.Equal(failure, Assert.Throws<VeltraException>((Action)(() => Get(path, false))).Message);
            Assert.Equal("d", SmallBundles.Loaded);
        }
        if (isAsync) Assert.Contains(_game.Errors, error => error.Contains(failure));

        // Once "late" exists, "broken" loads in the same manager, so the earlier failures weren't
        // remembered. An asset that its bundle doesn't hold stays missing.
        SmallBundles.WriteBundle(Folder, "late", writer => writer.Add("late.txt", typeof(TextAsset), new byte[1]));
        if (path.Contains("broken")) Assert.NotNull(Get(path, isAsync));
        VeltraAssetManager.UnuseAsset(d);
    }

    /// <summary>
    /// The second map is well-formed XML, but the comment in it is enough to have the whole map
    /// refused.
    /// </summary>
    [Theory]
    [InlineData("<!DOCTYPE a [<!ENTITY x \"y\">]><Assets><a path=\"Assets/a/a\"><b>a</b></a></Assets>")]
    [InlineData("<Assets><a path=\"Assets/a/a\"><b>a</b></a><!-- comment --></Assets>")]
    [InlineData("no xml")]
    public void Without_a_sound_asset_map_nothing_is_found(string map)
    {
        File.WriteAllText(OuterPackage.GetRealPath("broken.xml"), map);
        Assert.Null(AssetMapXml.Read("broken.xml"));
        Assert.Single(_game.Errors);
    }

    EngineObject? Get(string path, bool isAsync)
    {
        if (!isAsync) return VeltraAssetManager.GetAsset(path);
        EngineObject? got = null;
        var calls = 0;
        VeltraAssetManager.GetAssetAsync(path, (asset, _) =>
        {
            got = asset;
            calls++;
        }, null);
        _game.Step(6);
        // The callback must come exactly once, also after a failure, when it brings null.
        Assert.Equal(1, calls);
        return got;
    }
}
