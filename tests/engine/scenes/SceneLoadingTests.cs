/*
 * Checks how scenes are found in bundles, loaded and exchanged. Load writes packed scenes into a
 * bundle file in the game's folder and opens it, a test asks SceneManager for a scene, and the
 * next game.Step carries the request out. Recorder and Fog objects inside the scenes write their
 * calls to the static s_calls, and tests that compare it must clear it after their setup, because
 * it outlives a single test.
 */
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine;
using Engine.Scenes;
using Tests.engine.templates;
using Xunit;

namespace Tests.engine.scenes;

public class SceneLoadingTests
{
    static readonly List<string> s_calls = [];

    sealed class Recorder : ScriptComponent
    {
        /// <summary>
        /// The scene's last root must already be there when the first CreateStep runs, or the entry
        /// says too early.
        /// </summary>
        protected override void CreateStep() => s_calls.Add($"create {Name}{(SceneObject.Find("last") ? "" : " too early")}");
        protected override void StartStep() => s_calls.Add($"start {Name}");
        protected override void FrameStep() => s_calls.Add($"frame {Name}");
        protected override void DisableStep() => s_calls.Add($"disable {Name}");
        protected override void DestroyStep() => s_calls.Add($"destroy {Name}");
    }

    sealed class Fog : ISceneSettings
    {
        /// <summary>
        /// The packed record holds 0.5, so an entry with fog 0 would mean that Apply ran before the
        /// value was read.
        /// </summary>
        public float Density = 0;

        public void Apply(Scene scene) => s_calls.Add($"fog {Density} in {scene.Name}");
    }

    [Fact]
    public void The_old_scene_is_gone_before_the_new_one_wakes_up()
    {
        using var game = new TestGame();
        Load(game, ("Assets/Scenes/Town.scene", Scene("first", "last")));
        new SceneObject("last");
        SceneObject.KeepAcrossScenes(new SceneObject("kept").Add<Recorder>());
        new SceneObject("old").Add<Recorder>();
        // Gets the start steps of the old objects over, so that only later calls are recorded
        // after the clear.
        game.Step();
        s_calls.Clear();

        var load = SceneManager.LoadAsync("Town")!;
        load.Completed += () => s_calls.Add($"done {load.Progress}");
        SceneManager.SceneLoaded += (scene, mode) => s_calls.Add($"loaded {scene.Name} {mode}");
        // LoadAsync only notes the request; nothing happens until the next step.
        Assert.Equal(0, load.Progress);
        Assert.Empty(s_calls);
        game.Step();

        Assert.Equal(
            "disable old, destroy old, fog 0.5 in Town, create first, create last, loaded Town Single, done 1,"
            + " start first, start last, frame kept, frame first, frame last",
            string.Join(", ", s_calls));
        Assert.Equal(["first", "last"], SceneManager.ActiveScene.RootObjects.Select(o => o.Name));
        Assert.Empty(game.Log);
    }

    [Theory]
    [InlineData("Assets/Scenes/gallery/Town.scene", "gallery/Town")]
    [InlineData("Scenes/gallery/Town", "gallery/Town")]
    [InlineData("gallery/Town", "gallery/Town")]
    [InlineData("/Town", "gallery/Town")]
    [InlineData("Town.scene", "gallery/Town")]
    [InlineData("TownNight", "TownNight")]
    [InlineData("Tow", null)]
    [InlineData("own", null)]
    [InlineData("town", null)]
    [InlineData("gallery", null)]
    [InlineData("", null)]
    public void Scenes_are_found_by_their_path_or_its_last_parts(string name, string? expected)
    {
        using var game = new TestGame();
        // A name has to match whole parts at the end of a path, with the same case: Tow, own and
        // town find nothing, and /Town finds gallery/Town but not TownNight.
        Load(game, ("Assets/Scenes/TownNight.scene", Scene("a")), ("Assets/Scenes/gallery/Town.scene", Scene("b")));
        var before = SceneManager.ActiveScene;
        Assert.Equal(expected is not null, SceneManager.LoadAsync(name) is not null);
        game.Step();
        if (expected is not null) Assert.Equal($"Assets/Scenes/{expected}.scene", SceneManager.ActiveScene.Path);
        else
        {
            Assert.Same(before, SceneManager.ActiveScene);
            Assert.Equal(LogKind.Error, Assert.Single(game.Log).Kind);
        }
    }

