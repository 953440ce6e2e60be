/*
 * Plays 400 random walks over the bundles and assets of ChainPackage, and checks after each step
 * that what the walk holds is still completely loaded. Act picks an action: Get and Ask both end
 * in Take, which checks the result and adds it to _held, and Put releases an entry from there. Ask
 * also leaves a ticket in _waiting until its callback comes, and that callback may act again.
 * After 60 steps the walk is drained, and no records may be left but those of a remembered
 * failure. The seed fixes the random choices, so a failing walk can be repeated.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using KZ;
using Xunit;
using Random = System.Random;

namespace Tests;

/// <summary>Loads, releases, clearings and frames in random order, also inside callbacks, while some loads take several frames.</summary>
public sealed class CountingWalkTests(ChainPackage package) : IClassFixture<ChainPackage>, IDisposable
{
    static readonly string[] Names = [.. ChainPackage.Needs.Keys, .. ChainPackage.Needs.Keys.Select(name => name.ToUpper()), "A2"];

    readonly TestGame _game = package.Start();
    readonly List<(string Name, EngineObject Loaded)> _held = [];
    readonly HashSet<object> _waiting = [];
    Random _random = null!;
    bool _failureIsRemembered;

    static KZAssetBundleManager Bundles => KZAssetBundleManager.getInstance;

    [Fact]
    public void What_is_held_is_whole_all_are_answered_once_and_nothing_is_left()
    {
        LoadRequest.IsHeldBack = _ => _random.Next(3) == 0;
        for (var seed = 0; seed < 400; seed++)
        {
            _random = new(seed);
            for (var step = 0; step < 60; step++)
            {
                if (_random.Next(4) == 0) _game.Step();
                else Act();
                foreach (var (name, loaded) in _held)
                    Assert.True(IsWhole(name, loaded), $"seed {seed}, step {step}: {name} lacks something");
            }
            // Callbacks that run in a frame may take or ask for more, so releasing and stepping
            // alternate. The limit ends the loop if an answer doesn't come, and the count of
            // _waiting then fails below.
            for (var frame = 0; frame < 100 && _waiting.Count + _held.Count > 0; frame++)
            {
                while (_held.Count > 0) Put();
                _game.Step();
            }
            // A clearing empties _waiting while loads may still run, so these frames give a late
            // callback time to show up as an exception in the log.
            _game.Step(30);

            var records = Bundles.BundleName2WrapDict.Values.OrderBy(wrap => wrap.name);
            var left = string.Join(' ', records.Select(wrap => $"{wrap.name}:{wrap.HasReference}/{wrap.DependCount}"));
            Assert.Equal((seed, 0, 0, _failureIsRemembered ? "b:False/1 c:False/1 x:True/1" : ""),
                (seed, _waiting.Count, KZAssetManager.getInstance.Records.Count, left));
            Assert.Equal(_failureIsRemembered ? ["b", "c"] : [], ChainPackage.Open);
            Assert.DoesNotContain(_game.Log, line => line.Kind == LogKind.Exception || line.Text.Contains("Unuse"));
            _game.Log.Clear();
            if (_failureIsRemembered) Clear();
        }
    }

    public void Dispose() => _game.Dispose();

    void Act()
    {
        var name = Names[_random.Next(Names.Length)];
        // Of the 50 numbers, 1 clears, 7 get, 17 ask and 25 put; with nothing held, those 25 do
        // nothing.
        switch (_random.Next(50))
        {
            case 0: Clear(); break;
            case < 8: Get(name); break;
            case < 25: Ask(name); break;
            case var _ when _held.Count > 0: Put(); break;
        }
    }

    void Get(string name)
    {
        // A synchronous request for the damaged bundle leaves a failed record that stays until a
        // clearing, while a failed asynchronous one leaves nothing.
        _failureIsRemembered |= BundleOf(name) == ChainPackage.Damaged;
        Take(name, IsAsset(name) ? ResourcesLoad.LoadObject(ChainPackage.AssetOf(name)) : Bundles.GetAssetBundle(name));
    }

    void Ask(string name)
    {
        var ticket = new object();
        _waiting.Add(ticket);
        if (IsAsset(name)) ResourcesLoad.AsyncLoad(ChainPackage.AssetOf(name), typeof(AssetList), Answered, ticket);
        else Bundles.GetAssetBundleAsync(name, Answered, ticket);

        // A failed assertion in this callback is logged as an exception, which the test finds later.
        void Answered(EngineObject? loaded, object? given)
        {
            Assert.True(_waiting.Remove(given!), $"{name} is answered twice, or after a clearing");
            Take(name, loaded);
            if (_random.Next(2) == 0) Act();
        }
    }

    void Take(string name, EngineObject? loaded)
    {
        Assert.True(BundleOf(name) == ChainPackage.Damaged ? loaded == null : IsWhole(name, loaded), $"{name} is not what it should be");
        if (loaded != null) _held.Add((name, loaded));
    }

    void Put()
    {
        var index = _random.Next(_held.Count);
        var (name, loaded) = _held[index];
        _held.RemoveAt(index);
        if (loaded is AssetBundle bundle) ResourcesLoad.UnuseAssetBundle(bundle);
        else ResourcesLoad.UnuseAsset(ChainPackage.AssetOf(name));
    }

    void Clear()
    {
        ResourcesLoad.ClearAssetBundleRef();
        _held.Clear();
        _waiting.Clear();
        _failureIsRemembered = false;
    }

    static bool IsAsset(string name) => char.IsUpper(name[0]);

    static string BundleOf(string name) => name[..1].ToLower();

    /// <summary>
    /// Exactly one open bundle of each needed name is expected, so a second load of the same bundle
    /// fails as well. "Y" may have gaps in its list, since its bundle needs the damaged one.
    /// </summary>
    static bool IsWhole(string name, EngineObject? loaded) =>
        loaded != null
        && KZAssetBundleUtils.GetAllDependencies(BundleOf(name))
            .All(needed => needed == ChainPackage.Damaged || ChainPackage.Open.Count(open => open == needed) == 1)
        && (loaded is not AssetList list || name == "Y" || list.Assets.All(asset => asset != null));
}
