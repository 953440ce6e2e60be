using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using KZ;
using Xunit;

namespace Tests;

/// <summary>
/// How the uses of assets and bundles are counted. Small letters are bundles of <see cref="ChainPackage"/>, and capitals their assets. A
/// row has steps and, after "=", the state to which they lead. "A:2" is an asset with two users. "a:1/2" is a bundle with one user that two
/// bundles in use need, itself included; "?" marks one that isn't loaded. ">a" answers an asynchronous request, and "!" is an error, both
/// since the last row. After "then" stands what a callback does.
/// </summary>
public sealed class CountingTests(ChainPackage package) : IClassFixture<ChainPackage>, IDisposable
{
    readonly TestGame _game = package.Start();
    readonly Dictionary<string, AssetBundle?> _bundles = [];
    readonly List<string> _answers = [];

    static KZAssetBundleManager Bundles => KZAssetBundleManager.getInstance;
    static KZAssetManager Assets => KZAssetManager.getInstance;

    [Theory]
    [InlineData("get a = a:1/1 b:0/1 c:0/1", "put a =")]
    [InlineData("get a, get a = a:2/1 b:0/1 c:0/1", "put a = a:1/1 b:0/1 c:0/1", "put a =")]
    [InlineData("get a, get b = a:1/1 b:1/2 c:0/2", "put b = a:1/1 b:0/1 c:0/1", "put a =")]
    [InlineData("get a, get d, put a = c:0/1 d:1/1", "put d =")]
    [InlineData("get p, get q = c:0/2 p:1/2 q:1/2", "put p = c:0/1 p:0/1 q:1/1", "put q =")]
    // A release too many.
    [InlineData("get a, get b, put b, put b = a:1/1 b:0/1 c:0/1 !", "put a, put a = !")]
    // A failed load isn't repeated.
    [InlineData("get x = b:0/1 c:0/1 x:1/1? !", "get x, ask x = b:0/1 c:0/1 x:2/1?", "frame = b:0/1 c:0/1 x:2/1? >none", "clear =")]
    [InlineData("get y = b:0/1 c:0/1 x:0/1? y:1/1 !", "put y =")]
    // Plain files, and names that lead out of their folder.
    [InlineData("plain, get d = c:0/1 d:1/1", "put d, get ../../../c = ../../../c:1/1? !", "clear, ask ../../../c, frame = >none ! !")]
    public void Bundles_loaded_at_once(params string[] rows) => Play(rows);

