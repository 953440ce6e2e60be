/*
 * Gives script tests a host class to call, many of whose methods echo their argument or name the
 * overload that ran, so that the answer shows how a Lua value was converted. Start makes the Lua
 * state, binds this class and several engine types and defines a vector helper; scripts run in
 * that state then reach the members by name.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Scripting;

namespace Tests;

/// <summary>A class that is bound to Lua and has a member for every rule of the binding.</summary>
public class Probe : ProbeBase<Probe>
{
    public const int Limit = 7;
    public static string? Shared;

    public readonly int Fixed = 3;
    public readonly List<string> Names = ["a", "b"];
    public readonly int[] Numbers = [10, 20];
    public object? Kept;
    public Rect Area = new(1, 2, 3, 4);
    public Action<int>? Callback;

    public Probe() { }

    public Probe(int count) => Count = count >= 0 ? count : throw new ArgumentException("negative count");

    public event Action<int>? Changed;

    public delegate bool Parser(string text, out int number);

    public int Count { get; set; }
    public int Born { get; init; }
    public string Broken
    {
        get => throw new InvalidOperationException("broken getter");
        set => throw new InvalidOperationException("broken setter");
    }

    public string this[int index] => $"item {index}";

    public static int Int(int value) => value;
    public static byte Byte(byte value) => value;
    public static float Float(float value) => value;
    public static long Long(long value) => value;
    public static ulong ULong(ulong value) => value;
    public static int? Maybe(int? value) => value;
    public static string Wrap(WrapMode mode) => mode.ToString();
    public static string? Text(string? text) => text;
    public static int Length(string text) => text.Length;
    public static byte[] Bytes(byte[] bytes) => bytes;
    public static ReadOnlyMemory<byte> Memory(ReadOnlyMemory<byte> bytes) => bytes;
    /// <summary>
    /// Drops the first byte, so 1, 2, 3 comes back as 2, 3; an empty span throws, as the range
    /// starts past its end.
    /// </summary>
    public static ReadOnlySpan<byte> Span(ReadOnlySpan<byte> bytes) => bytes[1..];
    public static object? Any(object? value) => value;
    /// <summary>
    /// Names the runtime type, which shows what a script value became when the parameter is a plain
    /// object: a boxed int gives Int32.
    /// </summary>
    public static string KindOf(object? value) => value?.GetType().Name ?? "null";
    public static bool Same(LuaTable a, LuaTable b) => a == b && a.Equals(b);
    public static int Sum(List<int> numbers) => numbers.Sum();
    public static string Nested(string[][] rows) => string.Join(";", rows.Select(row => string.Concat(row)));
    public static Vector3 Twice(Vector3 v) => v * 2;
    public static Bounds Grow(Bounds bounds) => bounds with { extents = bounds.extents * 2 };
    public static string Id(PropertyId id) => id.ToString();
    public static string Tint(Color32 color) => $"{color.r} {color.a}";

    /// <summary>
    /// The Number overloads ignore their value and name their parameter type, so the answer tells
    /// which one was picked. Number declares int before the enum and Whole the enum before int,
    /// which covers both orders.
    /// </summary>
    public static string Number(int value) => "int";
    public static string Number(WrapMode value) => "enum";
    public static string Number(long value) => "long";
    public static string Number(float value) => "float";
    public static string Whole(WrapMode value) => "enum";
    public static string Whole(int value) => "int";
    public static string Shape(object value) => "object";
    public static string Shape(string value) => "text";
    public static string Shape(Component value) => "component";
    public static string Shape(Transform value) => "transform";
    public static string Shape(List<int> value) => "list";
    public static string Shape(int[] value) => "array";
    public static string Shape(Vector3 value) => "3D";
    public static string Shape(Vector2 value) => "2D";
    public static string Shape(Type value) => value.Name;
    public static string Shape(int a, int b) => "two";
    /// <summary>
    /// With only 1 passed, the answer is "1 b Loop 0".
    /// </summary>
    public static string Optional(int a, string b = "b", WrapMode c = WrapMode.Loop, Vector2 d = default) => $"{a} {b} {c} {d.x}";
    public static string Join(string head, params object?[] rest) => $"{head}{rest.Length}";
    /// <summary>
    /// half is assigned before it is added: a value of 7 with a total of 1 gives half 3, total 4
    /// and true. The result tests the new total, not half.
    /// </summary>
    public static bool Split(int value, out int half, ref int total) => (total += half = value / 2) > 0;
    public static void Nothing() { }
    public static unsafe int Raw(byte* memory) => *memory;
    public static int Handle(nint memory) => 1;
    public static T Generic<T>(T value) => value;
    public static int Hidden() => 1;

    /// <summary>
    /// Holes are evaluated left to right, so the call in the first one has set number before the
    /// second prints it.
    /// </summary>
    public static string Parse(Parser parser) => $"{parser("12", out var number)} {number}";
    public static int Apply(Func<int, int> function) => function(20);
    public static void Run(Action action) => action();
    public static void Throw() => throw new FormatException("thrown by the host");
    /// <summary>
    /// Start binds the declared type but not the runtime type, so a script gets an object whose own
    /// class has no binding there.
    /// </summary>
    public static Probe Heir() => new Unbound();
    public static object Stranger() => new Uri("http://localhost/");
    public static Type Reflected() => typeof(System.IO.File);

    public void Raise(int value) => Changed?.Invoke(value);

    /// <summary>A state with this class and a few of the engine's.</summary>
    public static LuaState Start()
    {
        var lua = TestLua.Start();
        lua.Globals.Scope("Probe").BindDelegate("Listener", typeof(Action<int>));
        lua.Globals.BindType("Probe", typeof(Probe), nameof(Hidden));
        var engine = lua.Globals.Scope("Engine");
        Type[] types =
        [
            typeof(SceneObject), typeof(Component), typeof(Transform), typeof(RectTransform), typeof(Rect), typeof(WrapMode),
            typeof(Engine.UI.Button), typeof(Engine.Events.WiredEvent),
        ];
        // The short name is the key, so Button and WiredEvent land directly in Engine, without
        // their own namespaces.
        foreach (var type in types) engine.BindType(type.Name, type);
        engine.Preload(nameof(BoxCollider), typeof(BoxCollider));
        lua.Globals.BindType("Counter", typeof(Counter));
        // A missing z picks Vector2: V(1, 2) is 2D, but V(1, 2, 0) is 3D, since 0 counts as true
        // in Lua.
        lua.Eval("function V(x, y, z) return setmetatable({ x = x, y = y, z = z }, z and Vector3 or Vector2) end");
        return lua;
    }

    public sealed class Counter : ScriptComponent
    {
        /// <summary>
        /// Hides the base's member of that name; code that holds the object as its base type still
        /// gets the inherited one.
        /// </summary>
        public new int Enabled = 5;

        [Engine.Message] public int Value { get; set; }

        public static Component AddBox(SceneObject o) => o.Add<BoxCollider>();
    }

    sealed class Unbound : Probe
    {
        public int Extra => 1;
    }
}

public class ProbeBase<T>
{
    /// <summary>
    /// T is the derived class, so Probe.Inherited gives "Probe".
    /// </summary>
    public static string Inherited => typeof(T).Name;
}
