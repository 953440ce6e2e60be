/*
 * Tests the life of screens under the UI manager: opening directly or by a queued command,
 * ticking, closing, changing canvases and running within a game state. RecordingScreen writes each
 * hook it receives to a static list, and the tests compare that list with the expected order. Do
 * translates short scripts such as "open:a tick" into calls on the manager. The constructor has to
 * start the game, the tables and a first canvas in this order before a screen can be opened.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.UI;
using KZ;
using Xunit;
using static KZ.UITypes;

namespace Tests;

/// <summary>
/// A screen that records the calls of its hooks. The first text of its parameter is its name, and the second one names a hook in which it
/// queues another screen, "z".
/// </summary>
public sealed class RecordingScreen : IUIBase
{
    /// <summary>
    /// The list is static because the manager creates the screens itself. It outlives a test, so
    /// the constructor of the tests empties it.
    /// </summary>
    public static readonly List<string> Calls = [];

    public override void OnShow() => Tell("show");
    public override void OnHide() => Tell("hide");
    public override void OnTick(float dt) => Tell("tick");
    public override void OnClear() => Tell("clear");

    protected override void OnPreInit() => Tell("create");
    protected override void OnInit() => Tell("init");
    protected override void UpdateView() => Tell("draw");

    void Tell(string hook)
    {
        // Each hook has a state that must hold while it runs: shown except in create, hide and
        // clear, and cleared in clear alone. A mismatch adds "?" to the entry, which makes the
        // comparison of the calls fail.
        var flagsFit = IsShowed == hook is not ("create" or "hide" or "clear") && IsCleared == (hook == "clear") && uiType == _UI_LOGIN;
        Calls.Add($"{Name = m_Parameter!.strParam1!}.{hook}{(flagsFit ? "" : "?")}");
        // The new screen gets no second text, so it queues nothing itself and the chain ends with
        // "z".
        if (hook == m_Parameter.strParam2) UIManager.PushUI(_UI_LOGIN, new() { strParam1 = "z" }, isDirect: false);
    }
}

public sealed class UIManagerTests : IClassFixture<ScreenPackage>, IDisposable
{
    sealed class SceneLess() : GameState(GameStateId.Login)
    {
        public override string defaultLevelName => "Quay";
    }

    readonly TestGame _game;
    readonly Dictionary<string, IUIBase> _opened = [];
    readonly Canvas _canvas;

    public UIManagerTests(ScreenPackage package)
    {
        _game = new(o => o with { Package = package.File });
        TestTables.Start();
        Manager.OnEnterLevel(_canvas = Manager.CreateCanvas("First")!);
        RecordingScreen.Calls.Clear();
    }

    static UIManager Manager => UIManager.getInstance;
    static string Calls => string.Join(' ', RecordingScreen.Calls);

    public void Dispose() => _game.Dispose();

    /// <summary>The steps before, those that are tested, and the hooks that these call. All screens have the same id.</summary>
    [Theory]
    [InlineData("", "open:a frame frame tick", "a.create a.show a.init a.draw a.tick")]
    [InlineData("", "queue:a frame", "")]
    [InlineData("", "queue:a tick tick", "a.create a.show a.tick")]
    [InlineData("", "queue:a close tick frame", "a.create a.show a.hide a.clear")]
    [InlineData("", "close queue:a message tick", "a.create a.show")]
    [InlineData("open:a:tick", "tick", "a.tick z.create z.show")]
    [InlineData("", "queue:a:show tick", "a.create a.show")]
    [InlineData("queue:a:show tick", "tick", "a.tick z.create z.show")]

    [InlineData("open:a open:b frame", "close tick frame tick", "a.tick b.tick a.hide a.clear b.tick")]
    [InlineData("open:a open:b frame", "closeMe:b closeMe:b tick frame tick", "a.tick b.tick b.hide b.clear a.tick")]
    [InlineData("open:a open:b closeMe:b destroy:b", "tick tick", "a.tick a.tick")]
    [InlineData("open:a open:b destroy:a", "close tick", "b.tick b.hide")]
    [InlineData("open:a frame hide:a", "tick close tick frame", "a.clear")]
    [InlineData("open:a open:b frame destroy:b queue:c", "clearAll tick close tick frame", "a.hide")]
    [InlineData("open:a", "sameCanvas otherCanvas tick sameCanvas", "a.hide a.show a.hide a.show")]
    public void Life_of_a_screen(string before, string steps, string calls)
    {
        Do(before);
        // Calls made by the preparation are dropped, so a row lists just those of its tested
        // steps. In "queue:a:show tick", z is queued during a tick and waits for the next one, so
        // it is missing there. Closing by id takes the older of two screens, while closeMe:b takes
        // b, and doing that twice still gives one hide and one clear.
        RecordingScreen.Calls.Clear();
        Do(steps);
        Assert.Equal(calls, Calls);
        Assert.DoesNotContain(_game.Log, line => line.Kind != LogKind.Log);
    }

    [Fact]
    public void A_screen_stands_unscaled_on_the_root_canvas_until_that_is_left()
    {
        _canvas.Transform.LocalScale *= 3;
        // Leaving a canvas that is not the current one changes nothing, so "a" still lands on the
        // first. After the current one is left, "b" opens without a parent.
        Manager.OnExitLevel(Manager.CreateCanvas("Other")!);
        Do("open:a");
        Manager.OnExitLevel(_canvas);
        Do("open:b");
        var a = _opened["a"].Get<RectTransform>()!;
        Assert.Equal(("UI_Canvas_First", new Vector2(5, 6), Vector3.One), (a.Parent!.Name, a.AnchoredPosition, a.LocalScale));
        Assert.Null(_opened["b"].Transform.Parent);
        Assert.Equal(2, _game.Log.Count(line => line.Text.Contains("PUSH_UI_UI_LOGIN")));
    }

    [Theory]
    [InlineData(_UI_NONE, "no row 0")]
    [InlineData(_UI_WORLD, "no IUIBase")]
    [InlineData(_UI_JOY_CONTROL, "Missing.prefab is null")]
    public void An_id_that_leads_to_no_screen_is_logged_and_stops_no_other_command(UITypes id, string reason)
    {
        UIManager.PushUI(id, isDirect: false);
        // The bad command is queued ahead of this one, and a single tick has to get past it and
        // still show "a".
        Do("queue:a tick");
        Assert.Single(_game.Log, line => line.Kind == LogKind.Error && line.Text.Contains(reason));
        // One child on the canvas means that the failed command has left no half-made screen
        // behind.
        Assert.Equal(("a.create a.show", 1), (Calls, _canvas.Transform.ChildCount));
        Assert.Null(UIManager.PushUI(id, isDirect: true));
    }

    [Fact]
    public void A_game_state_brings_its_canvas_and_ticks_the_screens_from_its_third_tick_on()
    {
        var state = new SceneLess();
        // The second round shows that the state can be entered again: the third tick brings a
        // screen again, and the one from the first round must be gone by then.
        for (var entry = 0; entry < 2; entry++)
        {
            state.m_bIsLoadedScene = false;
            Do("queue:a");
            state.Tick(0);
            state.Tick(0);
            Assert.Null(Manager.GetUIInst(_UI_LOGIN));
            state.Tick(0);
            Assert.Equal("UI_Canvas_Quay", Manager.GetUIInst(_UI_LOGIN)!.Transform.Parent!.Name);
            state.OnExitState();
            _game.Step();
        }
    }

    /// <summary>
    /// A step is a verb, then the screen's name, then the hook in which it queues another screen.
    /// Missing words become null. Screens share one id, so those opened directly are kept by name
    /// for later steps; queued ones are not.
    /// </summary>
    void Do(string steps)
    {
        foreach (var step in steps.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            var words = step.Split(':');
            var parameter = new UIParameter { strParam1 = words.ElementAtOrDefault(1), strParam2 = words.ElementAtOrDefault(2) };
            switch (words[0])
            {
                case "open": _opened[words[1]] = UIManager.PushUI(_UI_LOGIN, parameter, isDirect: true)!; break;
                case "queue": Assert.Null(UIManager.PushUI(_UI_LOGIN, parameter, isDirect: false)); break;
                case "message": UIManager.SendUIMsg(_UI_LOGIN, new() { strParam1 = "message" }); break;
                // Creating the command is all this step does. It takes effect in the manager's
                // next tick, as the rows with "close tick" show.
                case "close": _ = new UICmd { opCode = 2, t = _UI_LOGIN }; break;
                case "closeMe": _opened[words[1]].CloseMe(); break;
                case "hide": _opened[words[1]].Object.SetActive(false); break;
                case "destroy": SceneObject.DestroyNow(_opened[words[1]].Object); break;
                case "clearAll": Manager.ClearAll(); break;
                case "sameCanvas": Manager.SwitchCanvas(_canvas); break;
                case "otherCanvas": Manager.SwitchCanvas(Manager.CreateCanvas("Other")!); break;
                // A tick runs the manager alone, whereas a frame steps the whole game. The rows
                // tell them apart: hide comes with a tick, and clear with a frame after it.
                case "tick": Manager.TickUIMgr(TestGame.Frame); break;
                case "frame": _game.Step(); break;
                default: throw new ArgumentException(step);
            }
        }
    }
}