    [Theory]
    [InlineData("ask a = a:0/0? b:0/0? c:0/0?", "frame = a:1/1 b:0/1 c:0/1 >a", "frame, put a =")]
    [InlineData("get a, ask a = a:1/1 b:0/1 c:0/1", "frame = a:2/1 b:0/1 c:0/1 >a")]
    [InlineData("get a, ask b, frame = a:1/1 b:1/2 c:0/2 >b", "put b = a:1/1 b:0/1 c:0/1")]
    [InlineData("get a, ask a, put a =", "frame, frame = a:1/1 b:0/1 c:0/1 >a")]
    [InlineData("queue a, frame = a:0/1 b:0/1 c:0/1", "get a = a:1/1 b:0/1 c:0/1", "put a =")]
    // The callbacks wait until all dependencies are loaded.
    [InlineData("slow c, ask a, frame, ask a, ask b, frame, frame = a:0/0 b:0/0 c:0/0?", "fast, frame = a:2/1 b:1/2 c:0/2 >a >a >b")]
    // A synchronous request completes what is loading.
    [InlineData("slow c, ask a, get a = a:1/1 b:0/1 c:0/1", "frame = a:2/1 b:0/1 c:0/1 >a", "put a, put a =")]
    [InlineData("slow c, ask a, get d = a:0/0? b:0/0? c:0/1 d:1/1", "put d, frame = a:1/1 b:0/1 c:0/1 >a")]
    // Releases wait for the loads, and one too many doesn't take the reference of a later caller.
    [InlineData("get d, slow b, ask a, put d, frame = a:0/0 b:0/0? c:0/1 d:1/1", "fast, frame = a:1/1 b:0/1 c:0/1 >a")]
    [InlineData("get d, ask a, put d, put d, get d, frame = a:1/1 b:0/1 c:0/2 d:1/1 >a !")]
    // Failures.
    [InlineData("ask x, ask x, frame = >none >none ! !", "get d, put d =")]
    [InlineData("ask nowhere = nowhere:0/0? !", "frame = >none")]
    [InlineData("get d, ask x, frame = c:0/1 d:1/1 >none ! !")]
    [InlineData("slow a, ask x, ask a, frame = a:0/0? b:0/0 c:0/0 >none ! !", "fast, frame = a:1/1 b:0/1 c:0/1 >a")]
    [InlineData("ask x then ask x, frame = b:0/0? c:0/0? x:0/0? >none ! !", "frame = >none ! !")]
    [InlineData("ask y, frame = b:0/1 c:0/1 x:0/1? y:1/1 >y ! !", "put y =")]
    // Requests from before a clearing have no effect after it.
    [InlineData("slow c, ask a, frame, clear =", "fast, frame, frame =")]
    [InlineData("get d, ask a, put d, clear, get d, ask a = a:0/0? b:0/0? c:0/1 d:1/1", "frame, frame = a:1/1 b:0/1 c:0/2 d:1/1 >a")]
    [InlineData("get a, ask a, clear, frame, frame =")]
    // What a callback does has no effect on the next one.
    [InlineData("get a, ask b then put b, ask b, frame = a:1/1 b:1/2 c:0/2 >b >b")]
    [InlineData("ask a then throw, ask a, frame = a:2/1 b:0/1 c:0/1 >a >a !", "put a, put a =")]
    [InlineData("ask c then ask c, frame = c:1/1 >c", "frame = c:2/1 >c")]
    [InlineData("ask a then clear, ask a, frame, frame = >a")]
    public void Bundles_loaded_later(params string[] rows) => Play(rows);

    [Theory]
    [InlineData("get C, get C = C:2 c:1/1", "put C = C:1 c:1/1", "put C =", "put C = !")]
    [InlineData("get A, get A2 = A:1 A2:1 a:2/1 b:0/1 c:0/1", "put A = A2:1 a:1/1 b:0/1 c:0/1", "put A2 =")]
    [InlineData("get C, ask C = C:2 c:1/1 >C")]
    [InlineData("ask C, ask C, ask C, frame = c:1/1", "frame = C:3 c:1/1 >C >C >C")]
    [InlineData("ask C, put C, frame = c:1/1", "frame = >C")]
    [InlineData("ask C then put C, ask C, frame, frame = C:1 c:1/1 >C >C")]
    [InlineData("ask C then throw, ask C, frame, frame = C:2 c:1/1 >C >C !")]
    // A synchronous request overtakes an asynchronous one that is loading the bundle or the asset.
    [InlineData("ask C, get C = C:1 c:1/1", "frame, frame = C:2 c:1/1 >C", "put C, put C =")]
    [InlineData("ask C, frame, get C, put C = C:1 c:2/1", "frame = C:1 c:1/1 >C", "put C =")]
    // The bundle has no asset of that type, and this result is cached and counted too.
    [InlineData("miss C, miss C, frame, frame = c:1/1 !", "frame = C:2 c:1/1 >none >none", "put C, put C =")]
    // The bundle can't be loaded, or the path is unknown.
    [InlineData("ask X, ask X, put X, frame = >none >none ! ! ! !", "ask X, frame = >none ! ! !")]
    [InlineData("get X = b:0/1 c:0/1 x:1/1? ! !")]
    [InlineData("get Z, ask Z, frame, frame = ! !")]
    [InlineData("ask A, put A, frame, clear, get A, frame, frame = A:1 a:1/1 b:0/1 c:0/1")]
    [InlineData("ask C then clear, ask C, put C, frame, frame = >C")]
    public void Assets_keep_one_reference_on_their_bundle(params string[] rows) => Play(rows);

