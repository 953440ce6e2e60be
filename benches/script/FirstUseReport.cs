using System.Collections.Generic;
using System.Diagnostics;
using System.Linq;
using System.Reflection;
using System.Text;
using Engine;
using Engine.UI;
using Scripting;

namespace Bench.script;

/// <summary>What a new screen costs the main thread when it touches members that no script has used before.</summary>
public static class FirstUseReport
{
    const int Members = 100, Tries = 7;

    static readonly System.Type[] s_types = [typeof(RectTransform), typeof(Label), typeof(Slider), typeof(ScrollView), typeof(InputField), typeof(Camera)];

    sealed class Run : MeasuredGame;

    [Report("script: the first use of members")]
    public static IEnumerable<string> Take()
    {
        using var run = new Run();
        var tries = Enumerable.Range(0, Tries).Select(_ => Try()).ToArray();
        var (use, compiling) = (tries.Min(one => one.Use), tries.Min(one => one.Compiling));
        return
        [
            $"{"script: first use of 100 members, beside compiling them",-60} {use,7:0.0} ms {"",10} {use / compiling,6:0.00} x  target {"0.1 x",-14} {(use <= compiling / 10 ? "ok" : "over")}",
            $"{"script: the same while the runtime compiles the layer itself",-60} {tries[0].Use,7:0.0} ms",
        ];
    }

    static (double Use, double Compiling) Try()
    {
        Member.CompileAll();
        using var lua = new LuaState();
        lua.Start();
        foreach (var type in s_types)
        {
            lua.Globals.BindType(type.Name, type);
            lua["a" + type.Name] = new SceneObject("measured").Add(type);
        }
        var reads =
            from type in s_types
            from property in type.GetProperties(BindingFlags.Public | BindingFlags.Instance)
            where property.DeclaringType == type && property.GetMethod is { IsPublic: true } && property.GetIndexParameters() is []
            select $"_ = a{type.Name}.{property.Name}";
        string[] lines = [.. reads.Take(Members)];
        Trace.Assert(lines.Length == Members);
        using var chunk = lua.Load(Encoding.UTF8.GetBytes(string.Join('\n', lines)), "measure");

        var clock = Stopwatch.StartNew();
        chunk.Call();
        var use = clock.Elapsed.TotalMilliseconds;
        var before = Overload.CompiledCount;
        clock.Restart();
        Member.CompileAll();
        // Their setters are compiled with them.
        return (use, clock.Elapsed.TotalMilliseconds * Members / (Overload.CompiledCount - before));
    }
}
