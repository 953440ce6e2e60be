/*
 * Lets bodies and characters move against solid boxes and checks where they end up. Solid makes an
 * obstacle without a body, Falling an object with a collider of default size and a body; the tests
 * then run frames and compare positions, mostly through Near. Bodies move only when the game
 * steps, thirty default frames to the second, while CharacterController.Move takes effect within
 * the call. Expected places follow from the default shapes: box and sphere reach 0.5 from their
 * middle, the capsule 0.5 sideways and 1 up and down.
 */
using System;
using Engine;
using Xunit;

namespace Tests.engine.physics;

public class BodyTests
{
    /// <summary>
    /// In the tests this value keeps x and z exactly unchanged while y follows gravity. It also
    /// makes a sphere rest on a slope of 45 degrees.
    /// </summary>
    const BodyConstraints OnlyUpAndDown = (BodyConstraints)122;

    /// <summary>
    /// The angle is in degrees around the z axis, so a positive one makes the ground rise to the
    /// right. The transform is returned so that a test can move the obstacle later.
    /// </summary>
    static Transform Solid(Vector3 position, Vector3 size, float turned = 0)
    {
        var o = new SceneObject("solid");
        o.Transform.Position = position;
        o.Transform.LocalEulerAngles = new(0, 0, turned);
        o.Add<BoxCollider>().Size = size;
        return o.Transform;
    }

    static Body Falling<T>(Vector3 position, Vector3 speed = default) where T : Collider, new()
    {
        var o = new SceneObject("body");
        o.Transform.Position = position;
        o.Add<T>();
        var body = o.Add<Body>();
        body.Velocity = speed;
        return body;
    }

    /// <summary>
    /// Allows an error of 0.01. Tests that demand complete rest compare with Assert.Equal instead,
    /// where the slightest drift fails.
    /// </summary>
    static void Near(Vector3 expected, Vector3 found) =>
        Assert.True((expected - found).Length < 0.01f, $"expected {expected}, found {found}");

    [Fact]
    public void A_fall_ends_on_thin_ground_and_what_rests_there_does_not_move()
    {
        using var game = new TestGame();
        Solid(default, new(50, 0.01f, 50));
        // Catches whatever gets through the thin ground, so that it ends at a clearly wrong
        // height. The box falls at 500 per second, more than 16 units in one frame, against a
        // thickness of 0.01.
        Solid(new(0, -5, 0), new(50, 1, 50));
        Body[] bodies =
        [
            Falling<BoxCollider>(new(-3, 20, 0), new(0, -500, 0)),
            Falling<SphereCollider>(new(0, 1.2f, 0)),
            Falling<CapsuleCollider>(new(3, 9, 0)),
        ];
        // Half the thickness of the ground, 0.005, plus the half height of the shape: 0.5 for box
        // and sphere, 1 for the capsule.
        float[] heights = [0.505f, 0.505f, 1.005f];
        game.Step(60);
        for (var i = 0; i < bodies.Length; i++) Near(new(i * 3 - 3, heights[i], 0), bodies[i].Transform.Position);
        var before = Array.ConvertAll(bodies, b => b.Transform.Position);
        game.Step(60);
        Assert.Equal(before, Array.ConvertAll(bodies, b => b.Transform.Position));
        Assert.All(bodies, b => Assert.Equal(default, b.Velocity));
    }

    [Fact]
    public void A_free_fall_follows_gravity_where_it_may()
    {
        using var game = new TestGame();
        var falling = Falling<BoxCollider>(default, new(3, 0, 1));
        var held = Falling<BoxCollider>(new(10, 0, 0), new(3, 0, 1));
        held.Constraints = OnlyUpAndDown;
        var floating = Falling<BoxCollider>(new(20, 0, 0), new(0, 1, 0));
        floating.UseGravity = false;
        var led = Falling<BoxCollider>(new(30, 0, 0));
        led.IsKinematic = true;
        game.Step(30);
        // One second of fall is about 4.9 units; the range leaves room for the error of adding up
        // speed frame by frame.
        Assert.InRange(falling.Transform.Position.y, -5.2f, -4.8f);
        Near(new(3, falling.Transform.Position.y, 1), falling.Transform.Position);
        // Compared exactly: the held body must fall just as far as the free one and lose all of
        // its sideways speed.
        Assert.Equal(new Vector3(10, falling.Transform.Position.y, 0), held.Transform.Position);
        Near(new(20, 1, 0), floating.Transform.Position);
        Assert.Equal(new Vector3(30, 0, 0), led.Transform.Position);
    }

