/*
 * Runs short Lua lines against the Probe type and compares the text of their results or the error
 * they raise. The theories cover values that cross between Lua and C#, the choice of overloads,
 * members that must stay out of reach, functions used as delegates, destroyed objects and types
 * loaded on demand. Most go through Check, which evaluates a line in three ways in one script
 * state, so a line must not depend on a fresh state.
 */
using System;
using Scripting;
using Xunit;

namespace Tests;

/// <summary>Lines of Lua and their answers. An answer that begins with "!" is part of the error that the line must raise.</summary>
public sealed class BindingTests : IDisposable
{
    /// <summary>
    /// The test class is created anew for each case, so each line has its own game, disposed of
    /// afterwards.
    /// </summary>
    readonly TestGame _game = new();

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// Fractions are cut towards zero, so -7.9 becomes -7, while numbers that don't fit raise an
    /// error. A long comes back as a Lua number up to 2^53 in size and beyond that as a 64-bit
    /// value, since a double would lose digits: 2^53 + 1 keeps its LL. Text is converted between
    /// UTF-8 and UTF-16, so two characters of three bytes each have length 2, and an invalid byte
    /// turns into the replacement character. Structs are copies: changing a.x leaves p.Area at 1
    /// until a is assigned back.
    /// </summary>
    [Theory]
    [InlineData("return Probe.Int(7.9), Probe.Int(-7.9), Probe.Float(1.5), Probe.Maybe(nil), Probe.Maybe(2)", "7, -7, 1.5, nil, 2")]
    [InlineData("return Probe.Wrap(Engine.WrapMode.Loop), type(Engine.WrapMode.Loop), Probe.Limit", "Loop, number, 7")]
    [InlineData("return Probe.Byte(256)", "!Probe.Byte: 256 is out of range")]
    [InlineData("return Probe.Long(0/0)", "!Probe.Long: NaN is out of range")]
    [InlineData("return Probe.Long(2^63)", "!out of range")]
    [InlineData("return type(Probe.Long(2^53)), type(Probe.Long(-9007199254740992LL)), Probe.Long(9007199254740993LL)",
        "number, number, 9007199254740993LL")]
    [InlineData("return Probe.Long(-2^63), Probe.Long(9223372036854775807LL), Probe.ULong(-1ULL)",
        "-9223372036854775808LL, 9223372036854775807LL, 18446744073709551615ULL")]
    [InlineData("""
        return Probe.Text('灯笼'), Probe.Length('灯笼'), Probe.Text(nil), #Probe.Text(('灯'):rep(500)),
          Probe.Text('\255') == '\239\191\189'
        """, "灯笼, 2, nil, 1500, true")]
    [InlineData("""
        local b = '\0\255\0'
        return Probe.Bytes(b) == b, Probe.Memory(b) == b, Probe.Span(b) == '\255\0', Probe.Bytes('') == ''
        """, "true, true, true, true")]
    [InlineData("return Probe.Sum{ 1, 2, 3 }, Probe.Sum{}, Probe.Nested{ { 'a', 'b' }, { 'c' } }", "6, 0, ab;c")]
    [InlineData("return Probe.Sum{ 1, 'x' }", "!invalid arguments to method: Probe.Sum")]
    [InlineData("""
        local t, f, c = {}, print, coroutine.create(print)
        return Probe.Any(t) == t, Probe.Any(f) == f, Probe.Any(c) == c, Probe.Same(t, t), Probe.Same(t, {})
        """, "true, true, true, true, false")]
    [InlineData("return Probe.KindOf(1), Probe.KindOf(1LL), Probe.KindOf(V(1, 2)), Probe.Any(false), Probe.Any(Probe) == Probe",
        "Double, Int64, Vector2, false, true")]
    [InlineData("local p = Probe() p.Kept = p return p.Kept == p, ({ [p] = 1 })[p.Kept], p == Probe()", "true, 1, false")]
    [InlineData("""
        local p = Probe()
        p.Numbers[1] = 5
        p.Names:Add('c')
        p.Names[0] = 'z'
        return p.Numbers[1], p.Numbers.Length, p.Names.Count, p.Names[0], p[4]
        """, "5, 2, 3, z, item 4")]
    [InlineData("return Probe().Numbers[2]", "!outside the bounds")]
    [InlineData("local v = Probe.Twice(V(1, 2, 3)) return v.x, v.y, v.z, getmetatable(v) == Vector3, Probe.Twice(V(1, 2)).y",
        "2, 4, 6, true, 4")]
    [InlineData("local b = Probe.Grow(setmetatable({ center = V(1, 2, 3), extents = V(4, 5, 6) }, Bounds)) return b.center.z, b.extents.x",
        "3, 8")]
    [InlineData("return Probe.Twice(V(1, {}, 3))", "!Probe.Twice: Vector3.y: number expected, got table")]
    [InlineData("return Probe.Id('_Glow'), Probe.Tint(setmetatable({ r = 1, g = 0, b = 0, a = 0 }, Color)), Probe.Int(LayerMask(6))",
        "_Glow, 255 0, 6")]
    [InlineData("""
        local p = Probe()
        local a = p.Area
        a.x = 9
        local before = p.Area.x
        p.Area = a
        return before, p.Area.x, p.Area == a, a == Engine.Rect()
        """, "1, 9, true, false")]
    [InlineData("""
        local t = { V(0, 0, 0), V(0, 0, 0), V(0, 0, 0), V(0, 0, 0) }
        Engine.SceneObject('a'):Add(Engine.RectTransform):GetLocalCorners(t)
        return t[3].x - t[1].x
        """, "100")]
    [InlineData("""
        local o = Engine.SceneObject('a')
        local c = o:Add(Counter)
        o:Send('Value', 4.5)
        return c.Value, o:Get(Counter) == c
        """, "4, true")]
    public void ValuesCross(string line, string answer) => Check(line, answer);

