/*
 * Checks how Quaternion builds, reads, joins and blends rotations. Most tests turn known vectors
 * and compare where they land, because q and -q are the same rotation and comparing components
 * would tell them apart. Angles are in degrees, and those read back have to lie from 0 up to but
 * not including 360.
 */
using System;
using Engine;
using Xunit;

public class QuaternionTests
{
    /// <summary>
    /// Up in the row (90, 90, 0) shows the order: the turn about x takes +y to +z, then the turn
    /// about y takes +z to +x. The other order would leave it at +z.
    /// </summary>
    [Theory]
    [InlineData(90, 0, 0, /* forward */ 0, -1, 0, /* up */ 0, 0, 1)]
    [InlineData(0, 90, 0, 1, 0, 0, 0, 1, 0)]
    [InlineData(0, 0, 90, 0, 0, 1, -1, 0, 0)]
    [InlineData(90, 90, 0, 0, -1, 0, 1, 0, 0)]
    [InlineData(0, 90, 90, 1, 0, 0, 0, 0, 1)]
    [InlineData(90, 0, 90, 0, -1, 0, -1, 0, 0)]
    public void EulerAnglesTurnAboutZThenXThenY(
        float x, float y, float z, float fx, float fy, float fz, float ux, float uy, float uz)
    {
        var rotation = Quaternion.Euler(x, y, z);
        AssertNear(new(fx, fy, fz), rotation * Vector3.Forward);
        AssertNear(new(ux, uy, uz), rotation * Vector3.Up);
    }

    [Fact]
    public void EulerAnglesReadBack()
    {
        // No x lies between 90 and 270, since such a rotation has a second set of angles with x
        // outside that range, and the reading could not return the one put in.
        foreach (var x in new float[] { 0, 1e-3f, 30, 89, 89.9f, 271, 300, 359.5f })
            foreach (var y in new float[] { 0, 45, 179, 180, 270, 359 })
                foreach (var z in new float[] { 0, 10, 180, 200, 359 })
                    foreach (var sign in new[] { 1, -1 })
                    {
                        var q = Quaternion.Euler(x, y, z);
                        // Both signs describe the same rotation and must read alike.
                        var read = new Quaternion(q.x * sign, q.y * sign, q.z * sign, q.w * sign).EulerAngles;
                        Assert.True(InTurn(read.x) && InTurn(read.y) && InTurn(read.z), $"found {read}");
                        // The tolerance is large because of rounding near the poles.
                        var off = Turn(read.x - x) + Turn(read.y - y) + Turn(read.z - z);
                        Assert.True(off < 0.01f, $"expected {new Vector3(x, y, z)}, found {read}");
                    }

        static bool InTurn(float degrees) => degrees is >= 0 and < 360;
        // Measures the way to the nearest full turn, so 359.999 against 0 counts as 0.001 and not
        // as 359.999.
        static float Turn(float degrees) => MathF.Abs(MathF.IEEERemainder(degrees, 360));
    }

    /// <summary>
    /// At the poles y and z turn about the same line, so z reads as 0 and y takes both. At 90 the
    /// difference remains, 30 - 40 = -10, read as 350; at 270 the sum, 30 + 40 = 70.
    /// </summary>
    [Theory]
    [InlineData(90, 30, 0, 90, 30, 0)]
    [InlineData(90, 30, 40, 90, 350, 0)]
    [InlineData(-90, 30, 0, 270, 30, 0)]
    [InlineData(-90, 30, 40, 270, 70, 0)]
    [InlineData(270, 200, 200, 270, 40, 0)]
    public void EulerAnglesReadBackAtThePoles(float x, float y, float z, float readX, float readY, float readZ) =>
        AssertNear(new(readX, readY, readZ), Quaternion.Euler(x, y, z).EulerAngles, 0.001f);

    [Fact]
    public void NoTurnNeverReadsAsAFullOne()
    {
        var back = Quaternion.Euler(10, 20, 30);
        Assert.True((Quaternion.Inverse(back) * back).EulerAngles.Length < 0.001f);
        // These parts stand for about -1e-6 degrees. Adding 360 would round to exactly 360, as
        // floats there lie about 3e-5 apart, yet the reading must be 0.
        Assert.Equal(Vector3.Zero, new Quaternion(-1e-8f, -1e-8f, -1e-8f, 1).EulerAngles);
    }

