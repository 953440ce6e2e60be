/*
 * Checks Matrix4x4 as a placement, as a table of elements and as a projection. Placed serves the
 * first test; the others build their own matrices and compare them with sums or corner points
 * worked out by hand. Points go through AssertNear because of rounding, whereas the element test
 * uses small whole numbers and can ask for exact equality.
 */
using Engine;
using Xunit;

public class Matrix4x4Tests
{
    static readonly Matrix4x4 Placed = Matrix4x4.TRS(new(10, 20, 30), Quaternion.Euler(0, 90, 0), new(2, 3, -4));

    [Fact]
    public void ScalesThenTurnsThenMoves()
    {
        // (1, 1, 1) becomes (2, 3, -4), then (-4, 3, -2)
        AssertNear(new(6, 23, 28), Placed.MultiplyPoint3x4(new(1, 1, 1)));
        AssertNear(new(6, 23, 28), Placed.MultiplyPoint(new(1, 1, 1)));
        // A vector is scaled and turned but not moved, so the (10, 20, 30) is missing here.
        AssertNear(new(-4, 3, -2), Placed.MultiplyVector(new(1, 1, 1)));
        AssertNear(new(1, 1, 1), Placed.Inverse.MultiplyPoint3x4(new(6, 23, 28)));
        // A scale of 0 on y flattens space and can't be undone; the inverse is then the matrix of
        // zeros.
        Assert.Equal(default, Matrix4x4.TRS(default, Quaternion.Identity, new(1, 0, 1)).Inverse);
    }

    [Fact]
    public void ElementsAreNamedRowThenColumn()
    {
        Matrix4x4 a = default, b = default;
        for (var row = 0; row < 4; row++)
            for (var column = 0; column < 4; column++)
            {
                a[row, column] = row * 10 + column;
                // The values aren't symmetric, so a swapped order shows: the first element of a *
                // b is 14, that of b * a is -360.
                b[row, column] = row - column * column;
            }
        Assert.Equal((3, 12, 21, 30), (a.m03, a.m12, a.m21, a.m30));
        Assert.Equal(12, a.Transpose.m21);

        var product = a * b;
        var applied = a * new Vector4(1, 2, 3, 4);
        for (var row = 0; row < 4; row++)
        {
            Assert.Equal(a[row, 0] + 2 * a[row, 1] + 3 * a[row, 2] + 4 * a[row, 3], Part(applied, row));
            for (var column = 0; column < 4; column++)
            {
                var sum = 0f;
                for (var i = 0; i < 4; i++) sum += a[row, i] * b[i, column];
                Assert.Equal(sum, product[row, column]);
            }
        }
    }

    [Fact]
    public void ProjectionsLookAlongMinusZ()
    {
        // At distance d a view 90 degrees high spans d upwards and, twice as wide, 2 d sideways.
        var perspective = Matrix4x4.Perspective(90, 2, 1, 100);
        AssertNear(new(1, 1, -1), perspective.MultiplyPoint(new(2, 1, -1)));
        // At distance 100 the view reaches 200 sideways and 100 upwards, so the division by
        // distance gives -200 / 200 = -1 and 50 / 100 = 0.5. The near plane lands on z = -1, the
        // far one on 1.
        AssertNear(new(-1, 0.5f, 1), perspective.MultiplyPoint(new(-200, 50, -100)));

        var orthographic = Matrix4x4.Orthographic(-4, 12, -1, 3, 5, 25);
        AssertNear(new(-1, 1, -1), orthographic.MultiplyPoint(new(-4, 3, -5)));
        // The middle of the box: x from -4 to 12, y from -1 to 3 and depth from 5 to 25 have their
        // centres at 4, 1 and 15.
        AssertNear(new(0, 0, 0), orthographic.MultiplyPoint(new(4, 1, -15)));
        AssertNear(new(1, -1, 1), orthographic.MultiplyPoint(new(12, -1, -25)));
    }

    static float Part(Vector4 v, int row) => row switch { 0 => v.x, 1 => v.y, 2 => v.z, _ => v.w };

    static void AssertNear(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 2e-5f, $"expected {expected}, found {actual}");
}