    /// <summary>
    /// The arguments decide the overload: 1 and 1.5 both go to float, and 1LL to long. Missing
    /// optional arguments get their defaults, so Optional(1) gives "1 b Loop 0". In Join, a table
    /// counts as one further argument and isn't spread, while a nil in the middle still counts,
    /// hence a1 and a3. Split returns its result first and its further values after it. A method
    /// without a result gives no value at all, which differs from a returned nil. Members follow
    /// the bound type, so an Heir offers Fixed, but Extra is refused in the name of Probe.
    /// </summary>
    [Theory]
    [InlineData("return Probe.Number(1), Probe.Number(1.5), Probe.Number(1LL), Probe.Whole(1)", "float, float, long, int")]
    [InlineData("""
        return Probe.Shape('a'), Probe.Shape(true), Probe.Shape{ 1 }, Probe.Shape(V(1, 2)), Probe.Shape(V(1, 2, 3)), Probe.Shape(Probe),
          Probe.Shape(1, 2)
        """, "text, object, array, 2D, 3D, Probe, two")]
    [InlineData("""
        local o = Engine.SceneObject('a')
        return Probe.Shape(o.Transform), Probe.Shape(o:Add(Counter)), Probe.Shape(o), Probe.Shape(nil)
        """, "transform, component, object, object")]
    [InlineData("return Probe.Optional(1), Probe.Optional(1, 'x', Engine.WrapMode.PingPong, V(2, 3))", "1 b Loop 0, 1 x PingPong 2")]
    [InlineData("return Probe.Join('a'), Probe.Join('a', { 1, 2 }), Probe.Join('a', 1, nil, 'x'), Probe.Join('a', unpack({}, 1, 500))",
        "a0, a1, a3, a500")]
    [InlineData("return Probe.Split(9, 100)", "true, 4, 104")]
    [InlineData("return select('#', Probe.Nothing()), select('#', Probe.Text(nil))", "0, 1")]
    [InlineData("""
        local p = Probe(2)
        p.Count = p.Count + 1
        Probe.Shared = 's'
        return p.Count, p.Fixed, Probe.Shared, Probe.Inherited, Probe.get_Count(p)
        """, "3, 3, s, Probe, 3")]
    [InlineData("return Probe.Heir().Fixed, Engine.SceneObject('a'):Add(Counter).Enabled", "3, 5")]
    [InlineData("return Probe.Heir().Extra", "!Probe has no member Extra")]
    [InlineData("return Probe.Count", "!test:1: Probe has no static member Count")]
    [InlineData("Probe().Fixed = 1", "!test:1: Probe.Fixed can't be written")]
    [InlineData("Probe().Born = 1", "!Probe.Born can't be written")]
    [InlineData("Probe.Limit = 1", "!Probe.Limit can't be written")]
    [InlineData("Probe().Count = nil", "!test:1: invalid arguments to method: Probe.Count")]
    [InlineData("Probe.Int('1')", "!test:1: invalid arguments to method: Probe.Int (given: string)")]
    [InlineData("Probe.Optional()", "!invalid arguments to method: Probe.Optional")]
    [InlineData("Probe.Int(1, 2)", "!invalid arguments to method: Probe.Int")]
    [InlineData("Probe().Raise(1)", "!invalid arguments to method: Probe.Raise")]
    [InlineData("Probe.Raise(io.stdout, 1)", "!invalid arguments to method: Probe.Raise")]
    [InlineData("Probe.Length(nil)", "!Probe.Length: Object reference not set to an instance of an object. (given: nil)")]
    [InlineData("Engine.Component()", "!Engine.Component has no constructor")]
    public void MembersAreChosen(string line, string answer) => Check(line, answer);

    /// <summary>
    /// Merely reading one of these members must raise an error, whether it is static, belongs to an
    /// instance or would lead on to reflection. The expected text is kept short, as it has to fit
    /// both "has no member" and "has no static member".
    /// </summary>
    [Theory]
    [InlineData("Probe.Hidden")]
    [InlineData("Probe.Heir().Hidden")]
    [InlineData("Probe.Raw")]
    [InlineData("Probe.Handle")]
    [InlineData("Probe.Generic")]
    [InlineData("Probe['I*']")]
    [InlineData("Probe().GetType")]
    [InlineData("Probe.Reflected().Assembly")]
    [InlineData("Probe.Listener(print).Method")]
    [InlineData("Probe.Listener(print).get_Target")]
    [InlineData("Probe.Stranger().Host")]
    public void ThisIsNotOffered(string member) => Check($"return {member}", "! has no ");