    [Fact]
    public void ProductTurnsByTheRightOneFirst()
    {
        Quaternion a = Quaternion.Euler(10, 200, 35), b = Quaternion.AngleAxis(70, new(1, 2, -3));
        Vector3 v = new(0.3f, -2, 5);
        AssertNear(a * (b * v), a * b * v);
        AssertNear(v, Quaternion.Inverse(a) * (a * v));
        // The axis has length 5, so its length must not matter. The line also fixes the sense of
        // turning: about +y, +z goes to +x.
        AssertNear(Vector3.Right, Quaternion.AngleAxis(90, new(0, 5, 0)) * Vector3.Forward);
    }

    /// <summary>
    /// Forward wins and up is only a hint, straightened to stand at right angles: (1, 0, 5) beside
    /// +z leaves +x. The last three rows give no usable hint or no direction at all and still need
    /// a definite answer.
    /// </summary>
    public static TheoryData<Vector3, Vector3, Vector3, Vector3> Looks => new()
    {
        // forward, up, where +z goes, where +y goes
        { new(2, 0, 0), Vector3.Up, Vector3.Right, Vector3.Up },
        { new(0, 0, -1), Vector3.Up, Vector3.Back, Vector3.Up },
        { new(0, 3, 4), Vector3.Up, new(0, 0.6f, 0.8f), new(0, 0.8f, -0.6f) },
        { Vector3.Forward, new(1, 0, 5), Vector3.Forward, Vector3.Right },
        { Vector3.Up, Vector3.Up, Vector3.Up, Vector3.Back },
        { Vector3.Back, Vector3.Forward, Vector3.Back, Vector3.Up },
        { Vector3.Zero, Vector3.Up, Vector3.Forward, Vector3.Up },
    };

    [Theory, MemberData(nameof(Looks))]
    public void LookRotation(Vector3 forward, Vector3 up, Vector3 z, Vector3 y)
    {
        var rotation = Quaternion.LookRotation(forward, up);
        AssertNear(z, rotation * Vector3.Forward);
        AssertNear(y, rotation * Vector3.Up);
    }

    [Fact]
    public void FromToTurnsAnyDirectionIntoAnyOther()
    {
        // Exactly opposite pairs have no cross product to serve as an axis, and the last two
        // entries come close to that case. Any half turn will do there, so the test looks just at
        // where the direction lands.
        Vector3[] directions =
        [
            Vector3.Up, Vector3.Down, Vector3.Right, Vector3.Left, Vector3.Forward, Vector3.Back,
            new(1, 2, 3), new(-1, -2, -3), new(-1, -2, -3.002f), new(1e-4f, -1, 0),
        ];
        foreach (var from in directions)
            foreach (var to in directions)
                AssertNear(to.Normalized, Quaternion.FromTo(from, to) * from.Normalized, 1e-4f);
    }

    [Fact]
    public void BlendsTakeTheShorterWay()
    {
        // The way from 350 to 30 leads 40 degrees through 0, so a quarter of it ends at 0 and
        // twice the way at 70.
        Quaternion from = Quaternion.Euler(0, 350, 0), to = Quaternion.Euler(0, 30, 0);
        Assert.Equal(40, Quaternion.Angle(from, to), 1e-3f);
        Assert.Equal(0, Quaternion.Slerp(from, to, 0.25f).EulerAngles.y, 1e-3f);
        Assert.Equal(30, Quaternion.Slerp(from, to, 3).EulerAngles.y, 1e-3f);
        Assert.Equal(70, Quaternion.SlerpUnclamped(from, to, 2).EulerAngles.y, 1e-3f);
        Assert.Equal(10, Quaternion.Lerp(from, to, 0.5f).EulerAngles.y, 1e-3f);
        Assert.Equal(30, Quaternion.Lerp(from, to, 2).EulerAngles.y, 1e-3f);
        var beyond = Quaternion.LerpUnclamped(from, to, 1.5f);
        // Going on along the straight line between two quaternions doesn't keep the angle in
        // proportion, so a range is asked for instead of 50. The length must still be brought back
        // to 1.
        Assert.InRange(beyond.EulerAngles.y, 40, 60);
        Assert.Equal(1, Quaternion.Dot(beyond, beyond), 1e-5f);
        Assert.Equal(355, Quaternion.RotateTowards(from, to, 5).EulerAngles.y, 1e-3f);
        Assert.Equal(to, Quaternion.RotateTowards(from, to, 50));
        // The cosine of half this angle rounds to 1 in a float, so an angle taken from the arc
        // cosine alone would be 0.
        Assert.Equal(0.02f, Quaternion.Angle(Quaternion.Identity, Quaternion.Euler(0.02f, 0, 0)), 1e-4f);
    }

    static void AssertNear(Vector3 expected, Vector3 actual, float tolerance = 1e-5f) =>
        Assert.True(Vector3.Distance(expected, actual) < tolerance, $"expected {expected}, found {actual}");
}