    [Fact]
    public void Scenes_come_in_the_order_asked_for_even_when_their_bundle_is_gone()
    {
        using var game = new TestGame();
        var bundle = Load(game, ("A.scene", Scene("a")), ("B.scene", Scene("b")), ("C.scene", Scene("c")), ("Bad.scene", new byte[9]));
        SceneManager.Load("C", SceneMode.Single);
        SceneManager.Load("A", SceneMode.Single);
        SceneManager.Load("B", SceneMode.Additive);
        SceneManager.Load("Bad", SceneMode.Single);
        // The four requests are still waiting here, so each must have what it needs without the
        // bundle.
        bundle.Unload(true);
        game.Step();
        // A replaces C, B is added to A, and Bad, nine zero bytes, fails without taking A away.
        Assert.Equal("A", SceneManager.ActiveScene.Name);
        Assert.True(SceneObject.Find("a"));
        Assert.True(SceneObject.Find("b"));
        Assert.False(SceneObject.Find("c"));
        Assert.Contains("Bad.scene", Assert.Single(game.Log).Text);
    }

    [Theory]
    [InlineData("destroy", "b")]
    [InlineData("load", "b")]
    [InlineData("quit", "")]
    public void A_load_completed_from_a_destroy_step_is_put_off(string cause, string expected)
    {
        using var game = new TestGame();
        Load(game, ("A.scene", Scene("a")), ("B.scene", Scene("b")));
        var parting = new SceneObject().Add<Parting>();
        AsyncOperation? load = null;
        // Complete asks for the load at once, in the middle of destroying, where it must be put
        // off instead.
        parting.Destroying = _ => (load = SceneManager.LoadAsync("B"))!.Complete();
        if (cause == "destroy") SceneObject.Destroy(parting.Object);
        else if (cause == "load") SceneManager.Load("A");
        else Application.Quit();

        game.Step();
        // The first step destroys the object, the second loads B unless the game has quit, and the
        // third is recorded: a frame of b, or nothing after quitting.
        Assert.False(load!.IsDone);
        game.Step();
        s_calls.Clear();
        game.Step();
        Assert.Equal(expected, string.Join(' ', s_calls).Replace("frame ", ""));
    }

    [Fact]
    public void An_object_that_always_replaces_itself_does_not_outlive_its_scene()
    {
        using var game = new TestGame();
        Load(game, ("A.scene", Scene("a")));
        var all = new List<Parting>();
        Spawn();
        SceneManager.Load("A");
        game.Step();
        // Destroyed components convert to false. The list also holds the replacements made during
        // the load, so none of them may survive.
        Assert.All(all, parting => Assert.False(parting));

        void Spawn()
        {
            all.Add(new SceneObject().Add<Parting>());
            // Each replacement gets the same callback, so the chain would go on without end if the
            // scene change didn't stop it.
            all[^1].Destroying = _ => Spawn();
        }
    }

    /// <summary>Root objects with a recorder each, and a fog.</summary>
    static byte[] Scene(params string[] roots)
    {
        var tree = Packed.Tree([.. roots.Select(name => Packed.Object(name, -1, Packed.Record<Recorder>()))]);
        tree.Records.Add(Packed.Record<Fog>(("Density", 0.5f)));
        return Packed.Bytes(tree);
    }

    static AssetBundle Load(TestGame game, params (string Path, byte[] Bytes)[] scenes)
    {
        var writer = new BundleWriter("scenes");
        foreach (var (scene, bytes) in scenes) writer.AddScene(scene, bytes);
        var path = Path.Combine(game.Folder, "scenes");
        File.WriteAllBytes(path, writer.Write());
        return AssetBundle.LoadFromFile(path)!;
    }
}
