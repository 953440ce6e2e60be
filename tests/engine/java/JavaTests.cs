/*
 * Exercises the bridge through which C# code stands in for Java classes. A test registers a type,
 * an instance or a catch-all under a Java class name with JavaRuntime.Register, then reaches it by
 * that name through JavaClass and JavaObject. Start opens a game and registers Shop both ways, as
 * a type under one name and as an instance under another. The last two tests go the other way:
 * JavaRuntime.Answer queues work for a separate thread, which calls into a JavaProxy.
 * Registrations and queued answers belong to the running game and end with it.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Threading;
using Engine;
using Xunit;

namespace Tests.engine.java;

public class JavaTests
{
    /// <summary>Answers with what it was given, so that each kind can be seen to pass both ways.</summary>
    public class Shop(string name)
    {
        /// <summary>
        /// The fixed name "market" shows that a call without arguments came through this
        /// constructor.
        /// </summary>
        public Shop() : this("market") { }

        public string Name => name;
        public int Stalls => 3;
        public static string Owner => "guild";
        /// <summary>
        /// The overloads with one parameter each put their own word before the value, so the answer
        /// tells which of them was chosen for the kind of argument.
        /// </summary>
        public string Echo(string text) => "text " + text;
        public string Echo(int number) => "int " + number;
        public string Echo(bool flag) => "bool " + flag;
        public string Echo(float number) => "float " + number;
        public string Echo(string[] texts) => "texts " + string.Join('+', texts);
        public string Echo(int[] numbers) => "ints " + numbers.Sum();
        public string Echo(Shop other) => "shop " + other.Name;
        /// <summary>
        /// A null value joins as nothing, so an entry "a" with null reads just "a".
        /// </summary>
        public string Echo(JavaMap map) => "map " + string.Join('+', map.Select(static pair => pair.Key + pair.Value));
        /// <summary>
        /// As the sole overload with two parameters it can be found even when both arguments are
        /// null and carry no type.
        /// </summary>
        public string Echo(string? first, Shop? second) => $"{first ?? "none"} {second?.Name ?? "none"}";
        public string[] Texts() => ["a", "b"];
        public int[] Numbers() => [1, 2];
        public Shop[] Parts() => [new("left"), new("right")];
        public Shop? Nobody() => null;
        public void Close() { }
        public static int Count() => 7;
        public void Fall() => throw new InvalidOperationException("tiles are loose");
    }

    sealed class Recording : ICatchAll
    {
        public List<string> Calls { get; } = [];
        /// <summary>
        /// Takes a call without arguments itself, so that such a call doesn't reach Invoke.
        /// </summary>
        public bool IsOpen() => true;

        /// <summary>
        /// Keeps the name and the arguments of each call that ends up here. A null argument joins
        /// as empty text, which leaves a bare separator behind.
        /// </summary>
        public object? Invoke(string method, object?[] arguments)
        {
            Calls.Add(method + " " + string.Join(", ", arguments));
            return null;
        }
    }

    [Fact]
    public void Each_kind_passes_both_ways()
    {
        using var game = Start();
        var shop = new JavaObject("town.Shop", "corner");
        // This name holds an instance, so CallStatic and GetStatic on it reach the instance
        // members Echo and Name.
        var hall = new JavaClass("town.Hall");
        var map = new JavaObject("java.util.HashMap");
        // "b" goes in before "a", and the expected "b1+a" relies on the map keeping that order.
        // The second entry passes its key and its null value as wrapped Java strings, yet it is
        // found again under the plain text "a".
        map.Call("put", "b", "1");
        map.Call("put", new JavaObject("java.lang.String", "a"), new JavaObject("java.lang.String", (string?)null));
        // Each case is a lambda, so its call runs only inside the loop. Some add up several
        // answers: "21" is the size 2 followed by the text "1", while "10guild" first adds 3 and 7
        // as numbers and then appends the owner.
        foreach (var (call, expected) in new (Func<object?>, object?)[]
        {
            (() => shop.Call<string>("Echo", "x"), "text x"),
            (() => shop.Call<string>("Echo", 1), "int 1"),
            (() => shop.Call<string>("Echo", true), "bool True"),
            (() => shop.Call<string>("Echo", 1.5f), "float 1.5"),
            (() => shop.Call<string>("Echo", new[] { "x", "y" }), "texts x+y"),
            (() => shop.Call<string>("Echo", new[] { 1, 2 }), "ints 3"),
            (() => shop.Call<string>("Echo", shop), "shop corner"),
            (() => shop.Call<string>("Echo", map), "map b1+a"),
            (() => map.Call<string>("get", "a"), null),
            (() => shop.Call<string>("Echo", null, null), "none none"),
            (() => shop.Call<string>("Echo", new JavaObject("java.lang.String", "s")), "text s"),
            (() => map.Call<int>("size") + map.Call<string>("get", "b"), "21"),
            (() => shop.Call<string[]>("Texts")!.Length + shop.Call<int[]>("Numbers")!.Length, 4),
            (() => shop.Call<JavaObject[]>("Parts")![1].Get<string>("Name"), "right"),
            (() => shop.Call<JavaObject>("Nobody"), null),
            (() => shop.Get<int>("Stalls") + shop.CallStatic<int>("Count") + shop.GetStatic<string>("Owner"), "10guild"),
            (() => new JavaObject("town.Shop").Get<string>("Name"), "market"),
            (() => new JavaClass("town.Shop").CallStatic<int>("Count"), 7),
            (() => hall.CallStatic<string>("Echo", "x") + hall.GetStatic<string>("Name"), "text xhall"),
        }) Assert.Equal(expected, call());
    }

    [Fact]
    public void Every_fault_says_which_call_it_was()
    {
        using var game = Start();
        var shop = new JavaObject("town.Shop");
        var closed = new JavaObject("town.Shop");
        closed.Dispose();
        // Each message must name the class, the member and mostly the kinds of the arguments. The
        // cases show the rules for matching: names are case-sensitive, a double isn't narrowed to
        // the float overload, Call doesn't find a static method and CallStatic on a type doesn't
        // find an instance one. Assert.Throws wants exactly JavaException, so the exception from
        // Fall must arrive wrapped, with its text kept.
        foreach (var (call, text) in new (Action, string)[]
        {
            (() => new JavaClass("town.Inn"), "town.Inn"),
            (() => new JavaObject("town.Hall"), "town.Hall.new()"),
            (() => new JavaObject("town.Shop", 1), "town.Shop.new(int)"),
            (() => shop.Call("Open"), "town.Shop.Open()"),
            (() => shop.Call("echo", "x"), "town.Shop.echo(text)"),
            (() => shop.Call("Echo", 1, "x"), "town.Shop.Echo(int, text)"),
            (() => shop.Call("Echo", 1.5), "town.Shop.Echo"),
            (() => shop.Call("Count"), "town.Shop.Count()"),
            (() => shop.CallStatic("Texts"), "town.Shop.Texts()"),
            (() => shop.Call<int>("Echo", "x"), "town.Shop.Echo(text): expected System.Int32, found text"),
            (() => shop.Call<string>("Close"), "town.Shop.Close()"),
            (() => shop.Call<bool>("Nobody"), "town.Shop.Nobody()"),
            (() => shop.Get<int>("Name"), "town.Shop.Name"),
            (() => shop.Get<int>("Size"), "town.Shop.Size"),
            (() => shop.Call("Fall"), "town.Shop.Fall(): tiles are loose"),
            (() => closed.Call("Close"), "town.Shop.Close()"),
            (() => shop.Call("Echo", closed), "town.Shop.Echo"),
        }) Assert.Contains(text, Assert.Throws<JavaException>(call).Message);
    }

    [Fact]
    public void A_catch_all_hears_what_no_method_takes()
    {
        using var game = Start();
        var phone = new Recording();
        JavaRuntime.Register("some.Phone", phone);
        using var proxy = new JavaClass("some.Phone");
        Assert.True(proxy.CallStatic<bool>("IsOpen"));
        // IsOpen takes no arguments, so the call with 1 falls through to Invoke, whose null comes
        // back as a null string.
        Assert.Null(proxy.CallStatic<string>("IsOpen", 1));
        proxy.CallStatic("Ring", "twice", null);
        // The first IsOpen is missing because the real method answered it. "Ring twice, " ends in
        // a separator because of the null argument.
        Assert.Equal(["IsOpen 1", "Ring twice, "], phone.Calls);
    }

    sealed class Bell() : JavaProxy("some.Bell$Callback")
    {
        public List<string> Heard { get; } = [];
        /// <summary>
        /// The thread's name is recorded too, so that the test can see where the callback ran.
        /// </summary>
        public void onRing(string who, int times) => Heard.Add($"{who} {times} {Thread.CurrentThread.Name}");
        public void onBreak() => throw new InvalidOperationException("cracked");
    }

    [Fact]
    public void Answers_come_in_order_from_a_thread_of_their_own()
    {
        using var game = Start();
        var bell = new Bell();
        // The method and its arguments would fit, but a call straight from the test's thread is
        // refused. The same call works inside JavaRuntime.Answer.
        Assert.Throws<InvalidOperationException>(() => bell.Invoke("onRing", "x", 1));
        using var done = new ManualResetEventSlim();
        JavaRuntime.Answer(() => bell.Invoke("onRing", "a", 1));
        JavaRuntime.Answer(() => bell.Invoke("onBreak"));
        // No onRing takes a single text, so this one ends up in the log, and the answers behind it
        // still run.
        JavaRuntime.Answer(() => bell.Invoke("onRing", "b"));
        JavaRuntime.Answer(() => throw new InvalidOperationException("lost"));
        JavaRuntime.Answer(() => bell.Invoke("onRing", "c", 2));
        // Answers run in the order in which they were queued, so once this one has run, so have
        // those before it, and Heard and the log can be read.
        JavaRuntime.Answer(done.Set);
        Assert.True(done.Wait(20_000));
        Assert.Equal(["a 1 Java", "c 2 Java"], bell.Heard);
        Assert.Collection(game.Log,
            static line => Assert.StartsWith("some.Bell$Callback.onBreak: System.InvalidOperationException: cracked", line.Text),
            static line => Assert.Contains("onRing(text)", line.Text),
            static line => Assert.Contains("lost", line.Text));
    }

    [Fact]
    public void An_answer_does_not_reach_the_next_run()
    {
        Bell late;
        using var begun = new ManualResetEventSlim();
        using var ended = new ManualResetEventSlim();
        using var done = new ManualResetEventSlim();
        using (Start())
        {
            late = new();
            // Holds the answering thread until the test sets ended, which happens only after this
            // game is disposed and the next one has begun. The Invoke must then do nothing rather
            // than throw, or done would never be set.
            JavaRuntime.Answer(() =>
            {
                begun.Set();
                ended.Wait();
                late.Invoke("onRing", "late", 1);
                done.Set();
            });
            // Waits behind the blocked answer, so it hasn't begun when the game ends and must be
            // dropped.
            JavaRuntime.Answer(() => late.Heard.Add("dropped"));
            // Without this wait the game could end before the first answer has begun, and that
            // answer might be dropped as well.
            Assert.True(begun.Wait(20_000));
        }
        using var next = new TestGame();
        // The names registered in the earlier run are gone.
        Assert.Throws<JavaException>(() => new JavaClass("town.Shop"));
        ended.Set();
        Assert.True(done.Wait(20_000));
        using var after = new ManualResetEventSlim();
        // The new run must still get its answers, although the earlier one ended with a blocked
        // answer.
        JavaRuntime.Answer(after.Set);
        Assert.True(after.Wait(20_000));
        Assert.Empty(late.Heard);
    }

    /// <summary>
    /// Returns a running game that the caller must dispose. "town.Shop" is a type and can be
    /// constructed; "town.Hall" is one ready instance and can't.
    /// </summary>
    static TestGame Start()
    {
        var game = new TestGame();
        JavaRuntime.Register("town.Shop", typeof(Shop));
        JavaRuntime.Register("town.Hall", new Shop("hall"));
        return game;
    }
}
