/*
 * Operates the developers' tools: the quality panel, the login fields, the test buttons, and the
 * starts that hand values to Lua. Each test calls Start first, which creates the game, the phone
 * that records crashes, and the finger. Tools drawn by the immediate-mode GUI are tapped by
 * coordinates through TapGui, buttons of the test panel by caption through TapTest, and the rest
 * by path. Results are read from labels, from the scene and from the game's error list.
 */
using System;
using System.IO;
using System.Linq;
using Engine;
using Engine.UI;
using KZ;
using Player;
using Services;
using Xunit;

namespace Tests.gallery;

/// <summary>The developers' tools, operated with a finger.</summary>
public sealed class ToolsGalleryTests(SamplePackage sample) : IClassFixture<SamplePackage>, IDisposable
{
    /// <summary>
    /// Null until Start has run, so Dispose also copes with a test that failed before it.
    /// </summary>
    TestGame? _game;
    Finger _finger = null!;
    Phone _phone = null!;

    public void Dispose() => _game?.Dispose();

    /// <summary>
    /// Must come first in a test, because the finger and the phone are set here. The 15 frames let
    /// the scene come up before anything is tapped.
    /// </summary>
    TestGame Start(string scene)
    {
        _game = new(o => o with
        {
            Package = sample.File,
            Scene = scene,
            Debug = true,
            Display = Display.OffScreen,
            Width = 1280,
            Height = 720,
        });
        _phone = new Installation().Apply();
        _finger = new(_game);
        _game.Step(15);
        return _game;
    }

    [Fact]
    public void The_quality_panel_changes_the_running_client()
    {
        var game = Start("gallery/tools");
        Assert.False(SceneObject.Find("Quality"));
        TapGui(40, 106);
        (string Button, string[] Shown)[] controls =
        [
            ("Panel1/Btn1", ["Log:Error True", "Log:Error False", "Log:Log True"]),
            ("Panel1/Btn2", ["LOD：DEFAULT", "LOD：LOW", "LOD：MEDIUM", "LOD：HIGH"]),
            ("Panel1/Btn3", ["PostProcessing:True", "PostProcessing:False"]),
            ("Panel1/Btn4", ["FPS:True", "FPS:False"]),
            ("Panel2/Btn1", ["Effect:_DOWN_LOD0", "Effect:_DOWN_LOD1", "Effect:_DOWN_DISABLE", "Effect:_NONE"]),
            ("Panel2/Btn2", ["Blur:_LOW_SAMPLE_1", "Blur:_LOW_SAMPLE_2", "Blur:_CUR_DISABLE", "Blur:_SET_TYPE_NONE"]),
            ("Panel2/Btn3", ["ABBlock:False", "ABBlock:True"]),
            ("Panel2/Btn4", ["AB-Hotupdate:False", "AB-Hotupdate:True"]),
            ("Panel3/Btn1", ["删除场景粒子"]),
        ];
        // Each tap moves a button on by one caption, so a list begins with what the first tap
        // shows. Order and length matter: "FPS:True", "FPS:False" stands for two taps.
        foreach (var (button, shown) in controls)
        {
            foreach (string text in shown)
            {
                _finger.Tap($"Quality/{button}");
                game.Step();
                Assert.Equal(text, Text($"{button}/Text"));
            }
        }
        // The last tap of the loop was on Panel3/Btn1, and no particle renderer may be left after
        // it.
        Assert.Empty(SceneObject.FindAll<ParticleRenderer>());

        var launches = 0;
        // Registered just before the tap, so the count of 1 belongs to this button alone.
        KZSysEventMgr.RegEvent(KZSysEventType.SYS_START_LAUNCHER, _ => launches++);
        _finger.Tap("Panel3/Btn4");
        Assert.Equal(("NorLogin", 1), (Text("Panel3/Btn4/Text"), launches));

        _finger.Tap("Quality/Close");
        Assert.False(SceneObject.Find("Quality"));
        Assert.Empty(game.Errors);

        // Close has removed the panel, so it is opened again. The crash button comes last because
        // it makes the application quit.
        TapGui(40, 106);
        _finger.Tap("Panel3/Btn3");
        Assert.Equal("This is a test crash, ignore.", Assert.Single(_phone.Crashes));
        Assert.True(Application.HasQuit);
    }

