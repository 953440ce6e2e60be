/*
 * Saves battle snapshots to files and loads them into scenes that have changed or been built anew.
 * BuildScene makes the same small hierarchy with other numbers each time, so a restored value can
 * be told from one that was already there. KZBattleSnapshot is used through static methods: the
 * entrance and the characters are registered first, then a snapshot is fetched by battle and file
 * name, and that object is handed to Save, Load or Copy. The other tests cover broken files, stale
 * snapshots and calls that must fail.
 */
using System.IO;
using System.Linq;
using Engine;
using KZ;
using Xunit;

namespace Tests;

public class BattleSnapshotTests
{
    /// <summary>
    /// Needs the objects Entrance and Wren, so it runs after BuildScene. The snapshot stays in the
    /// script global shot, which later Eval calls of the same game use.
    /// </summary>
    const string Prepare = """
        KZ.KZBattleSnapshot.AddCharacter("wren", Engine.SceneObject.Find("Wren"))
        KZ.KZBattleSnapshot.SetBattleEnterPos(Engine.SceneObject.Find("Entrance"))
        shot = KZ.KZBattleSnapshot.GetBattleSnapshot("lake", "b1")
        """;

    [Fact]
    public void A_snapshot_with_two_children_is_saved_by_a_script_and_restored_in_a_new_run()
    {
        string saved;
        using (var scripts = new ScriptGame().Start())
        {
            // Wren stands 2 beyond the entrance, and the children are then put 10 and 20 beyond
            // it.
            var model = BuildScene(entrance: 10, at: 12, tilt: 30);
            model.GetChild(1).Position = new(20, 1, 0);
            model.GetChild(2).Position = new(30, 2, 0);
            model.GetChild(2).Object.SetActive(false);
            scripts.Eval(Prepare + "KZ.KZBattleSnapshot.Save(shot, 'lake', 'v1')");
            saved = File.ReadAllText(KZBattleSnapshot.GetSnapshotFilePath("b1"));
            // The children come before their character, so that in the file the character can
            // refer back to entries already written. Body, the child at index 0, gets no entry.
            Assert.Equal(["wren_child2", "wren_child3", "wren"],
                KZBattleSnapshot.GetBattleSnapshot("lake", "b1").characters.Select(c => c.uniqueId));
        }
        Assert.Contains("""{"$id":"1","uniqueId":"wren_child2","localPosition":{"x":""", saved);
        Assert.Contains("""
            "children":[{"$ref":"1"},{"$ref":"2"}]
            """.Trim(), saved);

        using (var scripts = new ScriptGame().Start())
        {
            var model = BuildScene(entrance: 110, at: 0, tilt: 0);
            // The file must be there before Prepare runs, because fetching the snapshot reads it.
            File.WriteAllText(KZBattleSnapshot.GetSnapshotFilePath("b1"), saved);
            scripts.Eval(Prepare);
            Assert.Equal("true false", scripts.Eval("""
                return tostring(KZ.KZBattleSnapshot.IsBattleSnapshotValid(shot, "lake", "v1")) .. " " ..
                    tostring(KZ.KZBattleSnapshot.IsBattleSnapshotValid(shot, "lake", "v2"))
                """));
            scripts.Eval("KZ.KZBattleSnapshot.Load(shot)");
            // Places are kept relative to the entrance: 12 - 10 + 110 = 112. In the same way the
            // children come from 20 and 30 to 120 and 130.
            Assert.Equal((112, 30f), (model.Parent!.Position.x, float.Round(model.Parent.LocalEulerAngles.z, 2)));
            Assert.Equal((120f, 130f), (float.Round(model.GetChild(1).Position.x, 3), float.Round(model.GetChild(2).Position.x, 3)));
            Assert.False(model.GetChild(2).Object.Active);
        }
    }

    [Fact]
    public void A_snapshot_brings_back_the_camera_its_effects_and_the_look_of_a_character()
    {
        using var game = new TestGame();
        var model = BuildScene(entrance: 10, at: 12, tilt: 0);
        var look = model.Object.Add<KZPrefabShaderFinderComponent>();
        var body = model.GetChild(0);
        // Body is bound here, unlike in the first test, so that its scale is kept too.
        model.Get<KZPrefabNodeBindingComponent>()!.nodeDic["body"] = body;
        var camera = new SceneObject("Camera") { Tag = "MainCamera" }.Add<Camera>();
        var profile = DataAsset.Create<PostProfile>();
        profile.Add(new Bloom());
        camera.Object.Add<PostVolume>().SharedProfile = profile;
        KZBattleSnapshot.SetBattleEnterPos(SceneObject.Find("Entrance"));
        KZBattleSnapshot.AddCharacter("wren", model.Parent!.Object);
        Set(2, true);
        string before = Describe();
        KZBattleSnapshot.Save(KZBattleSnapshot.GetBattleSnapshot("lake", "b1"), "lake", "v1");

        Set(3, false);
        // Without this a Load that does nothing would pass the last assertion.
        Assert.NotEqual(before, Describe());
        KZBattleSnapshot.Load(KZBattleSnapshot.GetBattleSnapshot("lake", "b1"));
        Assert.Equal(before, Describe());

        void Set(float number, bool isOn)
        {
            camera.Transform.Position = new(number, 0, 0);
            camera.Transform.EulerAngles = new(0, 10 * number, 0);
            camera.OrthographicSize = number;
            camera.Background = new(0, 0, number / 4, 1);
            var bloom = CurrentBloom();
            bloom.intensity.value = number;
            bloom.enabled.value = isOn;
            look.SetTransparency(number / 4);
            look.SetAlbedo(new(number / 4, 0, 0, 1));
            body.LocalScale = new(number, 1, 1);
        }

        // Looked up at each use, so a profile or effect replaced by Load is seen rather than an
        // old one.
        Bloom CurrentBloom() => camera.Get<PostVolume>()!.Profile!.Get<Bloom>()!;

        string Describe() =>
            $"{camera.Transform.Position} {camera.Transform.EulerAngles.y:F2} {camera.OrthographicSize} {camera.Background} "
            + $"{CurrentBloom().intensity.value} {CurrentBloom().enabled.value} "
            + $"{look.GetTransparency()} {look.GetAlbedo()} {body.LocalScale}";
    }

