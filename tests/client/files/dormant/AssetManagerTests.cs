using System;
using System.Collections;
using System.Linq;
using Engine;
using Veltra.Framework;
using Xunit;
using LoadRequest = Veltra.Framework.LoadRequest;

namespace Tests.client.files.dormant;

public sealed class AssetManagerTests : IDisposable
{
    readonly TestGame _game = new();
    readonly AssetManager _manager;

    public AssetManagerTests()
    {
        SmallBundles.Write("", "a: b c, b: d, c: d, d, p: q, q: p, 1, 2, 3, 4, 5, 6");
        AssetManager.Create();
        _manager = AssetManager.Instance!;
        _manager.Init(assetCacheSize: 10, bundleCacheSize: 20);
    }

    static AssetBundleLoader Loader => AssetBundleLoader.Instance;

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Bundles_are_unloaded_with_what_only_they_need(bool isAsync)
    {
        Load("a");
        Load("c");
        Load("p");
        Assert.Equal("a b c d p q", SmallBundles.Loaded);
        Assert.False(Loader.UnloadAssetBundle("d", true));
        Assert.True(Loader.UnloadAssetBundle("a", true));
        Assert.Equal("p q", SmallBundles.Loaded);
        Assert.False(Loader.UnloadAssetBundle("p", true));   // Both bundles need each other.
        Assert.Empty(_game.Errors);

        void Load(string name)
        {
            AssetBundle? bundle = null;
            if (!isAsync) bundle = Loader.LoadAssetBundle(name);
            else Run(Loader.LoadAssetBundleAsync(name, loaded => bundle = loaded));
            Assert.Equal(name, bundle!.Name);
        }
    }

    [Fact]
    public void A_synchronous_load_overtakes_a_pending_one()
    {
        AssetBundle? late = null;
        _manager.Run(Loader.LoadAssetBundleAsync("a", bundle => late = bundle));
        var early = Loader.LoadAssetBundle("a");
        _game.Step(6);
        Assert.Same(early, late);
        Assert.Equal("a b c d", SmallBundles.Loaded);
        Assert.True(Loader.UnloadAssetBundle("a", true));
        Assert.Equal("", SmallBundles.Loaded);
    }

    [Fact]
    public void A_bundle_for_which_a_pending_load_waits_stays_in_a_full_cache()
    {
        _manager.Init(assetCacheSize: 10, bundleCacheSize: 5);
        EngineObject? late = null;
        _manager.LoadAssetAsync("Assets/1/1", typeof(TextAsset), (asset, _) => late = asset);
        var early = Load("1");
        foreach (var name in new[] { "2", "3", "4", "5", "6" }) Load(name);
        _game.Step(8);
        Assert.NotNull(early);
        Assert.Same(early, late);
    }

    [Fact]
    public void A_load_can_be_cancelled()
    {
        _manager.Run(Loader.LoadAssetBundleAsync("a", Assert.Null));
        Assert.True(Loader.UnloadAssetBundle("a", true));
        _game.Step(6);
        Assert.Equal("", SmallBundles.Loaded);
        Assert.Empty(_game.Errors);
    }

    [Fact]
    public void A_full_cache_unloads_the_oldest_bundle_that_nobody_needs()
    {
        _manager.Init(assetCacheSize: 10, bundleCacheSize: 5);
        var assets = new[] { "1", "2", "3", "4", "5" }.Select(Load).ToArray();
        var user = new SceneObject();
        _manager.ReferenceAssetWithGo(user, assets[0]);
        _manager.ReferenceAssetWithGo(user, assets[0]);
        Loader.DontUnLoadAssetBundle("2");
        Load("6");
        Assert.Equal("1 2 4 5 6", SmallBundles.Loaded);
        Assert.False(_manager.TryGetAssetReference(assets[2], out _));

        foreach (var name in new[] { "4", "5", "6" }) Loader.DontUnLoadAssetBundle(name);
        Assert.NotNull(Load("3"));   // The cache is full of bundles in use, and yet the new one stays.

        SceneObject.DestroyNow(user);
        Assert.True(Loader.UnloadAssetBundle("1", true));
        Assert.Empty(_game.Errors);
    }

    [Fact]
    public void Requests_are_done_one_after_another()
    {
        var calls = "";
        Ask("first", "Assets/a/a", "Assets/a/none", "nowhere");
        Ask("failing", "Assets/1/1");
        Ask("last", @"Assets\a\a", "Assets/2/2");
        _game.Step(20);
        Assert.Equal("first: a - -, failing: 1, last: a 2, ", calls);
        Assert.Contains("mine", Assert.Single(_game.Errors));
        Assert.Contains("No found none in a", _game.Complaints);
        foreach (var name in new[] { "a", "1", "2" }) Assert.True(Loader.UnloadAssetBundle(name, true));

        void Ask(string tag, params string[] paths)
        {
            var request = new LoadRequest();
            foreach (var path in paths) request.AddTask(path, path);
            _manager.LoadRequestAsync(request, _ =>
            {
                var texts = paths.Select(path => TextOf(request.GetLoadedResByTag(path)));
                calls += $"{tag}: {string.Join(' ', texts)}, ";
                if (tag == "failing") throw new InvalidOperationException("mine");
            });
        }
    }

    [Fact]
    public void Simultaneous_loads_of_an_asset_give_the_same()
    {
        EngineObject? first = null, second = null;
        _manager.LoadAssetAsync("Assets/a/a", typeof(TextAsset), (asset, _) => first = asset);
        _manager.LoadAssetAsync("Assets/a/a", typeof(TextAsset), (asset, _) => second = asset);
        _game.Step(8);
        Assert.NotNull(first);
        Assert.Same(first, second);
        Assert.False(Loader.UnloadAssetBundle("a", true));   // Each asset that was handed out keeps the bundle loaded.
    }

    static string TextOf(EngineObject? asset) => asset == null ? "-" : ((TextAsset)asset).Text;

    EngineObject? Load(string name) => _manager.LoadAsset($"Assets/{name}/{name}", typeof(TextAsset));

    void Run(IEnumerator steps)
    {
        var routine = _manager.Run(steps);
        for (var frames = 20; routine.IsRunning && frames > 0; frames--) _game.Step();
        Assert.False(routine.IsRunning);
    }
}
