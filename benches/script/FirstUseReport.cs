using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.Linq;
using System.Reflection;
using System.Text;
using Engine;
using Engine.UI;
using Scripting;

namespace Bench.script;

/// <summary>
/// What a new screen costs the main thread when it reads members that no script has used before. That can be measured only once in a
/// process.
/// </summary>
public static class FirstUseReport
{
    const int Members = 100;

    static readonly Type[] s_earlier =
    [
        typeof(Camera), typeof(Light), typeof(AudioSource), typeof(ParticleSystem), typeof(SpriteRenderer), typeof(BoxCollider),
        typeof(RawImage),
    ];

    static readonly Type[] s_measured =
    [
        typeof(RectTransform), typeof(Label), typeof(Slider), typeof(ScrollView), typeof(InputField), typeof(Image), typeof(Canvas),
        typeof(Dropdown), typeof(Toggle), typeof(GridLayout), typeof(LayoutElement),
    ];

    sealed class Run() : MeasuredGame(font: true);

    [Report("script: the first use of members")]
    public static IEnumerable<string> Take()
    {
        using var run = new Run();
        // The layer's own code is compiled once in a process, the part for overloads included.
        Read(s_earlier);
        Member.Find(typeof(SceneObject), nameof(SceneObject.Get), writes: false);
        var (count, use, compiling) = Read(s_measured);
        var name = $"script: first use of {count} members, beside compiling them";
        return
        [
            $"{name,-60} {use,7:0.0} ms {"",10} {use / compiling,6:0.00} x  target {"0.1 x",-14} {Line.Verdict(use <= compiling / 10)}",
        ];
    }

    static (int Count, double Use, double Compiling) Read(Type[] types)
    {
        using var lua = new LuaState();
        lua.Start();
        List<string> reads = [];
        foreach (var type in types)
        {
            var component = new SceneObject("measured").Add(type);
            lua.Globals.BindType(type.Name, type);
            lua["a" + type.Name] = component;
            foreach (var property in type.GetProperties(BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly))
            {
                if (reads.Count == Members || property.GetMethod is not { IsPublic: true } || property.PropertyType.IsByRefLike) continue;
                // The getter's own first call is not the binding's work.
                property.GetValue(component);
                reads.Add($"_ = a{type.Name}.{property.Name}");
            }
        }
        using var chunk = lua.Load(Encoding.UTF8.GetBytes(string.Join('\n', reads)), "measure");
        Member.CompileAll();

        var clock = Stopwatch.StartNew();
        chunk.Call();
        var use = clock.Elapsed.TotalMilliseconds;
        clock.Restart();
        Member.CompileAll();
        return (reads.Count, use, clock.Elapsed.TotalMilliseconds);
    }
}