    [Theory]
    [InlineData(25, BodyConstraints.None, true)]
    [InlineData(45, BodyConstraints.None, false)]
    [InlineData(45, OnlyUpAndDown, true)]
    public void Bodies_slide_down_steep_slopes_unless_held(float slope, BodyConstraints constraints, bool rests)
    {
        using var game = new TestGame();
        Solid(default, new(100, 1, 20), slope);
        var body = Falling<SphereCollider>(new(0, 3, 0));
        body.Constraints = constraints;
        game.Step(60);
        var landed = body.Transform.Position;
        // The distance of the sphere from the middle plane of the slope, measured at right angles
        // to it: 0.5 for half the thickness plus the radius of 0.5. It holds wherever the sphere
        // has slid to, so it proves contact in all three cases.
        Assert.Equal(1, landed.y * MathF.Cos(slope * Maths.Radians) - landed.x * MathF.Sin(slope * Maths.Radians), 0.01f);
        game.Step(30);
        Assert.Equal(rests, landed.Equals(body.Transform.Position));
    }

    [Fact]
    public void What_was_placed_inside_gets_out_on_the_shortest_way()
    {
        using var game = new TestGame();
        Solid(default, new(10, 2, 10));
        var wall = Solid(new(0, 50, 0), new(1, 10, 10));
        var sunk = Falling<BoxCollider>(new(0, 1.2f, 0));
        var beside = Falling<CapsuleCollider>(new(0.3f, 50, 0));
        beside.UseGravity = false;
        game.Step();
        // The ground ends at 1, so the box rises by 0.3 to 1.5. The capsule has 0.7 to go to the
        // right side of the wall and 1.3 to the left, so it ends at x = 1.
        Near(new(0, 1.5f, 0), sunk.Transform.Position);
        Near(new(1, 50, 0), beside.Transform.Position);
        // A wall that moves into a body pushes it out.
        wall.Position += new Vector3(0.25f, 0, 0);
        game.Step();
        Near(new(1.25f, 50, 0), beside.Transform.Position);
    }

    [Fact]
    public void Bodies_pass_each_other_and_triggers()
    {
        using var game = new TestGame();
        Solid(default, new(10, 1, 10));
        Solid(new(0, 3, 0), new(10, 1, 10)).Get<BoxCollider>()!.IsTrigger = true;
        var first = Falling<BoxCollider>(new(0, 1, 0));
        var second = Falling<BoxCollider>(new(0, 5, 0));
        // Both land on the same spot, at 0.5 + 0.5. The second has fallen through the trigger at
        // height 3 and into the first body.
        game.Step(60);
        Near(new(0, 1, 0), first.Transform.Position);
        Near(new(0, 1, 0), second.Transform.Position);
    }

    [Fact]
    public void A_wall_also_stops_what_a_slope_deflects_into_it()
    {
        using var game = new TestGame();
        Solid(default, new(20, 1, 10), -45);
        Solid(new(3, 0, 0), new(0.1f, 20, 10));
        var o = new SceneObject("character");
        o.Transform.Position = new(0, 4, 0);
        // One call has to handle both contacts: the slope turns the fall to the right, and the
        // rest of the way leads into the wall. Its face is at 2.95, less the radius of 0.5.
        o.Add<CharacterController>().Move(new(0, -20, 0));
        Assert.Equal(3 - 0.05f - 0.5f, o.Transform.Position.x, 0.01f);
    }

    [Fact]
    public void A_character_glides_over_seams_and_along_walls_and_stops_in_corners()
    {
        using var game = new TestGame();
        for (var i = 0; i < 10; i++) Solid(new(i, -0.5f, 0), new(1, 1, 10));
        Solid(new(9, 2, 0), new(1, 4, 10)).EulerAngles = new(0, 45, 0);
        Solid(new(0, 2, 5), new(30, 4, 1));
        var o = new SceneObject("character");
        o.Transform.Position = new(0, 1.5f, 0);
        var character = o.Add<CharacterController>();
        character.Move(new(0, -3, 0));
        Near(new(0, 1, 0), o.Transform.Position);
        // Twenty short moves across the seams between the ground boxes, each pressing down
        // slightly, as gravity would. Catching on an edge would leave the character short of x =
        // 5.
        for (var i = 0; i < 20; i++) character.Move(new(0.25f, -0.1f, 0));
        Near(new(5, 1, 0), o.Transform.Position);
        // Where the character meets the wall turned by 45 degrees: its middle stays 0.5 + 0.5 = 1
        // away from the wall's middle plane, which is √2 along the x axis.
        var bend = 9 - MathF.Sqrt(2);
        character.Move(new(6, 0, 0));
        // The move aims at x = 11. What is left after the bend is projected onto the wall at 45
        // degrees, which keeps half of it in x and half in z.
        var half = (11 - bend) / 2;
        Near(new(bend + half, 1, half), o.Transform.Position);
        character.Move(new(5, 0, 5));
        // The second wall begins at z = 4.5 and stops the character at 4. Repeating the move shows
        // that it stays in the corner and is not pressed through.
        character.Move(new(5, 0, 5));
        Near(new(bend + 4, 1, 4), o.Transform.Position);
    }
}