    [Fact]
    public void A_file_belongs_to_one_battle_and_to_the_snapshot_that_asked_for_it_last()
    {
        using var game = new TestGame();
        KZBattleSnapshot.SetBattleEnterPos(new SceneObject());
        var first = KZBattleSnapshot.GetBattleSnapshot("lake", "b1");
        KZBattleSnapshot.Save(first, "lake", "v1");
        var second = KZBattleSnapshot.GetBattleSnapshot("lake", "b1");
        // Fetching second has made first stale, so this Save leaves no trace and b1 keeps v1. Copy
        // then carries v1 to b2, while the battle sea gets an empty stamp from the file b1 that
        // belongs to lake.
        KZBattleSnapshot.Save(first, "lake", "v2");
        KZBattleSnapshot.Copy(second, KZBattleSnapshot.GetBattleSnapshot("lake", "b2"));
        string[] stamps = [Stamp("lake", "b1"), Stamp("lake", "b2"), Stamp("sea", "b1")];
        Assert.Equal(["v1", "v1", ""], stamps);

        static string Stamp(string battle, string name) => KZBattleSnapshot.GetBattleSnapshot(battle, name).timeStamp;
    }

    /// <summary>
    /// In turn: no text, an unclosed object, a reference to an id that no entry has, a null list, a
    /// null entry, and an array in place of the object.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("""{"characters":[{"uniqueId":"wren","children":[{"$ref":"1"}]}]""")]
    [InlineData("""{"characters":[{"uniqueId":"wren","children":[{"$ref":"1"}]}],"battleUniqueId":"lake"}""")]
    [InlineData("""{"characters":null,"battleUniqueId":"lake"}""")]
    [InlineData("""{"characters":[null],"battleUniqueId":"lake"}""")]
    [InlineData("""[1]""")]
    public void A_file_that_holds_no_snapshot_gives_an_empty_one(string text)
    {
        using var game = new TestGame();
        File.WriteAllText(KZBattleSnapshot.GetSnapshotFilePath("b1"), text);
        var snapshot = KZBattleSnapshot.GetBattleSnapshot("lake", "b1");
        Assert.Equal((0, ""), (snapshot.characters.Count, snapshot.battleUniqueId));
        Assert.Single(game.Errors);
    }

    /// <summary>
    /// The first two calls name a file outside the folder. The third has good names, but no
    /// entrance was set in this game.
    /// </summary>
    [Theory]
    [InlineData("GetBattleSnapshot('lake', '../x')")]
    [InlineData("CopyFile('b1', '../x')")]
    [InlineData("Save(KZ.KZBattleSnapshot.GetBattleSnapshot('lake', 'b1'), 'lake', 'v1')")]
    public void A_name_outside_the_folder_or_a_missing_entrance_is_a_script_error_and_writes_nothing(string call)
    {
        using var scripts = new ScriptGame().Start();
        string before = Files(scripts);
        Assert.Equal("false", scripts.Eval($"return tostring((pcall(function() KZ.KZBattleSnapshot.{call} end)))"));
        Assert.Equal(before, Files(scripts));

        // Searches the whole game folder, so that a file written beside the snapshots' own folder
        // is noticed as well.
        static string Files(ScriptGame scripts) =>
            string.Join('\n', Directory.GetFiles(scripts.Game.Folder, "*.txt", SearchOption.AllDirectories).Order());
    }

    /// <summary>Wren, whose model has the children Body, ChildNode_1 and ChildNode_2. Returns the model.</summary>
    static Transform BuildScene(float entrance, float at, float tilt)
    {
        new SceneObject("Entrance").Transform.Position = new(entrance, 0, 0);
        var wren = new SceneObject("Wren").Transform;
        wren.Position = new(at, 0, 0);
        wren.LocalEulerAngles = new(0, 0, tilt);
        var model = new SceneObject("Model").Transform;
        model.SetParent(wren, keepWorld: false);
        foreach (var name in new[] { "Body", "ChildNode_1", "ChildNode_2" })
            new SceneObject(name).Transform.SetParent(model, keepWorld: false);
        var binding = model.Object.Add<KZPrefabNodeBindingComponent>();
        // Only ChildNode_2 is bound. ChildNode_1 shows that a child can get into the snapshot
        // without a binding.
        binding.nodeDic["second"] = model.GetChild(2);
        return model;
    }
}
