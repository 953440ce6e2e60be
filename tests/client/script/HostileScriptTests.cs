/*
 * Runs misbehaving scripts in a child process and compares what they answer. The test starts this
 * assembly again with the argument "hostile"; Answer is the child's side, which evaluates the
 * scripts one by one in a fresh LuaState and prints a marked line for each. The parent matches
 * those lines to s_scripts by position, so both sides rely on the same table in the same order. A
 * missing line shows where the child died, and the exit code shows whether it also shut down
 * normally.
 */
using System;
using System.Diagnostics;
using System.Linq;
using Engine;
using Scripting;
using Xunit;

namespace Tests;

/// <summary>Scripts that must not crash the process. They run in a separate one, because a crash would end all tests.</summary>
public sealed class HostileScriptTests
{
    /// <summary>
    /// Lets the parent pick the answers out of whatever else the child writes to standard output.
    /// </summary>
    const string Mark = "answer: ";

    // Creates garbage in calls from C#, so that Lua's garbage collector and its finalisers run there.
    const string Churn = " for i = 1, 20000 do Probe.Text(('x'):rep(100) .. i) Probe() end return 'alive'";

    /// <summary>
    /// Answer is a part of the expected text, be it the script's result or its error, so "1" need
    /// only occur somewhere in the line. The limit on nesting is probed from both sides: f(190)
    /// nests 190 host calls and must come back, while endless nesting must report "more than 200
    /// deep". Rows that return 'alive' pass if the process and the state survive. The os.exit row
    /// is last: after it Application.IsQuitting is true in the game that all rows share.
    /// </summary>
    static readonly (string Script, string Answer)[] s_scripts =
    [
        ("Probe.Throw()", "Probe.Throw: thrown by the host"),
        ("return Probe().Broken", "broken getter"),
        ("Probe().Broken = 'x'", "broken setter"),
        ("Probe(-1)", "negative count"),
        ("Probe.Run(function() Probe.Run(Probe.Throw) end)", "thrown by the host"),
        ("return pcall(Probe.Run, error)", "false"),
        ("coroutine.wrap(Probe.Throw)()", "thrown by the host"),
        ("Read(setmetatable({}, { __index = function() error('in index') end }))", "in index"),
        ("Write(setmetatable({}, { __newindex = function() error('in newindex') end }))", "in newindex"),
        ("local m = { __eq = error } return Probe.Same(setmetatable({}, m), setmetatable({}, m))", "false"),
        ("return Probe.Sum(setmetatable({ 1 }, { __index = error, __len = error }))", "1"),
        ("Vector3.__index = error Probe.Twice(setmetatable({}, Vector3))", "number expected"),
        ("error(setmetatable({}, { __tostring = error }))", "error value: table"),
        ("error(setmetatable({}, { __tostring = function() return 'told' end }))", "told"),
        ("print(setmetatable({}, { __tostring = function() error('in tostring') end }))", "in tostring"),
        ("error(nil)", "error value: nil"),
        ("error({})", "error value: table"),
        ("error(4.5, 0)", "4.5"),
        ("error(Probe())", "Tests.Probe"),
        ("newproxy(true)", "newproxy"),
        ("jit.attach(print, 'trace')", "attach"),
        ("getmetatable(Probe()).__gc = error", "attempt to index"),
        ("debug.getmetatable(Probe()).__gc = error", "attempt to index"),
        ("debug.setmetatable(Probe(), { __gc = error })", "cannot change"),
        ("getmetatable(io.stdout).__gc = error io.stdout.__index.__gc = error for i = 1, 50 do io.tmpfile() end" + Churn, "alive"),
        ("local lpeg = require 'lpeg' getmetatable(lpeg.P(1)).__gc = error for i = 1, 50 do lpeg.P(i) end" + Churn, "alive"),
        ("require 'ffi'", "not found"),
        ("require 'string.buffer'", "not found"),
        ("assert(load(string.dump(function() end), 'x', 'b'))", "wrong mode"),
        ("assert(loadstring(string.dump(function() end)))", "wrong mode"),
        ("dofile(Precompiled())", "wrong mode"),
        ("assert(loadfile(Precompiled(), 'b'))", "wrong mode"),
        ("package.path = Precompiled() require 'any'", "wrong mode"),
        ("local t = { 1, 2, 3, 4 } for i = 0, 27 do t[5 * 2^i] = 'x' end Probe.Nested(t)", "invalid arguments"),
        ("local function f() return 1 + f() end f()", "stack overflow"),
        ("local function f() Probe.Run(f) end f()", "more than 200 deep"),
        ("local function f(n) return n == 0 and 'bottom' or Probe.Run(function() f(n - 1) end) end f(190) return 'back'", "back"),
        ("local function f() Routine.Start(f) end f() return 'alive'", "alive"),
        ("local t = { 1 } local function f() Probe.Sum(t) Probe.Run(os.clock) Probe.Join('', Probe(), 2^60) return 1 + f() end f()",
            "stack overflow"),
        ("local function f() coroutine.wrap(f)() end f()", "stack overflow"),
        ("local function f() ('x'):gsub('x', f) end f()", "stack overflow"),
        ("local function f() table.sort({ 1, 2 }, f) end f()", "stack overflow"),
        ("local function f() load(f) end f() return 'alive'", "alive"),
        ("local t = setmetatable({}, { __tostring = function(t) return (('%s'):format(t)) end }) print(t)", "stack overflow"),
        ("local lpeg, p = require 'lpeg' p = lpeg.Cmt(1, function() p:match('x') end) p:match('x')", "stack overflow"),
        ("coroutine.wrap(function() Probe.Run(coroutine.yield) end)()", "yield across"),
        ("coroutine.yield()", "yield across"),
        ("Probe.Run(function() pcall(Restart) for i = 1, 1e5 do local _ = {} end Probe() error('went on') end) error('went on')", "ended"),
        ("Routine.Start(function() coroutine.yield() Restart() Probe() end) Step()", "ended"),
        ("System.GC.RegisterNoGCRegionCallback(1, print)", "has no static member"),
        ("Engine.UI.Image()", "has no constructor"),
        ("local t = New().Transform for i = 1, 1e5 do local above = New().Transform t.Parent = above t = above end", "at most 500 levels"),
        ("local o, leaf = New(), New() for i = 1, 1e5 do o = Engine.SceneObject.Copy(leaf, o.Transform) end", "at most 500 levels"),
        ("local o = New() o:Add(Engine.Canvas) o:Add(Engine.Canvas) Step() Step() return 'alive'", "alive"),
        ("""
            local o = New()
            local rect = o:Add(Engine.UI.Image).Transform
            return o:Add(Engine.Transform) == rect and o:Add(Engine.RectTransform) == rect
            """, "true"),
        ("New():Add(Engine.Camera):AddCommandBuffer(nil)", "cannot be null"),
        ("""
            local bad, good = New():Add(Engine.ParticleSystem), New():Add(Engine.ParticleSystem)
            bad.Bursts = nil
            good.Rate = 100
            bad:Play()
            good:Play()
            Step()
            Step()
            return good.Count > 0
            """, "true"),
        ("Engine.Time.Scale = 1e9", "from 0 to 100"),
        ("Engine.Time.FixedDelta = 1e-30", "at least"),
        ("Engine.Screen.SetResolution(1, 2^31 - 1)", "can't be 1 x"),
        ("Engine.Texture2D(4, 4):Apply(1, 0, 2^31 - 1, 1)", "reach beyond"),
        ("local t = Engine.Texture2D(4, 4) t:Pack({ t }, 0, -1)", "can't be packed"),
        ("local t = Engine.Texture2D(4, 4) Engine.SceneObject.Copy(t):Pack{ t } return 'packed'", "packed"),
        ("local l = New():Add(Engine.UI.Label) l.MainTexture:LoadPicture('') return l.MainTexture.Width", "2048"),
        ("local l = New():Add(Engine.UI.Label) Engine.SceneObject.DestroyNow(l.MainTexture) return l.MainTexture.Width", "2048"),
        ("Veltra.Framework.Network.TCPSession():RegisterReceiver(nil)", "cannot be null"),
        ("os.exit(3) return Quitting()", "true"),
    ];

