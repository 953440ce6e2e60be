/*
 * Plays the sample game through its start, a repair and a re-login, and checks what each leaves
 * behind. The package is shared as a fixture, while each test has its own started Road, because
 * xUnit makes a new instance of the class per test. As a rule a test goes to the title, acts there
 * and compares log counts, scene objects and static state. Repair and Relogin both end at the
 * title again, so they can be chained.
 */
using System;
using System.IO;
using Engine;
using Engine.UI;
using KZ;
using Veltra.Framework.Lua;
using Xunit;

namespace Tests.client.core;

/// <summary>The sample game from its first scene on, with the ways back: repair and re-login.</summary>
public sealed class StartScreenTests(SamplePackage sample) : IClassFixture<SamplePackage>, IDisposable
{
    readonly Road _road = new Road(sample, "nothing").Start();

    string StoreIndex => _road["ORBFS_FS_INDEX/ORBFS_DB"];

    public void Dispose() => _road.Dispose();

    [Fact]
    public void The_splash_plays_for_two_seconds_and_goes_with_its_bundle()
    {
        // Eight frames of 0.24 s make 1.92 s, just short of the two seconds; the five of 0.1 s
        // below bring it to 2.42 s, just past them.
        _road.Game.Step(8, 0.24f);
        var bundle = KZGameBooter.s_BootBundles;
        Assert.Equal((true, 28), ((bool)SceneObject.FindFirst<DefaultMoviePlay>(), Application.TargetFrameRate));
        _road.Game.Step(5, 0.1f);
        Assert.False(bundle || SceneObject.FindFirst<DefaultMoviePlay>());
        _road.ToTitle();
        Assert.Equal(("ver:1.14.69", 30, false), (Road.Text("Version"), Application.TargetFrameRate, Input.MultiTouch));
        Assert.True(MainThreadManager.Instance && KZHttpHelper.instance
            && SceneObject.Find("KZsysEvtTicker") && SceneObject.Find("SensitiveWords") && SceneObject.Find("DontDestroy"));
        Assert.Empty(_road.Errors);
    }

    [Fact]
    public void A_repair_that_is_called_off_does_nothing()
    {
        _road.ToTitle();
        _road.Press("Repair", "Cancel", "Repair");
        // The second Repair has opened the panel again, so Escape is tried as the other way to
        // close it.
        new Finger(_road).Key(KeyCode.Escape);
        Assert.False(SceneObject.Find("ConfirmPanel"));
        Assert.Equal(0, Logged("StopLuaVM"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_repair_starts_all_managers_anew_as_on_a_first_install(bool afterRelogin)
    {
        _road.ToTitle();
        if (afterRelogin) Relogin();
        // These are taken before the repair, because the checks below compare them with what the
        // new start has made.
        var device = Utils.GetUniqueDeviceID();
        var lua = LuaScriptMgr.Instance.luaState;
        var canvas = SceneObject.Find("UICanvas")!;
        var index = File.ReadAllBytes(StoreIndex);
        File.WriteAllText(StoreIndex, "damaged");

        Repair();
        // Both cases expect the same counts, so a re-login before the repair must not add to
        // either of them.
        Assert.Equal((1, 2), (Logged(" Ready"), Logged(" InitedLua")));
        Assert.True(KZGameBooterState.IsFirstRun && !canvas && SceneObject.Find("Repair"));
        Assert.NotEqual(device, Utils.GetUniqueDeviceID());
        Assert.NotSame(lua, LuaScriptMgr.Instance.luaState);
        Assert.Equal(index, File.ReadAllBytes(StoreIndex));
        Assert.True(ResourcesLoad.LoadObject("lake/Lantern.png"));
        Assert.Empty(_road.Errors);
    }

    [Fact]
    public void A_repair_goes_on_when_the_disk_refuses_a_step()
    {
        _road.ToTitle();
        // The refusing disk is in place for the presses alone; the way to the title runs on an
        // ordinary one again.
        Disk.Current = new StoppedDisk(0);
        _road.Press("Repair", "Confirm");
        Disk.Current = new();
        _road.ToTitle();
        Assert.NotEmpty(_road.Errors);
        Assert.Equal(2, Logged(" InitedLua"));
    }

    [Fact]
    public void A_relogin_restarts_only_the_scripts_and_leaves_one_notice()
    {
        _road.ToTitle();
        Relogin();
        Relogin();
        // Two re-logins give two restarts of the VM and, with the first start, three starts of the
        // scripts, while hot update and managers stay at one.
        Assert.Equal((1, 1, 2, 3),
            (Logged("AfterHotUpdate"), Logged(" InitedManager"), Logged("RestartLuaVM"), Logged(" LuaGameAppStart")));
        Assert.False(KZGameBooterState.IsFirstRun);
        var canvas = SceneObject.Find("RootCanvas")!;
        Assert.Equal((KZGameBooterV2.s_UICamera, 1), (canvas.Get<Canvas>()!.Camera, canvas.Get<CanvasScale>()!.WidthOrHeight));
        Assert.True(SceneObject.Find("Lake/Moon")!.Get<SpriteRenderer>()!.Sprite);

        // A handler left over from an earlier start could open a second notice here.
        KZSysEventMgr.PushEvent(KZSysEventType.NOTICE_OPEN_ONE, new());
        Assert.Single(SceneObject.FindAll<UILaunchNotice>());
        Assert.Empty(_road.Errors);
    }

    [Fact]
    public void The_scripts_hear_of_pause_focus_and_each_turn_once()
    {
        _road.ToTitle();
        var lua = LuaScriptMgr.Instance.luaState!;
        lua.Eval("""
            heard = ""
            for _, name in ipairs { "Pause", "Focus", "ScreenChange" } do
                _G["LuaGameApp" .. name] = function(value) heard = heard .. name .. " " .. tostring(value) .. ";" end
            end
            """);
        Application.Pause(true);
        Application.Focus(false);
        Screen.Orientation = ScreenOrientation.LandscapeRight;
        _road.Game.Step(5);
        Assert.Equal("Pause true;Focus false;ScreenChange 3;", lua.Eval("return heard"));

        // A missing handler has to be passed over without an error, and the orientation, unchanged
        // since, must not be told again.
        lua.Eval("heard = '' LuaGameAppPause = nil");
        Application.Pause(false);
        _road.Game.Step(10);
        Assert.Equal("", lua.Eval("return heard"));
    }

    [Theory]
    [InlineData("", LogKind.Log)]
    [InlineData("Warning", LogKind.Warning)]
    [InlineData("Loud", LogKind.Log)]
    [InlineData("-1", LogKind.Log)]
    public void A_debug_build_takes_its_log_filter_from_the_preferences(string stored, LogKind filter)
    {
        // Stored before the way to the title, so that the start finds it. An empty text, Loud and
        // -1 all end at Log.
        Preferences.SetText("_LOG_SET_KEY", stored);
        _road.ToTitle();
        Assert.Equal(filter, Log.Filter);

        // With this flag set, the repair stores the current filter by its name, Error, and the
        // filter itself ends at Log.
        KZDeviceBaseAdaptor.getInstance.IsChangedLogSetting = true;
        Log.Filter = LogKind.Error;
        Repair();
        Assert.Equal(("Error", LogKind.Log), (Preferences.GetText("_LOG_SET_KEY"), Log.Filter));
    }

    void Repair()
    {
        _road.Press("Repair", "Confirm");
        _road.ToTitle();
    }

    void Relogin()
    {
        ResourcesLoad.LoadScene("KZRelogin");
        _road.Game.Step(3);
        _road.ToTitle();
    }

    int Logged(string text) => _road.Logged(text);
}
