/*
 * Drives the script host through whole frames of a test game and checks the order in which scripts
 * hear start, update, late update, restart and dispose. Test scripts print lines that begin with
 * "> ", Step runs one frame, and Calls takes those lines out of the log, so an assertion sees what
 * was logged since the previous one. A restart gives the static ScriptGame.Host another luaState,
 * so a state fetched earlier has to be fetched again.
 */
using System.Linq;
using Engine;
using KZ;
using Scripting;
using Veltra.Framework;
using Xunit;

namespace Tests;

public class ScriptHostTests
{
    /// <summary>Scripts that log every call they get, after a "> ".</summary>
    const string App = """
        local LuaUpdater = Veltra.Framework.Lua.LuaUpdater
        local function teller(what) return function() print("> " .. what) end end
        print("> list")
        function LuaGameAppStart()
          print("> start")
          LuaUpdater.Init(teller "replaced", teller "replaced")
          LuaUpdater.Init(function() print("> update") if Fail then error("in update") end end, teller "late")
          Frame.Add(function(delta, real) print(("> pump %.2f %.2f"):format(delta, real)) if FailPump then error("in pump") end end)
          Frame.AddLate(teller "late pump")
        end
        function LuaGameAppDispose()
          print("> dispose")
          if Fail then error("in dispose") end
        end
        """;

    /// <summary>
    /// Step passes 0.2 seconds and the tests halve Time.Scale, so the pump prints a scaled delta of
    /// 0.10 and a real one of 0.20. "replaced" is missing because the second LuaUpdater.Init in App
    /// displaces the functions of the first.
    /// </summary>
    const string WholeFrame = "update, pump 0.10 0.20, late, late pump";