    /// <summary>
    /// A function's first result becomes the delegate's return value and later ones fill its
    /// further outputs: 'yes' and 12 arrive as True and 12. A result that is missing, or an error
    /// inside the function, comes back to the calling line as an error. Removing a listener works
    /// if function and table are the same as when it was added. With another table nothing is
    /// removed, so Raise(1) still counts and only Raise(10) is missed, and the sum is 1.
    /// </summary>
    [Theory]
    [InlineData("return Probe.Apply(function(n) return n + 1.5 end), Probe.Parse(function(text) return 'yes', tonumber(text) end)",
        "21, True 12")]
    [InlineData("Probe.Apply(function() end)", "!number expected from the script, got nil")]
    [InlineData("Probe.Run(function() error('inside', 0) end)", "!inside")]
    [InlineData("""
        local p, sum = Probe(), 0
        local function f(n) sum = sum + n end
        p:add_Changed(f)
        p:Raise(1)
        p:remove_Changed(f)
        p:Raise(10)
        return sum
        """, "1")]
    [InlineData("""
        local p, t = Probe(), { sum = 0 }
        function t:f(n) self.sum = self.sum + n end
        p:add_Changed(Probe.Listener(t.f, t))
        p:remove_Changed(Probe.Listener(t.f, {}))
        p:Raise(1)
        p:remove_Changed(Probe.Listener(t.f, t))
        p:Raise(10)
        return t.sum
        """, "1")]
    [InlineData("""
        local p, got = Probe()
        p.Callback = function(n) got = n end
        p.Callback(5)
        p.Callback = nil
        return got, p.Callback
        """, "5, nil")]
    [InlineData("Probe().Names:Sort(function(a) return a.x.y end)", "!attempt to index field 'x' (a nil value)")]
    [InlineData("Probe.Listener(1)", "!invalid arguments to method: Probe.Listener")]
    [InlineData("Probe.Listener(print, 1)", "!invalid arguments to method: Probe.Listener")]
    public void FunctionsServeAsDelegates(string line, string answer) => Check(line, answer);

    /// <summary>
    /// The Lua variable outlives the object, so it isn't nil and has to be tested with Exists,
    /// which is false for a destroyed object and for nil but true for the value false. A C# field
    /// that still holds the object reads as nil. Using it or passing it on raises an error that
    /// gives its old name.
    /// </summary>
    [Theory]
    [InlineData("return before, Exists(o), Exists(nil), Exists(false), p.Kept", "true, false, false, true, nil")]
    [InlineData("return o.Name", "!Engine.SceneObject.Name (given: destroyed SceneObject 'Lantern')")]
    [InlineData("p.Kept = o", "!destroyed SceneObject 'Lantern'")]
    public void ADestroyedObjectIsNone(string line, string answer) => Check($"""
        local o, p = Engine.SceneObject('Lantern'), Probe()
        p.Kept = o
        local before = Exists(o)
        Engine.SceneObject.DestroyNow(o)
        {line}
        """, answer);

    /// <summary>
    /// The type becomes available in two ways: a script requires it, or C# hands over an object of
    /// that type. In the second line, Engine.BoxCollider is looked up after the box has arrived, so
    /// it is found.
    /// </summary>
    [Theory]
    [InlineData("local box = require 'Engine.BoxCollider' return box == Engine.BoxCollider")]
    [InlineData("local box = Counter.AddBox(Engine.SceneObject('a')) return box.Size ~= nil and box.Object:Get(Engine.BoxCollider) == box")]
    public void APreloadedTypeComesWhenItIsNeeded(string line)
    {
        // Check isn't used here, because its repeated runs would find the type already loaded. The
        // first question proves that it is absent at the start.
        using var lua = Probe.Start();
        Assert.Equal("nil", lua.Eval("return Engine.BoxCollider"));
        Assert.Equal("true", lua.Eval(line));
    }

    /// <summary>Runs the line with access by reflection, inside a coroutine, and once more with compiled access.</summary>
    static void Check(string line, string answer)
    {
        using var lua = Probe.Start();
        Ask(line);
        // The line becomes the body of a function, so a return has to be its last statement. Its
        // results pass through the coroutine unchanged, and the expected answer stays the same.
        Ask($"return coroutine.wrap(function() {line} end)()");
        // Comes after the first two runs, which are meant to go through reflection. The last run
        // must then give the same answer or the same error text.
        Member.CompileAll();
        Ask(line);

        void Ask(string code)
        {
            // The pattern cuts off the "!" and keeps the rest, which needs to be only a part of
            // the error's text.
            if (answer is ['!', .. var error]) Assert.Contains(error, Assert.Throws<LuaException>(() => lua.Eval(code)).Text);
            else Assert.Equal(answer, lua.Eval(code));
            // Each call has to leave the Lua stack empty, also after an error. A value left behind
            // would pile up with each further call.
            Assert.Equal(0, lua.Stack.Top);
        }
    }
}
