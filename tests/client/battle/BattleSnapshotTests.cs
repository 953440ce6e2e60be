using System.IO;
using System.Linq;
using Engine;
using KZ;
using Xunit;

namespace Tests;

public class BattleSnapshotTests
{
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
            var model = BuildScene(entrance: 10, at: 12, tilt: 30);
            model.GetChild(1).Position = new(20, 1, 0);
            model.GetChild(2).Position = new(30, 2, 0);
            model.GetChild(2).Object.SetActive(false);
            scripts.Eval(Prepare + "KZ.KZBattleSnapshot.Save(shot, 'lake', 'v1')");
            saved = File.ReadAllText(KZBattleSnapshot.GetSnapshotFilePath("b1"));
            Assert.Equal(["wren_child2", "wren_child3", "wren"], KZBattleSnapshot.GetBattleSnapshot("lake", "b1").characters.Select(c => c.uniqueId));
        }
        Assert.Contains("""{"$id":"1","uniqueId":"wren_child2","localPosition":{"x":""", saved);
        Assert.Contains("""
            "children":[{"$ref":"1"},{"$ref":"2"}]
            """.Trim(), saved);

        using (var scripts = new ScriptGame().Start())
        {
            var model = BuildScene(entrance: 110, at: 0, tilt: 0);
            File.WriteAllText(KZBattleSnapshot.GetSnapshotFilePath("b1"), saved);
            scripts.Eval(Prepare);
            Assert.Equal("true false", scripts.Eval("""
                return tostring(KZ.KZBattleSnapshot.IsBattleSnapshotValid(shot, "lake", "v1")) .. " " ..
                    tostring(KZ.KZBattleSnapshot.IsBattleSnapshotValid(shot, "lake", "v2"))
                """));
            scripts.Eval("KZ.KZBattleSnapshot.Load(shot)");
            Assert.Equal((112, 30f), (model.Parent!.Position.x, float.Round(model.Parent.LocalEulerAngles.z, 2)));
            Assert.Equal((120f, 130f), (float.Round(model.GetChild(1).Position.x, 3), float.Round(model.GetChild(2).Position.x, 3)));
            Assert.False(model.GetChild(2).Object.Active);
        }
    }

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

        static string Files(ScriptGame scripts) =>
            string.Join('\n', Directory.GetFiles(scripts.Game.Folder, "*.txt", SearchOption.AllDirectories).Order());
    }

    /// <summary>Wren, whose model has the children Body, ChildNode_1 and ChildNode_2. Gives the model.</summary>
    static Transform BuildScene(float entrance, float at, float tilt)
    {
        new SceneObject("Entrance").Transform.Position = new(entrance, 0, 0);
        var wren = new SceneObject("Wren").Transform;
        wren.Position = new(at, 0, 0);
        wren.LocalEulerAngles = new(0, 0, tilt);
        var model = new SceneObject("Model").Transform;
        model.SetParent(wren, keepWorld: false);
        foreach (var name in new[] { "Body", "ChildNode_1", "ChildNode_2" }) new SceneObject(name).Transform.SetParent(model, keepWorld: false);
        var binding = model.Object.Add<KZPrefabNodeBindingComponent>();
        binding.nodeDic["second"] = model.GetChild(2);
        return model;
    }
}
