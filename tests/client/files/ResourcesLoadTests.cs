using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.Scenes;
using KZ;
using Veltra.Framework;
using Xunit;

namespace Tests;

public sealed class ResourcesLoadTests(ChainPackage package) : IClassFixture<ChainPackage>, IDisposable
{
    readonly TestGame _game = package.Start();

    static IEnumerable<int> Holds => KZAssetManager.getInstance.Records.Values.Select(wrap => wrap.ReferenceCount);

    [Fact]
    public void All_spellings_of_a_path_count_on_one_record_and_are_forgotten_with_it()
    {
        string[] spellings =
        [
            "UI/Icon.prefab", "UI/Icon", "UI/Icon", "ProjectRes/UI/Icon", "Assets/ProjectRes/UI/Icon.png", @"UI\Icon", "U.txtI/Icon",
        ];
        var first = Assert.Single(spellings.Select(path => ResourcesLoad.LoadObject(path)).Distinct());
        Assert.Equal([spellings.Length], Holds);
        Assert.Equal("U.txtI/Icon", ResourcesLoad.sLastSyncObjectPath);
        Assert.Null(ResourcesLoad.LoadObject(@"Assets\ProjectRes\UI\Icon"));

        foreach (var path in spellings) ResourcesLoad.UnuseAsset(path);
        Assert.False(first);
        Assert.All(spellings, path => Assert.True(ResourcesLoad.LoadObject(path)));
        ResourcesLoad.ClearAssetBundleRef();
        Assert.True(ResourcesLoad.LoadObject("UI/Icon"));
    }

    [Fact]
    public void Each_known_ending_is_cut_off_a_path_and_no_other()
    {
        string[] endings = [".prefab", ".asset", ".mat", ".wav", ".txt", ".mp3", ".mp4", ".png", ".anim", ".exr", ".tga"];
        Assert.All(endings, ending => Assert.True(ResourcesLoad.LoadObject("UI/Icon" + ending), ending));
        Assert.Null(ResourcesLoad.LoadObject("UI/Icon.jpg"));
    }

    [Fact]
    public void The_tables_marks_for_no_path_load_nothing_and_lead_to_the_default()
    {
        Assert.All([null, "", "0", " 0.0 "], path => Assert.Null(ResourcesLoad.LoadObject(path)));
        Assert.Empty(_game.Errors);
        string[] paths = ["0", "UI/Gone", "UI/Icon"];
        var loaded = paths.Select(path => ResourcesLoad.LoadObject(path, "UI/Words", typeof(EngineObject))!);
        Assert.Equal(["Words", "Words", "Icon"], loaded.Select(asset => asset.Name));
    }

    [Fact]
    public void The_first_type_that_is_asked_for_decides()
    {
        Assert.Null(ResourcesLoad.LoadObject("UI/Words.prefab"));
        Assert.Null(ResourcesLoad.LoadObject("UI/Words", typeof(TextAsset)));
        Assert.Equal([2], Holds);
    }

    [Fact]
    public void Instantiating_gives_copies_and_a_line_for_what_is_no_template()
    {
        var copy = ResourcesLoad.LoadInstantiate("UI/Icon.prefab");
        Assert.Contains(copy, SceneManager.ActiveScene.RootObjects);
        Assert.NotSame(ResourcesLoad.LoadObject("a/A"), Assert.IsType<AssetList>(ResourcesLoad.LoadObjectInstantiate("a/A")));
        Assert.Null(ResourcesLoad.LoadInstantiate("UI/Words"));
        Assert.Contains("asset from path UI/Words is null", Assert.Single(_game.Errors));
    }

    [Fact]
    public void Only_a_template_that_is_there_is_instantiated_later()
    {
        var answers = new List<(EngineObject? Copy, object? Parameter)>();
        foreach (var path in (string[])["UI/Icon.prefab", "UI/Words", "x/X", "UI/Gone", ""])
            ResourcesLoad.AsyncLoadInstantiate(path, typeof(EngineObject), (copy, parameter) => answers.Add((copy, parameter)), path);
        _game.Step(3);

        var (copy, parameter) = Assert.Single(answers);
        Assert.Contains(copy, SceneManager.ActiveScene.RootObjects);
        Assert.Equal(("UI/Icon.prefab", "UI/Gone"), (parameter, ResourcesLoad.sLastAsyncPath));
        Assert.Single(_game.Errors, line => line.Contains("-x/X is null"));
    }

    [Theory]
    [InlineData("UI/Icon", false, 1)]
    [InlineData("UI/Icon", true, 1)]
    [InlineData("UI/Gone", false, 0)]
    [InlineData("x/X", false, 0)]
    public void What_is_loaded_ahead_is_held_and_the_wait_for_a_missing_asset_ends(string path, bool isUrgent, int holds)
    {
        var load = ResourcesLoad.LoadAhead(path, typeof(SceneObject));
        if (isUrgent) load.Complete();
        else _game.Step(3);
        Assert.True(load.IsDone);
        Assert.Equal(holds, Holds.Sum());
    }

