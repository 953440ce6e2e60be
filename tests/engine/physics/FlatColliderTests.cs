/*
 * Asks Physics2D.Find at chosen points which flat collider lies there. New places each shape at z
 * = 30 and doubles it, while Find asks at z = -7, so the answers also show that depth does not
 * count.
 */
using Engine;
using Xunit;

namespace Tests.engine.physics;

public class FlatColliderTests
{
    [Fact]
    public void They_tell_which_points_of_the_scene_lie_in_them()
    {
        using var game = new TestGame();
        var box = New<BoxCollider2D>("box", 0);
        box.Size = new(4, 1);
        // Doubled and turned, the offset moves the middle up to y = 2, so the box spans -1 to 1 in
        // x and -2 to 6 in y.
        box.Offset = new(1, 0);
        New<CircleCollider2D>("circle", 100);
        // An arrow that points up, with a notch in its foot.
        New<PolygonCollider2D>("arrow", 200).Points = [new(-1, -1), new(0, 0), new(1, -1), new(0, 1)];

        (float X, float Y, string? Expected)[] rows =
        [
            (0, 5, "box"), (0, -2.1f, null), (0.9f, 5, "box"), (1.1f, 5, null), // turned by a quarter and doubled
            (100.9f, 0, "circle"), (100.8f, 0.8f, null),
            (200, 1, "arrow"), (200, -1, null), (201.7f, -1.6f, "arrow"), (201.5f, -1.6f, null),
        ];
        // At y = -1.6 the arrow's right foot is solid only from x = 1.6 to 1.8, hence the rows
        // with 1.7 and 1.5.
        Assert.All(rows, row => Assert.Equal(row.Expected, Find(row.X, row.Y)));

        box.Enabled = false;
        Assert.Null(Find(0, 5));
    }

    static string? Find(float x, float y) => Physics2D.Find(new(x, y, -7)) is var found && found ? found.Name : null;

    static T New<T>(string name, float x) where T : Collider2D, new()
    {
        var o = new SceneObject(name);
        o.Transform.Position = new(x, 0, 30);
        o.Transform.LocalScale = Vector3.One * 2;
        if (name == "box") o.Transform.LocalEulerAngles = new(0, 0, 90);
        return o.Add<T>();
    }
}
