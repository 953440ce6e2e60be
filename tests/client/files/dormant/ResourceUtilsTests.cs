/*
 * Calls DeprecatedResourceUtils from Lua and from C#, and checks results, errors and callbacks
 * without an asset manager and with one. SwitchOn writes the content and creates the manager, so
 * whatever a test does before that call runs without one. The level tests compare the active scene
 * after stepping the game, and one of them also checks that the scene's bundle stays loaded.
 */
using System;
using Engine;
using Engine.Scenes;
using Tests.engine.templates;
using Veltra.Core.FileSystem;
using Veltra.Framework;
using Xunit;

namespace Tests.client.files.dormant;

public sealed class ResourceUtilsTests : IDisposable
{
    const string Missing = "There is no AssetManager.";
    const string Invalid = "invalid arguments to method: Veltra.Framework.DeprecatedResourceUtils.LoadAsset";

    readonly ScriptGame _scripts = new ScriptGame().Start();

    public void Dispose() => _scripts.Dispose();

    /// <summary>
    /// A call, in which "Go" is an object and "Back" a callback, and what comes of it without an asset manager and with one: what the call
    /// returns, or its error, and after "|" what the callback gets.
    /// </summary>
    [Theory]
    [InlineData("CreatePrefab('')", "CreatePrefab Path is null or empty", "CreatePrefab Path is null or empty")]
    [InlineData("CreatePrefab('Assets/lamp/lamp')", Missing, "lamp (SceneObject) |")]
    [InlineData("CreatePrefabAsync('Assets/lamp/lamp', Back)", Missing, "nil |lamp (SceneObject) Assets/lamp/lamp")]
    [InlineData("LoadAsset('Assets/a/a')", Missing, "a (TextAsset) |")]
    [InlineData("LoadAsset('Assets/a/a', Engine.Texture)", Missing, "nil |")]
    [InlineData("LoadAsset('Assets/a/a', Go)", "nil |", "nil |")]
    [InlineData("LoadAsset('Assets/a/a', Engine.Texture, Go)", "nil |", "nil |")]
    [InlineData("LoadAsset(1, 2, 3, 4)", Invalid, Invalid)]
    [InlineData("LoadAssetAsync('Assets/a/a', Back)", Missing, "nil |a (TextAsset) Assets/a/a")]
    [InlineData("LoadAssetAsync('Assets/a/a', Engine.Texture, Back)", Missing, "nil |nil Assets/a/a")]
    [InlineData("LoadAssetAsync('Assets/a/a', Go, Back)", Missing, "nil |a (TextAsset) Assets/a/a")]
    [InlineData("LoadAssetAsync('Assets/a/a', nil, Back)", "nil |nil Assets/a/a", "nil |nil Assets/a/a")]
    [InlineData("LoadAssetAsync('Assets/a/a', Engine.Texture, nil, Back)", "nil |nil Assets/a/a", "nil |nil Assets/a/a")]
    [InlineData("LoadLevelAsync('x/Town')", Missing, "nil |")]
    public void What_scripts_get(string call, string without, string with)
    {
        // An answer goes on with " |" and what the callback heard, so an expected error is only a
        // part of it.
        Assert.Contains(without, Answer());
        SwitchOn();
        Assert.Contains(with, Answer());

        string Answer()
        {
            // pcall returns a flag and then the result or the error, and select drops the flag.
            // The parentheses around the call cut it to exactly one value, so a function that
            // returns nothing gives nil. Heard is cleared for each call, whereas Go is made once
            // and kept for the second.
            var result = _scripts.Eval($"""
                Heard = ''
                Go = Go or Engine.SceneObject('Go')
                function Back(o, path) Heard = tostring(o) .. ' ' .. path end
                return select(2, pcall(function() return (Veltra.Framework.DeprecatedResourceUtils.{call}) end))
                """);
            // Callbacks of asynchronous calls come during these steps, so Heard is read after
            // them.
            _scripts.Game.Step(8);
            return $"{result} |{_scripts.Eval("return Heard")}";
        }
    }

    [Fact]
    public void Without_a_manager_a_level_is_found_by_the_end_of_its_path()
    {
        WriteContent();
        // No manager is there to find the bundle, so the test loads it by hand before it asks for
        // the level.
        AssetBundle.LoadFromFile(OuterPackage.GetRealPath("town"));
        // Lua turns the two backslashes into one, so the path mixes both separators and only its
        // last part, "town", names the scene.
        _scripts.Eval(@"Veltra.Framework.DeprecatedResourceUtils.LoadLevel('any\\where/town')");
        _scripts.Game.Step();
        Assert.Equal("town", SceneManager.ActiveScene.Name);
        Assert.Empty(_scripts.Errors);
    }

    [Fact]
    public void A_scene_that_is_loaded_again_keeps_its_bundle()
    {
        SwitchOn();
        // Each entry loads the same scene over the one before, so the list covers a repeat by the
        // same route as well as changes between routes.
        Action<string>[] loads =
        [
            DeprecatedResourceUtils.LoadLevel, DeprecatedResourceUtils.LoadLevel, DeprecatedResourceUtils.LoadLevelAsync,
            SceneLoader.GetInstance().StartLoadSceneAsync, SceneLoader.GetInstance().StartLoadSceneAsync,
        ];
        foreach (var load in loads)
        {
            // The name is "town" after each load, so only a comparison with the previous scene
            // shows that a new one has replaced it.
            var before = SceneManager.ActiveScene;
            load("Assets/town/town");
            _scripts.Game.Step(6);
            Assert.NotEqual(before, SceneManager.ActiveScene);
            Assert.Equal("town", SceneManager.ActiveScene.Name);
            // Leaving the old scene must not end the new one's use of the bundle, or this call
            // would unload it.
            AssetManager.Instance!.UnloadUnusedAndGC();
            Assert.Equal("town", SmallBundles.Loaded);
        }
        Assert.Empty(_scripts.Errors);
    }

    static void SwitchOn()
    {
        WriteContent();
        AssetManager.Create();
        AssetManager.Instance!.Init();
    }

    static void WriteContent()
    {
        // Write comes first because it fills every listed bundle with a text and also writes the
        // manifest and the asset map. The two calls below then replace the files of lamp and town,
        // whose entries stay valid. In the other order the texts would overwrite the prefab and
        // the scene.
        SmallBundles.Write("", "a, lamp, town");
        SmallBundles.WriteBundle("", "lamp", writer =>
            writer.Add("Assets/lamp/lamp.prefab", typeof(SceneObject), Packed.Bytes(Packed.Tree(Packed.Object("lamp", -1)))));
        SmallBundles.WriteBundle("", "town", writer => writer.AddScene("Assets/Scenes/town.scene", Packed.Bytes(Packed.Tree())));
    }
}