    [Fact]
    public void The_scripts_are_started_stepped_restarted_stopped_and_told_of_the_quit()
    {
        using var game = new ScriptGame().Start(App);
        var host = ScriptGame.Host;
        Time.Scale = 0.5f;
        Assert.Equal("list, start", Calls(game));
        Assert.Equal(WholeFrame, Step(game));

        var first = host.luaState;
        host.ReStart();
        Assert.Equal("dispose, list, start", Calls(game));
        // The old state object is still referenced here but compares equal to null once its
        // machine is closed, which needs the == operator and not Assert.Null.
        Assert.True(first == null && host.luaState != null);
        Assert.Equal(WholeFrame, Step(game));

        // Disposing the updater silences the Frame pumps too, yet they stay registered: Init with
        // two nils brings them back without the update functions.
        game.Eval("Veltra.Framework.Lua.LuaUpdater.Dispose()");
        Assert.Equal("", Step(game));
        game.Eval("Veltra.Framework.Lua.LuaUpdater.Init(nil, nil)");
        Assert.Equal("pump 0.10 0.20, late pump", Step(game));

        // The second Dispose must do nothing, which is why "dispose" is logged once.
        host.Dispose();
        host.Dispose();
        Assert.Null(host.luaState);
        Assert.Equal("dispose", Step(game));

        game.Start(App);
        Assert.Throws<RepeatedRegisterException>(host.PreInit);
        Application.Quit();
        Assert.Equal($"list, start, {WholeFrame}, dispose", Step(game));
        Assert.Null(host.luaState);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void An_error_costs_the_rest_of_its_step_and_keeps_no_restart_from_its_new_state()
    {
        using var game = new ScriptGame().Start(App);
        Time.Scale = 0.5f;
        // This action runs in the same step as the scripts' update, so its line is missing when
        // update or a pump fails before it.
        VeltraCore.Instance.RegisterUpdate(() => Log.Line("> next action"));
        Calls(game);

        game.Eval("FailPump = true");
        Assert.Equal(WholeFrame, Step(game));
        Assert.Equal(0, ScriptGame.Host.luaState!.Stack.Top);
        // Now update fails first, so the pump isn't reached and adds no second "in pump" to the
        // errors. The late step still runs.
        game.Eval("Fail = true");
        Assert.Equal("update, late, late pump", Step(game));
        // Fail and FailPump were globals of the old state, so the new one runs a full frame
        // although the old one's dispose failed.
        ScriptGame.Host.ReStart();
        Assert.Equal("dispose, list, start, update, pump 0.10 0.20, next action, late, late pump", Step(game));
        Assert.Equal(0, ScriptGame.Host.luaState!.Stack.Top);
        Assert.Collection(game.Errors,
            error => Assert.Contains("in pump", error),
            error => Assert.Contains("in update", error),
            error => Assert.Contains("in dispose", error));
    }

    [Theory]
    [InlineData("Veltra.Framework.Lua.LuaUpdater.Init(Restart, nil)")]
    [InlineData("Frame.Add(Restart)")]
    [InlineData("Frame.AddLate(Restart)")]
    public void The_machine_may_be_restarted_from_inside_its_own_frame(string hook)
    {
        using var game = new ScriptGame().Start(App);
        Time.Scale = 0.5f;
        var lua = ScriptGame.Host.luaState!;
        // The function closes the state that is calling it at that moment. The new state has no
        // such hook, so the frame after is an ordinary one.
        lua["Restart"] = lua.NewFunction(_ =>
        {
            ScriptGame.Host.ReStart();
            return 0;
        });
        game.Eval(hook);
        Assert.Contains("dispose, list, start", Step(game));
        Assert.Equal(WholeFrame, Step(game));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Frames_alone_release_the_objects_that_scripts_have_dropped()
    {
        using var game = new ScriptGame().Start(App);
        var lua = ScriptGame.Host.luaState!;
        game.Eval("Held = {} for i = 1, 100 do Held[i] = Engine.SceneObject() end");
        game.Game.Step();
        var held = lua.ObjectCount;

        game.Eval("Held = nil collectgarbage()");
        game.Game.Step();
        Assert.Equal(held - 100, lua.ObjectCount);
    }

    [Fact]
    public void Marked_objects_go_with_the_machine()
    {
        using var game = new ScriptGame().Start("""
            for i = 1, 20 do
              local made = Engine.SceneObject("Made" .. i)
              if i > 1 then made:Add(KZ.LuaVmDestroyMonitor) end
              if i % 3 == 0 then Engine.SceneObject.DestroyNow(made) end
            end
            """);
        // OnVmDead destroys the marked objects, 2 to 20, of which the multiples of 3 are gone
        // already and must cause no error. Made1 has no mark and Made21 gets its mark afterwards,
        // so 1 and 21 remain.
        LuaVmMonitorMgr.getInstance.OnVmDead();
        new SceneObject("Made21").Add<LuaVmDestroyMonitor>();
        game.Game.Step();
        Assert.Equal([1, 21], Enumerable.Range(1, 21).Where(i => SceneObject.Find("Made" + i) != null));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_safe_call_passes_its_arguments_and_skips_what_is_gone()
    {
        using var game = new ScriptGame().Start("function Tell(...) print('> ' .. select('#', ...)) end");
        var tell = ScriptGame.Host.GetLuaFunction("Tell");
        tell.SafeCall();
        tell.SafeCall("one");
        // select('#') counts nils as well, so the null in the middle has to arrive as an argument
        // for the answer to be 3.
        tell.SafeCall(1, null, 3);
        ScriptGame.Host.Dispose();
        tell.SafeCall("gone");
        ((LuaFunction?)null).SafeCall();
        Assert.Equal("0, 1, 3", Calls(game));
    }

    static string Step(ScriptGame game)
    {
        game.Game.Step(seconds: 0.2f);
        return Calls(game);
    }

    /// <summary>The calls that the scripts have logged since this was last called.</summary>
    static string Calls(ScriptGame game)
    {
        var calls = string.Join(", ", from line in game.Game.Log where line.Text.StartsWith("> ") select line.Text[2..]);
        game.Game.Log.RemoveAll(line => line.Text.StartsWith("> "));
        return calls;
    }
}