    [Fact]
    public void The_wait_for_what_is_loaded_ahead_ends_when_everything_is_unloaded()
    {
        var load = ResourcesLoad.LoadAhead("UI/Icon", typeof(SceneObject));
        ResourcesLoad.ClearAssetBundleRef();
        _game.Step();
        Assert.True(load.IsDone);
    }

    [Theory]
    [InlineData("Town", "Town")]
    [InlineData("Town.scene", "Town")]
    [InlineData("Tow", "TownNight")]
    [InlineData("Places/Town", "Town")]
    [InlineData("Plain", null)]
    [InlineData("", null)]
    public void A_scene_is_found_by_its_name_then_by_a_part_of_its_path(string name, string? expected)
    {
        var load = ResourcesLoad.LoadSceneAsync(name);
        _game.Step();
        Assert.Equal(expected, load is { IsDone: true } ? SceneManager.ActiveScene.Name : null);

        var before = VeltraSceneManager.GetActiveScene();
        ResourcesLoad.LoadScene(name);
        _game.Step();
        Assert.Equal(expected is null, VeltraSceneManager.GetActiveScene() == before);
        Assert.Equal(expected is null ? 2 : 0, _game.Errors.Count());
        Assert.Equal(2, KZAssetBundleManager.getInstance.BundleName2WrapDict[ResourcesLoad.SCENE_AB_NAME].ReferenceCount);
    }

    [Theory]
    [InlineData("Help/Intro")]
    [InlineData("Assets/Resources/Help/Intro.txt")]
    [InlineData("Assets/Help/Intro")]
    [InlineData("Resources/Help/Resources/Intro.txt")]
    public void Built_in_assets_are_found_below_their_folder(string path) =>
        Assert.True(ResourcesLoad.LoadObjectResourceOnly(path, typeof(TextAsset)));

    [Theory]
    [InlineData("UI/Icon", typeof(Sprite), "Assets/ProjectRes/UI/Icon.png")]
    [InlineData("Resources/UI/Icon", typeof(Sprite), "Assets/ProjectRes/Resources/UI/Icon.png")]
    [InlineData("ProjectRes/UI/Icon.exr", typeof(Texture), "Assets/ProjectRes/UI/Icon.exr")]
    [InlineData("Assets/ProjectRes/json/Item.txt", typeof(EngineObject), "Assets/ProjectRes/json/Item.txt")]
    [InlineData("Assets/Resources/Water.txt", typeof(Material), "Assets/ProjectRes/Water.txt.mat")]
    [InlineData("Assets/Mirror", typeof(RenderTexture), "Assets/Mirror.asset")]
    public void The_full_path_ends_as_the_type_asks(string path, Type type, string expected) =>
        Assert.Equal(expected, ResourcesLoad.GetAssetFullPath(path, type));

    [Fact]
    public void A_whole_bundle_is_one_in_any_spelling_and_bears_being_unloaded_by_a_script()
    {
        var bundle = ResourcesLoad.LoadAssetAllObject("d")!;
        Assert.Same(bundle, ResourcesLoad.LoadAssetAllObject("D"));
        bundle.Unload(true);
        ResourcesLoad.UnuseAssetBundle(bundle);
        ResourcesLoad.UnuseAssetBundle(bundle);
        Assert.Empty(ChainPackage.Open);
        Assert.Empty(_game.Errors);
    }

    [Fact]
    public void Unloading_what_is_unused_keeps_what_is_held_and_calls_back()
    {
        var id = ResourcesLoad.LoadObject("a/A")!.InstanceId;
        var calls = 0;
        ResourcesLoad.UnloadUnusedAssets(() => calls++);
        _game.Step();
        Assert.Equal(0, calls);
        _game.Step(2);
        Assert.Equal((1, id), (calls, ResourcesLoad.LoadObject("a/A")!.InstanceId));
    }

    [Fact]
    public void The_print_tells_who_holds_what()
    {
        ResourcesLoad.LoadObject("y/Y");
        ResourcesLoad.PrintAssets();
        Assert.Contains((LogKind.Log, "[[Asset Assets/ProjectRes/y/Y ref:1 [Bundle y ref:1 dep:1]]]"), _game.Log);
        Assert.Contains((LogKind.Log, "x,[Bundle x ref:0 dep:1 is null]\n"), _game.Log);
    }

    [Fact]
    public void A_release_while_the_game_closes_makes_no_new_host()
    {
        ResourcesLoad.LoadObject("d/D");
        ResourcesLoad.AsyncLoad("a/A", typeof(AssetList), null, null);
        Application.Quit();
        _game.Step();
        KZAssetBundleManager.getInstance.GetAssetBundleAsync("p", null, null);
        ResourcesLoad.UnuseAsset("d/D");
        Assert.Null(SceneObject.Find(nameof(VeltraCore)));
    }

    public void Dispose() => _game.Dispose();
}
