/*
 * Checks a LuaState from the host's side: handles to tables and functions, errors, the frame
 * pumps, routines, and who keeps whom alive between Lua's collector and the host's. xUnit creates
 * an instance per test, so each has its own game and state, with routines registered and a Lua
 * function say that records text for Said. The lifetime tests let Collect, GC.Collect and
 * collectgarbage take turns before they count, because one collector can only free what the other
 * has let go.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Runtime.CompilerServices;
using System.Threading;
using Engine;
using Scripting;
using Veltra.Framework;
using Xunit;

namespace Tests;

public sealed class LuaStateTests : IDisposable
{
    readonly TestGame _game = new();
    readonly LuaState _lua = Probe.Start();

    public LuaStateTests()
    {
        LuaRoutines.Register(_lua, VeltraCore.Instance);
        _lua.Eval("said = {} function say(...) said[#said + 1] = table.concat({ ... }, ':') end");
    }

    public void Dispose()
    {
        _lua.Dispose();
        _game.Dispose();
    }

    /// <summary>The texts that scripts gave to "say" since the last call.</summary>
    string Said => _lua.Eval("local text = table.concat(said, ' ') said = {} return text");

    /// <summary>
    /// Freeing depends on finalisers that run on another thread in their own time, so the step is
    /// repeated for up to 20 seconds. The callers create 5000 references, so the count can't be
    /// below 4096 until many are freed.
    /// </summary>
    void AwaitFewReferences() => Assert.True(SpinWait.SpinUntil(() =>
    {
        _lua.Collect();
        return _lua.ReferenceCount < 4096;
    }, TimeSpan.FromSeconds(20)));

    [Fact]
    public void TheHostReadsAndWritesTablesAndCallsFunctions()
    {
        _lua.Eval("""
            local rules = { 5, add = function(a, b, c) return a + b + (c or 0) end }
            Game = { Rules = setmetatable(rules, { __index = { base = 'inherited' } }) }
            """);
        var rules = _lua.GetTable("Game.Rules")!;
        var add = _lua.GetFunction("Game.Rules.add")!;

        // The first type argument is the result, the others are parameters: 1 + 2.5 = 3.5 as
        // double, 1 + 2 + 3 = 6 as int. The last form passes the arguments as one list and gives 3
        // as float.
        Assert.Equal((3.5, 6, 3f),
            (add.Invoke<double, int, float>(1, 2.5f), add.Invoke<int, int, long, double>(1, 2, 3), add.Invoke<float>([1, 2.0])));
        // The indexer follows __index, numbers arrive as double, and a second lookup of the
        // function equals the first handle. Pairs, below, shows only the table's own keys, so
        // "base" is absent there.
        Assert.Equal<object?>([5.0, "inherited", null, add], [rules[1], rules["base"], rules["none"], rules["add"]]);
        Assert.Equal([1.0, "add"], rules.Pairs().Select(pair => pair.Key));
        Assert.Throws<LuaException>(() => rules.GetFunction("base"));
        rules.NewTable("inner")[2] = "two";
        Assert.Equal("two", _lua.Eval("return Game.Rules.inner[2]"));

        // Game.Rules exists but is a table, which counts as a miss like an absent name. The single
        // log line proves that logMiss: false kept the first miss quiet.
        Assert.True(_lua.GetFunction("Game.Rules", logMiss: false) == null && _lua.GetFunction("No.such") == null);
        Assert.Equal("Lua function No.such not exists", _game.Log.Single().Text);
    }

    [Fact]
    public void AnErrorCarriesItsTracebackAndTheExceptionThatCrossed()
    {
        const string Script = "local function inner() Probe.Throw() end\nProbe.Run(function() inner() end)";
        var error = Assert.Throws<LuaException>(() => _lua.Eval(Script));
        Assert.EndsWith("test:1: Probe.Throw: thrown by the host", error.Text);
        Assert.Contains("test:2", error.Traceback);
        Assert.IsType<FormatException>(error.InnerException);

        // pcall has swallowed the host's exception, so it must not turn up as the cause of the
        // unrelated error that follows.
        Assert.Null(Assert.Throws<LuaException>(() => _lua.Eval("pcall(Probe.Throw) error('another')")).InnerException);
    }

    [Fact]
    public void AfterTheEndEverythingIsInert()
    {
        var probe = new Probe();
        _lua["probe"] = probe;
        _lua.Eval("probe.Callback = error Routine.Start(function() while true do coroutine.yield() end end)");
        var table = _lua.GetTable("said")!;
        var function = _lua.GetFunction("error")!;
        var released = _lua.GetFunction("error")!;
        // Two handles to one Lua function are independent: releasing one leaves the other usable.
        released.Dispose();
        Assert.True(released == null && function != null);

        _lua.Dispose();

        // Comparison with null is true for an ended object although the reference is still set, so
        // the calls below do reach it.
        Assert.True(_lua == null && table == null && function == null);
        // The callback and the function are both Lua's error, so the lack of an exception and the
        // empty log show that neither ran. Making something new, in contrast, throws.
        probe.Callback!(1);
        function!.Call(1);
        _game.Step();
        Assert.Null(table![1]);
        Assert.Empty(_game.Log);
        Assert.Throws<ObjectDisposedException>(() => _lua!.NewTable());
    }

    [Fact]
    public void AnotherThreadIsRefused()
    {
        var say = _lua.GetFunction("say")!;
        Exception? refusal = null;
        var thread = new Thread(() => refusal = Record.Exception(() => say.Call("x")));
        thread.Start();
        thread.Join();
        Assert.IsType<InvalidOperationException>(refusal);
        Assert.Equal("", Said);
    }

    [Fact]
    public void PumpsRunAllTheirFunctionsAndThenTellTheError()
    {
        // The order of registration matters: failing runs first and must not keep once from
        // running, once removes third before its turn, and the function added meanwhile has to
        // wait for the next pump.
        _lua.Eval("""
            local function third() say('third') end
            local function failing() Frame.Remove(failing) error('failed') end
            local function once(delta, unscaled)
              say('once', delta, unscaled)
              Frame.Remove(once)
              Frame.Remove(third)
              Frame.Add(function() say('new') end)
            end
            Frame.Add(failing)
            Frame.Add(once)
            Frame.Add(third)
            Frame.AddLate(function() say('late') end)
            """);

        Assert.NotEqual(0, _lua.UpdatePump(0.25f, 0.5f));
        // The error's text is on top of the stack, and the caller has to pop two values.
        Assert.StartsWith("test:2: failed\nstack traceback:", _lua.ToText(-1));
        _lua.Pop(2);
        Assert.Equal("once:0.25:0.5", Said);

        // A tuple is evaluated from left to right, so Top is read after both pumps. failing
        // removed itself before it raised its error, hence the zero this time.
        Assert.Equal((0, 0, 2), (_lua.UpdatePump(1, 1), _lua.LatePump(), _lua.Stack.Top));
        Assert.Equal("new late", Said);
    }

    [Fact]
    public void RoutinesGoOnWhenWhatTheyYieldHasCome()
    {
        // Each routine yields the awaited value and says its name once resumed. NaN can't be
        // waited for, so 'never' is logged as an error and never speaks. 'survivor' waits for a
        // routine that fails, which must release it all the same.
        _lua.Eval("""
            local function after(name, awaited) return Routine.Start(function(a, b) coroutine.yield(a) say(b) end, awaited, name) end
            after('end', Routine.FrameEnd)
            after('frame')
            after('physics', Routine.Physics)
            after('waiter', after('seconds', 0.25))
            Routine.Stop(after('stopped'))
            after('survivor', Routine.Start(function() coroutine.yield(0.35) error('failed') end))
            after('text', '0.25')
            after('never', 0 / 0)
            say('started')
            """);

        List<string> frames = [Said];
        for (int i = 0; i < 4; i++)
        {
            _game.Step(1, 0.1f);
            frames.Add(Said);
        }

        // Steps of 0.1 s reach 0.3 in the third frame, where 0.25 is over, and 0.4 in the fourth,
        // where 0.35 is. The waiter resumes in the same frame as the routine it waits for.
        Assert.Equal(["started", "physics frame end", "", "seconds waiter text", "survivor"], frames);
        Assert.Collection(_game.Log,
            line => Assert.Contains("can't wait for nan seconds\nstack traceback:", line.Text),
            line => Assert.Contains("test:7: failed\nstack traceback:", line.Text));
    }

    [Fact]
    public void AnObjectThatComesBackBeforeItsNoteIsTakenLivesOn()
    {
        var probe = new Probe(5);
        _lua["probe"] = probe;
        // Lua drops its side of the probe here, but the host takes note of that only in Collect.
        // The probe is handed over again in between, so Collect must not let go of the newer
        // entry.
        _lua.Eval("probe = nil collectgarbage()");
        _lua["probe"] = probe;
        _lua.Collect();
        _lua["again"] = probe;
        // Probe(6) could take a place freed by mistake, and the old probe would then no longer
        // answer 5.
        Assert.Equal("5, true", _lua.Eval("local other = Probe(6) return probe.Count, probe == again"));
    }

    [Fact]
    public void AListenerIsStillFoundAfterBothCollectorsHaveRun()
    {
        _lua.Eval("p = Probe() p:add_Changed(say) for i = 1, 200 do Probe().Callback = function() end end");
        Settle(_lua);
        // remove_Changed works only if say still leads to the delegate that add_Changed
        // registered: Raise(1) is heard and Raise(2) is not. The 200 comes from the last callback
        // assigned, called once.
        _lua.Eval("for i = 1, 200 do p.Callback = function(n) say(i) end end p.Callback(0) p:Raise(1) p:remove_Changed(say) p:Raise(2)");
        Assert.Equal("200 1", Said);
    }

    /// <summary>
    /// Each listener captures its own button, so a ring runs from the host's button through the
    /// delegate to the Lua function and back. ballast makes a leak measurable, and appending i and
    /// k keeps Lua from sharing one string among the buttons of a call.
    /// </summary>
    const string Screens = """
        function OpenAndClose(times)
          for i = 1, times do
            local root = Engine.SceneObject('Screen')
            for k = 1, 3 do
              local o = Engine.SceneObject('Button')
              o.Transform:SetParent(root.Transform)
              local button, ballast = o:Add(Engine.Button), ('x'):rep(1000) .. i .. k
              button.Clicked:Add(function() return root, button, ballast end)
            end
            Routine.Start(function() while Exists(root) do coroutine.yield() end end)
            Engine.SceneObject.Destroy(root)
          end
        end
        """;

    [Fact]
    public void ScreensWithListenersLeaveNothingBehind()
    {
        _lua.Eval(Screens);
        // These rounds also pay for whatever is created once and kept, which would otherwise look
        // like a leak.
        var before = After(rounds: 10);
        var after = After(rounds: 100);

        Assert.Equal((before.Objects, before.References), (after.Objects, after.References));
        // The 100 rounds create 100 x 10 x 3 ballast strings of 1000 bytes, about 3 MB, so keeping
        // even a tenth of them would break the limit.
        Assert.InRange(after.Memory - before.Memory, -100_000, 100_000);

        (int Objects, int References, long Memory) After(int rounds)
        {
            for (var i = 0; i < rounds; i++)
            {
                _lua.Eval("OpenAndClose(10)");
                _game.Step(2);
                // Runs in every tenth round, so the number of rounds must be a multiple of ten for
                // the counts to be taken in a settled state.
                if (i % 10 == 9) Settle(_lua);
            }
            return (_lua.ObjectCount, _lua.ReferenceCount, _lua.Memory);
        }
    }

    [Fact]
    public void ManyDroppedReferencesAreFreedThoughTheHostMakesNoGarbage()
    {
        _lua.Eval("local p = Probe() for i = 1, 5000 do p.Kept = {} end");
        AwaitFewReferences();
    }

    [Fact]
    public void ManyReferencesThatAreDroppedDuringACollectionAreFreedByTheNextOne()
    {
        // Keeps the host's collector busy for a while.
        var others = Enumerable.Range(0, 2_000_000).Select(static _ => new object()).ToArray();
        DropDuringCollection();
        AwaitFewReferences();
        GC.KeepAlive(others);

        // Inlined, its locals could stay reachable from the test's own frame, and the tables would
        // not be dropped.
        [MethodImpl(MethodImplOptions.NoInlining)]
        void DropDuringCollection()
        {
            _lua.Eval("Game = {}");
            var game = _lua.GetTable("Game")!;
            var tables = Enumerable.Range(0, 5000).Select(i => game.NewTable($"{i}")).ToArray();
            // Two blocking collections move the tables to the oldest generation. The background
            // one then starts while they are still held, so it can count them as live and leave
            // their finalisers to a later collection.
            GC.Collect();
            GC.Collect();
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
            GC.KeepAlive(tables);
        }
    }

    /// <param name="kilobytes">The size of the blocks for machine code. There is no room for the large one near the library.</param>
    [Theory]
    [InlineData(64, "true")]
    [InlineData(2_000_000, "false")]
    public void TheCompilerIsStoppedOnceItFindsNoRoom(int kilobytes, string compiles)
    {
        _lua.Eval($"jit.flush() jit.opt.start('sizemcode={kilobytes}')");
        _lua.Collect();
        Assert.Equal(compiles, _lua.Eval("return (jit.status())"));
    }

    [Fact]
    public void RestartsLeaveNothingBehind()
    {
        var states = Enumerable.Range(0, 50).Select(_ => Live()).ToArray();
        _game.Step(2);
        GC.Collect();
        GC.WaitForPendingFinalizers();
        // The first collection queues the finalisers, and this one takes the objects that were
        // kept alive for them.
        GC.Collect();
        Assert.DoesNotContain(states, state => state.IsAlive);

        WeakReference Live()
        {
            using var lua = Probe.Start();
            LuaRoutines.Register(lua, VeltraCore.Instance);
            // The last routine waits for 1000 seconds, so it is still pending when the state is
            // disposed.
            lua.Eval(Screens + " OpenAndClose(2) Routine.Start(coroutine.yield, 1000)");
            return new(lua);
        }
    }

    /// <summary>Lets both collectors and the collect step take turns until a ring has come apart.</summary>
    static void Settle(LuaState lua)
    {
        // A ring through both heaps comes apart link by link: each collector frees its part only
        // after the other has released its hold, hence several rounds.
        for (var round = 0; round < 3; round++)
        {
            for (var frame = 0; frame < 64; frame++) lua.Collect();
            GC.Collect();
            GC.WaitForPendingFinalizers();
            lua.Collect();
            lua.Eval("collectgarbage()");
        }
        lua.Collect();
    }
}