    [Fact]
    public void EachIsAnsweredAndTheProcessEndsNormally()
    {
        var start = new ProcessStartInfo("dotnet", [typeof(Program).Assembly.Location, "hostile"]) { RedirectStandardOutput = true };
        using var child = Process.Start(start)!;
        // Reading to the end comes before waiting for the exit: a child that fills the pipe would
        // block while the parent waits for it.
        string[] answers = [.. child.StandardOutput.ReadToEnd().Split('\n').Where(line => line.StartsWith(Mark))];
        child.WaitForExit();

        // Zip stops at the shorter side, so after a crash the answers that did arrive are checked
        // first.
        Assert.All(s_scripts.Zip(answers), pair => Assert.Contains(pair.First.Answer, pair.Second));
        // With n answers, the script at index n is the first that got none: 3 answers name
        // s_scripts[3]. The message is built even when the counts match, and then
        // ElementAtOrDefault keeps the index past the end from throwing.
        Assert.True(answers.Length == s_scripts.Length, $"The process ended at: {s_scripts.ElementAtOrDefault(answers.Length).Script}");
        // Also shows that os.exit(3) in the last script neither ended the child nor set its exit
        // code.
        Assert.Equal(0, child.ExitCode);
    }

    internal static int Answer()
    {
        // One game is shared by all scripts. Only the Lua state is new each time.
        using var game = new TestGame();
        Log.Enabled = false;
        foreach (var (script, _) in s_scripts)
        {
            using var lua = Start(game);
            string answer;
            // Only a LuaException counts as an answer. Another exception leaves the loop and ends
            // the child, which the parent sees as a missing line.
            try { answer = lua.Eval(script); }
            catch (LuaException e) { answer = e.Text; }
            // A disposed state compares equal to null, though the variable still holds it. A
            // script that called Restart must then have given an empty answer and left no native
            // pointer. Otherwise the state is tried once more: it has to evaluate a simple call
            // and have nothing left on its stack, or "damaged" replaces the script's own answer.
            if (lua == null) answer = answer == "" && lua!.Pointer == 0 ? "ended" : "half open";
            else if (lua.Eval("return Probe.Int(1)") != "1" || lua.Stack.Top != 0) answer = "damaged";
            // Error texts can span lines. Folding them keeps one line per script, on which the
            // parent's pairing depends.
            Console.WriteLine(Mark + answer.ReplaceLineEndings(" "));
        }
        return 0;
    }