    [Fact]
    public void The_other_tools_do_what_their_buttons_say()
    {
        var game = Start("gallery/tools");
        _finger.Tap("Login/Switch");
        _finger.Tap("PlatformType");
        _finger.Type("7");
        _finger.Tap("PlatformID");
        _finger.Type("wren");
        // Return ends the typing; the label is read after one more frame.
        _finger.Key(KeyCode.Return);
        game.Step();
        Assert.Equal("on   type: 7   id: wren", Text("LoginValues"));

        TapGui(150, 150);
        Assert.Equal("Unlit/SimplyShader", SceneObject.Find("Keeper")!.GetBelow<SkinnedRenderer>()!.SharedMaterial!.Shader.Name);
        // The keeper has changed its shader, but at least one piece of scenery must have kept
        // another one.
        Assert.Contains(SceneObject.FindAll<MeshRenderer>(), scenery => scenery.SharedMaterial!.Shader.Name != "Unlit/SimplyShader");

        _finger.Tap("ToBottom");
        game.Step(2);
        // Single also fails if the text appears twice. Being able to reach the ground of this last
        // message shows that the list has really scrolled down to it.
        var lastText = SceneObject.FindAll<Label>().Single(label => label.Text == "8 Good night.");
        Assert.NotNull(Finger.Reach(lastText.Transform.Parent!.Find("Ground")!.Object));

        TapTest("SetFPS");
        Assert.Equal(29, Application.TargetFrameRate);
        // The first two presses hide a canvas each. The third finds none left, and from then on they are shown again.
        bool[] seen = [.. Enumerable.Range(0, 5).Select(_ =>
        {
            TapTest("SetCanvas");
            // The lookup converts to false when it finds no object, so each entry says whether
            // Panels could be found after that press.
            return (bool)SceneObject.Find("Panels");
        })];
        Assert.Equal([false, false, false, true, true], seen);
        Assert.True(SceneObject.Find("Table"));
        TapTest("ChkNull");
        TapTest("SetOverlay");
        // Hidden canvases are included, because the setting has to reach them as well.
        Assert.All(SceneObject.FindAll<Canvas>(inactive: true), canvas => Assert.Equal(Engine.Rendering.CanvasSpace.Overlay, canvas.Space));

        _finger.Key(KeyCode.M);
        _finger.Key(KeyCode.M);
        game.Step();
        // The second picture gets a number in its name and doesn't overwrite the first.
        Assert.Equal(["SavedScreen.png", "SavedScreen1.png"],
            Directory.GetFiles(WJUtils.GetPersistentDataPath("LocalData")).Select(Path.GetFileName).Order());
        TapGui(50, 25);
        // The first GUI button must leave the list empty after all the steps above; the second
        // then adds exactly one error. Swapped, the first check would fail.
        Assert.Empty(game.Errors);
        TapGui(50, 57);
        Assert.Single(game.Errors);
    }

    [Theory]
    [InlineData("DebugStart_Lua", "", "1\n0\n101, 102\n2\n")]
    [InlineData("gallery/tools", "AnimationTest", "4\n0\n101, 102\n2\n")]
    [InlineData("gallery/tools", "SkillTest", "5\n1\n101, 102\n2\n")]
    public void A_debug_start_hands_its_values_to_the_scripts(string scene, string button, string values)
    {
        var game = Start(scene);
        // An empty caption means that the scene itself is the debug start. In the other rows a
        // test button leads there, and the first two values tell which.
        if (button != "") TapTest(button);
        game.Step(15);
        Assert.StartsWith(values, Text("Card/Values"));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_battle_can_be_tried_from_a_debug_start()
    {
        var game = Start("DebugStart_Lua");
        ScriptGame.Host.luaState!.Eval("require('skirmish.Skirmish').Enter()");
        int asked = 0;
        // Counts how often it is asked, not the time: from the 2,001st call on it says yes. Both
        // waits share the counter, so a slow first one leaves less for the second.
        bool IsLate() => ++asked > 2_000;
        Assert.True(_finger.TapWhenReached("Toads", IsLate));
        Assert.True(new BattlePlayer(game).AwaitTurn(IsLate));
        Assert.Empty(game.Errors);
    }

    /// <summary>Taps a place that is given from the upper left, as in the immediate-mode GUI.</summary>
    void TapGui(float x, float y)
    {
        // Screen points count from the bottom: 106 from the top of a 720 pixel screen becomes 614.
        _finger.Tap(new Vector2(x, Screen.Height - y));
        _game!.Step();
    }

    /// <summary>Taps a button of the test panel by its caption, because all its buttons have the same name.</summary>
    void TapTest(string caption)
    {
        // The captions carry markup, so the ">" in front ties the match to the start of the
        // visible text. Single demands that one label fits.
        var label = SceneObject.Find("Tests")!.GetAllBelow<Label>().Single(label => label.Text.Contains($">{caption}"));
        // The label sits inside its button, so the parent is tapped. The second function never
        // reports lateness, so this wait has no limit of its own.
        Assert.True(_finger.TapWhenReached(() => label.Transform.Parent!.Object, () => false));
    }

    static string Text(string label) => SceneObject.Find(label)!.Get<Label>()!.Text;
}
