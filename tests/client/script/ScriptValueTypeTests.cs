/*
 * Compares the vector, rotation, colour and geometry types that scripts use with the engine's own
 * structs. Both tests load the same Lua values first. One test evaluates an expression in Lua and
 * in C# and compares the numbers in the two texts, and the other checks equality, copying and
 * refusals against fixed answers.
 */
using System;
using System.Linq;
using System.Text.RegularExpressions;
using Engine;
using Xunit;

namespace Tests;

public partial class ScriptValueTypeTests
{
    /// <summary>
    /// These must stay equal to the C# locals of the first test, where the same letters name the
    /// same values.
    /// </summary>
    const string Values = """
        p, q, u, v, w = Vector2(3, -4), Vector2(0.5, 2), Vector3(1, 2, -3), Vector3(-4, 0.5, 6), Vector4(1, 2, 3, 4)
        r, s, c, d = Quaternion.Euler(10, 20, 30), Quaternion.Euler(-70, 5, 140), Color(0.1, 0.2, 0.3), Color(1, 0.5, 0, 0.5)
        """;

    [Fact]
    public void What_is_written_in_Lua_gives_the_engines_results()
    {
        Vector2 p = new(3, -4), q = new(0.5f, 2);
        Vector3 u = new(1, 2, -3), v = new(-4, 0.5f, 6);
        Vector4 w = new(1, 2, 3, 4);
        Quaternion r = Quaternion.Euler(10, 20, 30), s = Quaternion.Euler(-70, 5, 140);
        Color c = new(0.1f, 0.2f, 0.3f), d = new(1, 0.5f, 0, 0.5f);
        // The box takes in a point and then another box, as the Lua function in the cases does.
        // The size w is a Vector4 whose last part is dropped, so it matches Vector3(1, 2, 3)
        // there.
        var box = new Bounds(u, Vector3.One);
        box.Encapsulate(v);
        box.Encapsulate(new Bounds(v, w));
        (string Lua, object Engine)[] cases =
        [
            ("-p + q * 2 - 3 * p / 4", -p + q * 2 - 3 * p / 4),
            ("-u + v * 2 - 3 * u / 4", -u + v * 2 - 3 * u / 4),
            ("-w + Vector4.One * 2 - 3 * w / 4", -w + Vector4.One * 2 - 3 * w / 4),
            ("p.Length, u.LengthSquared, w.Normalized, Vector3(1e-6, 0, 0).Normalized",
                (p.Length, u.LengthSquared, w.Normalized, Vector3.Zero)),
            ("Vector2.Dot(p, q), Vector3.Distance(u, v), Vector3.Cross(u, v)",
                (Vector2.Dot(p, q), Vector3.Distance(u, v), Vector3.Cross(u, v))),
            ("Vector3.Lerp(u, v, 2), Vector2.LerpUnclamped(p, q, 2), Color.Lerp(c, d, 0.25)",
                (v, Vector2.LerpUnclamped(p, q, 2), Color.Lerp(c, d, 0.25f))),
            ("Vector2.Up, Vector2.Down, Vector2.Left, Vector2.Right", (Vector2.Up, Vector2.Down, Vector2.Left, Vector2.Right)),
            ("Vector3.Up, Vector3.Down, Vector3.Left, Vector3.Right, Vector3.Forward, Vector3.Back",
                (Vector3.Up, Vector3.Down, Vector3.Left, Vector3.Right, Vector3.Forward, Vector3.Back)),
            ("r * s, r * u, Quaternion.Inverse(r), Quaternion.Dot(r, s), s.EulerAngles",
                (r * s, r * u, Quaternion.Inverse(r), Quaternion.Dot(r, s), s.EulerAngles)),
            ("(function(t) t.EulerAngles = v return t end)(Quaternion.Identity)", Quaternion.Euler(v)),
            ("(function(t) t:Normalize() return t end)(u * 1)", u.Normalized),
            ("c + d * 2 - c * d, Color.Red, Color()", (c + d * 2 - c * d, Color.Red, new Color())),
            ("""
                (function(b)
                  b:Encapsulate(v)
                  b:Encapsulate(Bounds(v, Vector3(1, 2, 3)))
                  return b.Min, b.Max, b.Size
                end)(Bounds(u, Vector3.One))
                """, (box.Min, box.Max, box.Size)),
            ("Ray(u, v):PointAt(2), Plane(u, v):DistanceTo(u)", (new Ray(u, v).PointAt(2), new Plane(u, v).DistanceTo(u))),
            ("Vector3.MoveTowards(u, v, 1), Quaternion.Slerp(r, s, 0.3)", (Vector3.MoveTowards(u, v, 1), Quaternion.Slerp(r, s, 0.3f))),
        ];
        // The cases share one game, so they must leave the globals alone. Those that change a
        // value in place work on a new one, such as u * 1. Two cases expect a special result: Lerp
        // with 2 stops at v, and a vector of length 1e-6 normalizes to zero.
        using var game = new ScriptGame().Start(Values);
        Assert.All(cases, one =>
        {
            string answer = game.Eval("return " + one.Lua);
            // Comparing lists of numbers ignores how the texts are laid out: "(3, -4)" and "3, -4"
            // both give 3 and -4. The counts must agree, and a difference below 1e-4 passes as
            // rounding.
            Assert.Equal(Numbers(one.Engine.ToString()!), Numbers(answer), (a, b) => Math.Abs(a - b) < 1e-4);
        });
    }

    /// <summary>
    /// Equality of vectors and rotations allows a tiny difference: 0.000001 passes and 0.0001
    /// doesn't. Constants such as Vector3.Zero come as copies, so changing one leaves the next read
    /// as it was. The ray starts 1 above the centre of a box with a half height of 0.5, so it hits
    /// after 0.5.
    /// </summary>
    [Theory]
    [InlineData("return u == Vector3(1, 2, -3.000001), u == Vector3(1, 2, -3.0001), Vector2() == Vector3()", "true, false, false")]
    [InlineData("return r == r * Quaternion.Euler(0, 0.01, 0), r == s, c == Color(0.1, 0.2, 0.3, 1), c == d", "true, false, true, false")]
    [InlineData("return LayerMask(5) == LayerMask(5), LayerMask(5) == LayerMask(4), LayerMask(5):Contains(2)", "true, false, true")]
    [InlineData("""
        local zero = Vector3.Zero
        zero.x = 1
        local red = Color.Red
        red.r = 0
        return Vector3.Zero, Color.Red
        """, "(0, 0, 0), (1, 0, 0, 1)")]
    [InlineData("return Bounds(u, Vector3.One):Intersects(Ray(u + Vector3.Up, Vector3.Down))", "true, 0.5")]
    [InlineData("return RayHit(nil, u, v, 2).Collider, Pointer(1, p, 2).Position", "nil, (3, -4)")]
    [InlineData("""
        return (pcall(function() return u.length end)), (pcall(function() u.Length = 1 end)), (pcall(function() return u * v end))
        """, "false, false, false")]
    public void Values_compare_copy_and_refuse_like_the_structs(string code, string expected)
    {
        using var game = new ScriptGame().Start(Values);
        Assert.Equal(expected, game.Eval(code));
    }

    static double[] Numbers(string text) => [.. Number().Matches(text).Select(match => double.Parse(match.Value))];

    /// <summary>
    /// Takes an optional minus, digits with dots, and an exponent if it has a sign, so 1E-05 is
    /// read as one number.
    /// </summary>
    [GeneratedRegex(@"-?[\d.]+([eE][-+]\d+)?")]
    private static partial Regex Number();
}
