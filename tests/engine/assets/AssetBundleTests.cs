/*
 * Checks asset bundles from the outside: finding assets by name, references between bundles,
 * unloading, requests and the manifest. The helper Load packs a bundle with a BundleWriter, writes
 * it to the game's folder and loads it from there; Add puts in a Link, whose text identifies it
 * and whose targets are its references. Destroyed or missing assets compare equal to null although
 * the C# reference may still exist, so the tests tell the two apart with == and Assert.Same. Many
 * tests end by checking the log, because a reference without a target is no error.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Runtime.CompilerServices;
using System.Text;
using Engine;
using Tests.engine.templates;
using Xunit;

namespace Tests.engine.assets;

public class AssetBundleTests
{
    /// <summary>
    /// Case, the kind of slash and the extension don't matter, and a bare file name is enough, but
    /// part of a path such as "UI/Icon" is not. The type chooses between assets that share a path:
    /// "Icon" as a TextAsset gives "caption", while for any EngineObject the path gives "picture",
    /// which was added first.
    /// </summary>
    [Theory]
    [InlineData("Assets/UI/Icon.png", typeof(Link), "picture")]
    [InlineData("assets/ui/ICON.PNG", typeof(TextAsset), "caption")]
    [InlineData("Assets\\UI\\Icon", typeof(EngineObject), "picture")]
    [InlineData("icon.png", typeof(EngineObject), "picture")]
    [InlineData("Icon", typeof(TextAsset), "caption")]
    [InlineData("Icon.big", typeof(EngineObject), "big")]
    [InlineData("Other/Icon", typeof(EngineObject), "other")]
    [InlineData("UI/Icon", typeof(EngineObject), null)]
    [InlineData("Ico", typeof(EngineObject), null)]
    [InlineData("Icon", typeof(AssetList), null)]
    [InlineData("", typeof(EngineObject), null)]
    public void Assets_are_found_by_path_or_file_name(string name, Type type, string? expected)
    {
        using var game = new TestGame();
        var bundle = Load(game, "b", w =>
        {
            Add(w, "Other/Icon.txt", "other");
            Add(w, "Assets/UI/Icon.png", "picture");
            w.Add("Assets/UI/Icon.png", typeof(TextAsset), Encoding.UTF8.GetBytes("caption"));
            Add(w, "Assets/UI/Icon.big.png", "big");
        });
        Assert.Equal(expected, TextOf(bundle.LoadAsset(name, type)));
    }

    /// <summary>
    /// Bundle A holds an asset that refers to one in B, which refers back. "+" loads a bundle, "a" the asset of A,
    /// "-" unloads a bundle without its assets and "!" with them, "x" destroys it like any object.
    /// </summary>
    [Theory]
    [InlineData("+A a", null)]
    [InlineData("+B +A a", "b")]
    [InlineData("+A +B a", "b")]
    [InlineData("+A a +B", "b")]
    [InlineData("+A a -A +B", "b")]
    [InlineData("+A a +B -B", "b")]
    [InlineData("+A a +B !B", null)]
    [InlineData("+A a +B !B +B", null)]
    [InlineData("+A a +B !B +B !A +A a", "b")]
    [InlineData("+A +B -B a", null)]
    [InlineData("+A +B xB a +B", "b")]
    [InlineData("+A +B -B a +B", "b")]
    public void References_follow_their_bundles(string actions, string? expected)
    {
        // An example: in "+A a +B !B +B" the target was alive and then destroyed with its bundle,
        // so the link stays empty even when B returns. Only a link loaded anew, as after "!A +A
        // a", finds the new target. After "-B" a target that was already loaded stays; one that
        // was not is found once B is loaded again.
        using var game = new TestGame();
        var bundles = new Dictionary<char, AssetBundle>();
        Link? link = null;
        foreach (var action in actions.Split(' '))
        {
            switch (action[0])
            {
                case 'a': link = bundles['A'].LoadAsset<Link>("a"); break;
                case '+':
                    bundles[action[1]] = action[1] == 'A'
                        ? Load(game, "A", w => Add(w, "a.asset", "a", new BundleReference("B", "b.asset", typeof(Link))))
                        : Load(game, "B", w => Add(w, "b.asset", "b", new BundleReference("A", "a.asset", typeof(Link))));
                    break;
                case 'x': SceneObject.DestroyNow(bundles[action[1]]); break;
                case var kind:
                    bundles[action[1]].Unload(kind == '!');
                    // The dictionary still holds the object, but an unloaded bundle counts as
                    // null.
                    Assert.True(bundles[action[1]] == null);
                    break;
            }
        }
        var target = (Link?)link!.Targets[0];
        Assert.Equal(expected, TextOf(target));
        // The way back is checked only while A is loaded; without it, the target's reference to A
        // has nothing to lead to.
        if (target != null && bundles['A']) Assert.Same(link, target.Targets[0]);
        Assert.Empty(game.Log);
    }

    /// <summary>
    /// A component with one value, by which the test sees that the packed data reached the template
    /// and its copies.
    /// </summary>
    sealed class Lamp : ScriptComponent
    {
        public float Power;
    }

    [Fact]
    public void A_template_and_its_parts_come_to_life_with_their_bundle()
    {
        using var game = new TestGame();
        Type[] parts = [typeof(SceneObject), typeof(Transform), typeof(Lamp), typeof(TweenComponent)];
        // The template has three of these parts but no TweenComponent, so the last reference must
        // stay empty after everything is loaded.
        var listed = Packed.List([.. parts.Select(p => new AssetReference("Lamp.prefab", p))]);
        var (bytes, references) = TreeWriter.Write(new() { Records = { Packed.Record<AssetList>(("assets", listed)) } });
        // The tree writer yields references by path and type; here they are pointed at bundle B,
        // which isn't loaded yet.
        BundleReference[] inB = [.. references.Select(r => new BundleReference("B", r.Path, r.Type))];
        var assets = Load(game, "A", w => w.Add("List.asset", typeof(AssetList), bytes, inB)).LoadAsset<AssetList>("List")!;
        // Copied before B arrives, so that the test covers references that were handed on while
        // still empty. They count as null, but using one throws an error that names the missing
        // asset.
        var copy = SceneObject.Copy(assets).Assets;
        Assert.All(copy, part => Assert.True(part == null));
        Assert.All(copy, part =>
            Assert.Contains("'Lamp' is in a bundle that is not loaded", Assert.Throws<DestroyedException>(() => part!.Name).Message));

        var lamp = Packed.Tree(Packed.Object("Lamp", -1, Packed.Record<Lamp>(("Power", 2f))));
        var template = Load(game, "B", w => w.Add("Lamp.prefab", typeof(SceneObject), Packed.Bytes(lamp))).LoadAsset<SceneObject>("Lamp")!;
        // The very references that were empty above now stand for the living template, its
        // transform and its lamp, without the list being loaded or copied again.
        Assert.Equal([template, template.Transform, template.Get<Lamp>()], copy[..3]);
        Assert.Equal(2, ((Lamp)copy[2]!).Power);
        Assert.True(copy[3] == null);
        Assert.Equal(2, SceneObject.Copy((Lamp)copy[2]!).Power);
        Assert.Empty(game.Log);
    }

    [Fact]
    public void A_bundle_loaded_twice_gives_independent_assets()
    {
        using var game = new TestGame();
        var first = Load(game, "b", w => Add(w, "a", "a"));
        var second = AssetBundle.LoadFromFile(Path.Combine(game.Folder, "b"))!;
        var one = first.LoadAsset<Link>("a")!;
        var two = second.LoadAsset<Link>("a");
        // The same bundle gives the same object for a name in either case; only the second bundle
        // has its own.
        Assert.Same(one, first.LoadAsset<Link>("A"));
        Assert.False(one == two);
        first.Unload(true);
        Assert.True(one == null);
        Assert.True(two != null);
        Assert.Throws<DestroyedException>(() => first.LoadAsset<Link>("a"));
    }

    [Fact]
    public void A_damaged_asset_is_none_and_the_others_load()
    {
        using var game = new TestGame();
        var bundle = Load(game, "b", w =>
        {
            Add(w, "bad", "damaged");
            Add(w, "good", "good", new BundleReference("b", "bad", typeof(Link)));
        });
        // Loading everything reaches the damaged asset directly and through the reference of the
        // good one, yet only one line may be logged.
        var good = (Link)Assert.Single(bundle.LoadAllAssets());
        Assert.Equal("good", good.Text);
        Assert.True(good.Targets[0] == null);
        Assert.Contains("bad can't be read: expected something else", Assert.Single(game.Log).Text);
    }

    [Fact]
    public void Requests_end_in_the_next_frame_in_the_order_in_which_they_began()
    {
        using var game = new TestGame();
        var bundle = Load(game, "b", w =>
        {
            Add(w, "one", "one", new BundleReference("b", "two", typeof(Link)));
            Add(w, "two", "two");
        });
        var ended = new List<string>();
        var early = bundle.LoadAssetAsync("two", typeof(Link));
        // Ends the request at once, without waiting for a frame.
        early.Complete();
        Assert.Equal("two", ((Link?)early.Asset)!.Text);
        // Loading "one" also needs "two", and "two" is loaded already; neither may change the
        // order in which the requests end.
        Begin("one");
        Begin("missing");
        Begin("two");
        Assert.Empty(ended);
        game.Step();
        Assert.Equal(["one: one", "missing: ", "two: two"], ended);

        void Begin(string name)
        {
            var request = bundle.LoadAssetAsync(name, typeof(Link));
            // For a missing asset TextOf gives null, which prints as nothing: "missing: ".
            request.Completed += () => ended.Add($"{name}: {TextOf(request.Asset)}");
        }
    }

    [Fact]
    public void Only_assets_that_nobody_uses_are_dropped()
    {
        using var game = new TestGame();
        var bundle = Load(game, "b", w =>
        {
            Add(w, "used", "used", new BundleReference("b", "inner", typeof(Link)));
            Add(w, "inner", "inner");
            Add(w, "idle", "idle", new BundleReference("b", "ring", typeof(Link)));
            Add(w, "ring", "ring", new BundleReference("b", "idle", typeof(Link)));
        });
        var used = bundle.LoadAsset<Link>("used")!;
        // Only ids are kept, not the assets, since a local reference would count as use. An equal
        // id later means the same object; a different one means it was dropped and loaded anew.
        var inner = IdOf("inner");
        var idle = IdOf("idle");
        var ring = IdOf("ring");
        var request = Resources.UnloadUnused();
        game.Step();
        Assert.True(request.IsDone);
        Assert.Same(used, bundle.LoadAsset<Link>("used"));
        Assert.Equal(inner, IdOf("inner"));
        // These two refer to each other, which must not keep them: only a reference from outside
        // counts.
        Assert.NotEqual(idle, IdOf("idle"));
        Assert.NotEqual(ring, IdOf("ring"));

        // Kept out of line so that no reference to the asset lingers in the caller's stack frame
        // and keeps it alive during the unloading.
        [MethodImpl(MethodImplOptions.NoInlining)]
        int IdOf(string name) => bundle.LoadAsset<Link>(name)!.InstanceId;
    }

    [Fact]
    public void The_manifest_answers_after_its_bundle_is_gone()
    {
        using var game = new TestGame();
        // The bundles form a ring, a to b to c to a. Dependencies are listed depth first, each
        // once and without the bundle itself: from a come b, then c through b, then d.
        var direct = new Dictionary<string, string[]> { ["a"] = ["b", "d"], ["b"] = ["c"], ["c"] = ["a"], ["d"] = ["c"] };
        var bundle = Load(game, "Android", w => w.Add(BundleManifest.AssetName, typeof(BundleManifest), BundleManifest.Pack(direct)));
        var manifest = bundle.LoadAsset<BundleManifest>("assetbundlemanifest")!;
        bundle.Unload(false);
        Assert.Equal(["b", "d"], manifest.DirectDependencies("a"));
        Assert.Equal(["b", "c", "d"], manifest.AllDependencies("a"));
        Assert.Equal(["c", "a", "d"], manifest.AllDependencies("b"));
        Assert.Empty(manifest.AllDependencies("unknown"));
        Assert.Equal(["a", "b", "c", "d"], manifest.Bundles);
        Assert.Null(manifest.Hash("a"));
    }

    /// <summary>
    /// The null check must come first: it also catches destroyed assets, whose text shouldn't be
    /// read.
    /// </summary>
    static string? TextOf(EngineObject? asset) => asset == null ? null : asset is TextAsset text ? text.Text : ((Link)asset).Text;

    static void Add(BundleWriter writer, string path, string text, params BundleReference[] references) =>
        writer.Add(path, typeof(Link), Encoding.UTF8.GetBytes(text), references);

    /// <summary>
    /// The name serves both as the file name and as the bundle name that references look for. The
    /// file stays, so a test can load it a second time.
    /// </summary>
    static AssetBundle Load(TestGame game, string name, Action<BundleWriter> fill)
    {
        var writer = new BundleWriter(name);
        fill(writer);
        var path = Path.Combine(game.Folder, name);
        File.WriteAllBytes(path, writer.Write());
        return AssetBundle.LoadFromFile(path)!;
    }
}
