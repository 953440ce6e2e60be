/*
 * Times calls between C# and Lua in the Scripting binding, in NLua and in MoonSharp. The
 * constructor runs the same script source in all three, gives each a Mover of its own, and keeps
 * handles to the script's functions, so that no measured method looks one up by name. Loop and
 * VectorLoop go from script into C#, while Add is called the other way, from C# into script.
 */
using System;
using System.IO;
using System.Runtime.InteropServices;
using System.Text;
using Engine;
using MoonSharp.Interpreter;
using Scripting;

namespace Bench.script;

/// <summary>A thousand calls across the border, beside the same in two other bindings of Lua. The size chooses the call.</summary>
public sealed class CallMeasures : IDisposable
{
    /// <summary>
    /// The first four are indexes into s_calls and arguments of the constructor, so their values
    /// must follow the order of that array.
    /// </summary>
    const int Static = 0, Property = 1, Method = 2, IntoScript = 3, Calls = 1000;

    static readonly string[] s_calls = ["Mover.Add(i, 2)", "local _ = mover.Speed", "mover:Move(i, 2, 3)", ""];

    readonly LuaState _ours = new();
    readonly LuaFunction _loop, _vectorLoop, _add;
    readonly NLua.Lua _nLua;
    readonly NLua.LuaFunction _nLuaLoop, _nLuaAdd;
    readonly Closure _moonLoop, _moonAdd;

    // Otherwise NLua's own library would call the functions of LuaJIT, whose symbols are global.
    static CallMeasures()
    {
        // Loaded with deep binding, the library looks for its symbols in itself before the global
        // scope. A static constructor runs before the first instance is built, and so before NLua
        // is created.
        const int now = 2, deepBind = 8;
        var system = RuntimeInformation.ProcessArchitecture == Architecture.Arm64 ? "linux-arm64" : "linux-x64";
        dlopen(Path.Combine(AppContext.BaseDirectory, "runtimes", system, "native", "liblua54.so"), now | deepBind);
    }

    public CallMeasures(int call)
    {
        // With two dollar signs only double braces are filled in, so single braces stay Lua
        // tables. Loop copies the globals into locals first, which keeps global lookups out of its
        // rounds. VectorLoop makes its vector once, so that its rounds only pass it. NLua and
        // MoonSharp define VectorLoop too, but nothing here runs it there.
        var source = $$"""
            function Loop() local mover, Mover = mover, Mover for i = 1, {{Calls}} do {{s_calls[call]}} end end
            function VectorLoop()
              local mover, v = mover, setmetatable({ x = 1, y = 2, z = 3 }, Vector3)
              for i = 1, {{Calls}} do mover:MoveBy(v) end
            end
            function Add(a, b) return a + b end
            """;

        _ours.Start();
        _ours.Globals.BindType(nameof(Mover), typeof(Mover));
        _ours["mover"] = new Mover();
        _ours.DoBytes(Encoding.UTF8.GetBytes(source), "measure");
        _loop = _ours.GetFunction("Loop")!;
        _vectorLoop = _ours.GetFunction("VectorLoop")!;
        _add = _ours.GetFunction("Add")!;

        _nLua = new() { ["mover"] = new Mover() };
        _nLua.DoString($"luanet.load_assembly('Bench') Mover = luanet.import_type('{typeof(Mover).FullName}')");
        _nLua.DoString(source);
        _nLuaLoop = _nLua.GetFunction("Loop");
        _nLuaAdd = _nLua.GetFunction("Add");

        // MoonSharp does not accept objects of unregistered types, so this comes before the
        // globals are set. Preoptimized prepares the members here and not in the first measured
        // call.
        UserData.RegisterType<Mover>(InteropAccessMode.Preoptimized);
        var moon = new Script { Globals = { ["mover"] = new Mover(), ["Mover"] = typeof(Mover) } };
        moon.DoString(source);
        _moonLoop = moon.Globals.Get("Loop").Function;
        _moonAdd = moon.Globals.Get("Add").Function;
    }

    [Measure("script: 1,000 static calls, beside NLua", Size = Static, Peer = nameof(InNLua), Target = 0.2, TargetBytes = 0)]
    [Measure("script: 1,000 static calls, beside MoonSharp", Size = Static, Peer = nameof(InMoonSharp), Target = 0.5, TargetBytes = 0)]
    [Measure("script: 1,000 properties, beside NLua", Size = Property, Peer = nameof(InNLua), Target = 0.2, TargetBytes = 0)]
    [Measure("script: 1,000 properties, beside MoonSharp", Size = Property, Peer = nameof(InMoonSharp), Target = 0.5, TargetBytes = 0)]
    [Measure("script: 1,000 methods, beside NLua", Size = Method, Peer = nameof(InNLua), Target = 0.2, TargetBytes = 0)]
    [Measure("script: 1,000 methods, beside MoonSharp", Size = Method, Peer = nameof(InMoonSharp), Target = 0.5, TargetBytes = 0)]
    public void InOurs() => _loop.Call();

    public void InNLua() => _nLuaLoop.Call();

    public void InMoonSharp() => _moonLoop.Call();

    [Measure("script: 1,000 3D vectors, beside three numbers", Size = Method, Peer = nameof(InOurs), Target = 3, TargetBytes = 0)]
    public void WithVector() => _vectorLoop.Call();

    [Measure("script: a call of its function, beside NLua", Size = IntoScript, Peer = nameof(IntoNLua), Target = 0.33, TargetBytes = 0)]
    [Measure("script: a call of its function, beside MoonSharp",
        Size = IntoScript, Peer = nameof(IntoMoonSharp), Target = 0.33, TargetBytes = 0)]
    public void IntoOurs() => _add.Invoke<double, double, double>(1, 2);

    /// <summary>
    /// Two doubles add up to a Lua float, which comes back as a boxed double. The cast unboxes only
    /// that type and would throw on a boxed integer.
    /// </summary>
    public void IntoNLua() => _ = (double)_nLuaAdd.Call(1.0, 2.0)[0];

    public void IntoMoonSharp() => _ = _moonAdd.Call(DynValue.NewNumber(1), DynValue.NewNumber(2)).Number;

    public void Dispose()
    {
        _ours.Dispose();
        _nLua.Dispose();
    }

    [DllImport("libc.so.6")] static extern nint dlopen(string name, int flags);

    public sealed class Mover
    {
        public double Speed { get; private set; }

        public static double Add(double a, double b) => a + b;

        public void Move(float x, float y, float z) => Speed = x + y + z;

        public void MoveBy(Vector3 v) => Move(v.x, v.y, v.z);
    }
}