    [Fact]
    public void What_the_manager_never_gave_out_is_refused()
    {
        var foreign = KZAssetBundleUtils.LoadABFromFile(KZAssetBundleUtils.GetAssetBundlePath("c"), false);
        Assert.Throws<ArgumentException>(() => Bundles.UnuseAssetBundle(foreign, true));
        Assert.Throws<ArgumentException>(() => Bundles.UnuseAssetBundle(null, true));
        Assert.Throws<ArgumentException>(() => Bundles.GetAssetBundle(""));
        Assert.Throws<ArgumentException>(() => Bundles.GetAssetBundleAsync("", null, null));
        Assert.True(foreign);
    }

    public void Dispose() => _game.Dispose();

    void Play(string[] rows)
    {
        foreach (var row in rows)
        {
            var steps = row[..row.IndexOf('=')];
            foreach (var step in steps.Split(',')) Do(step.Split(' ', StringSplitOptions.RemoveEmptyEntries));
            Assert.Equal(row, $"{steps}= {Look()}".TrimEnd());
            var loaded = Bundles.BundleName2WrapDict.Values.Where(wrap => wrap.IsValid);
            Assert.Equal(loaded.Select(wrap => wrap.name).Order(), ChainPackage.Open);
        }
    }

    void Do(string[] step)
    {
        var name = step.ElementAtOrDefault(1) ?? "-";
        var path = char.IsUpper(name[0]) ? ChainPackage.AssetOf(name) : null;
        switch (step[0], path)
        {
            case ("get", null): _bundles[name] = Bundles.GetAssetBundle(name); break;
            case ("ask", null): Bundles.GetAssetBundleAsync(name, (bundle, _) => Answered(_bundles[name] = bundle), null); break;
            case ("put", null): Bundles.UnuseAssetBundle(_bundles[name], true); break;
            case ("queue", _): Bundles.LoadFromQueue(name); break;
            case ("get", _): Assets.GetAsset(path, typeof(AssetList)); break;
            case ("ask", _): Assets.GetAssetAsync(path, typeof(AssetList), (asset, _) => Answered(asset), null); break;
            case ("miss", _): Assets.GetAssetAsync(path, typeof(Sprite), (asset, _) => Answered(asset), null); break;
            case ("put", _): Assets.UnuseAsset(path); break;
            case ("slow", _):
                LoadRequest.IsHeldBack = request => request == Bundles.BundleName2WrapDict.GetValueOrDefault(name)?.request;
                break;
            case ("fast", _): LoadRequest.IsHeldBack = null; break;
            case ("plain", _): KZAssetBundleUtils.isOpenOneBlocking = false; break;
            case ("frame", _): _game.Step(); break;
            case ("clear", _): Assets.Clear(); break;
            default: throw new InvalidOperationException(step[0]);
        }

        void Answered(EngineObject? loaded)
        {
            _answers.Add(loaded != null ? $">{loaded.Name}" : ">none");
            if (step.Length > 2) Do(step[3..]);
        }
    }

    string Look()
    {
        string[] seen =
        [
            .. Assets.Records.Values.OrderBy(wrap => wrap.fullPath).Select(wrap => $"{wrap.fullPath.Split('/')[^1]}:{wrap.ReferenceCount}"),
            .. Bundles.BundleName2WrapDict.Values.OrderBy(wrap => wrap.name)
                .Select(wrap => $"{wrap.name}:{wrap.ReferenceCount}/{wrap.DependCount}{(wrap.IsValid ? "" : "?")}"),
            .. _answers,
            .. _game.Log.Where(line => line.Kind is LogKind.Error or LogKind.Exception).Select(_ => "!"),
        ];
        _answers.Clear();
        _game.Log.Clear();
        return string.Join(' ', seen);
    }
}