    static LuaState Start(TestGame game)
    {
        var lua = Probe.Start();
        LuaBinder.Bind(lua);
        LuaRoutines.Register(lua, Veltra.Framework.VeltraCore.Instance);
        // Puts lpeg within reach of require, for the scripts that change its metatable or recurse
        // through its matches.
        lua.Open("liblua5.1-lpeg.so.2", "luaopen_lpeg", "lpeg");
        // Read and Write use keys that are absent from the empty tables the scripts pass, so the
        // access falls through to __index or __newindex and the error is raised inside a host
        // access.
        lua["Read"] = (LuaTable table) => table["key"];
        lua["Write"] = (LuaTable table) => table[1] = 1;
        lua["New"] = () => new SceneObject("a");
        lua["Step"] = () => game.Step();
        lua["Quitting"] = () => Application.IsQuitting;
        // Ends the state while one of its own calls is still running, then opens and closes
        // another one before returning into the first. The script must not go on after that.
        lua["Restart"] = () =>
        {
            lua.Dispose();
            Probe.Start().Dispose();
        };
        lua["File"] = game.Folder + "/precompiled";
        // Each call writes the file anew with the bytecode of an empty function and returns its
        // path, which suits dofile, loadfile and package.path alike.
        lua.Eval("function Precompiled() local f = io.open(File, 'wb') f:write(string.dump(function() end)) f:close() return File end");
        return lua;
    }
}
