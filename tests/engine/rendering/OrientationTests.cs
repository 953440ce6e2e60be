/*
 * Checks that pictures and meshes face the right way by comparing rendered pixels. The first test
 * puts a four-coloured picture on a sprite, a mesh and a render texture, so that a swapped row or
 * column shows; the second turns closed meshes about and looks for holes.
 */
using Engine;
using Tests.engine.graphics;
using Xunit;

namespace Tests.engine.rendering;

public class OrientationTests
{
    // Lower left, lower right, upper left, upper right.
    static Texture2D Corners => Pixels.Picture(2, Color.Red, Color.Green, Color.Blue, Color.White);

    const string Upright = "red green blue white";

    [Fact]
    public void PicturesStandUprightOnSpritesAndMeshesAndInTextures()
    {
        using var stage = new Stage(2, 2);
        var sprite = new SceneObject().Add<SpriteRenderer>();
        // Two pixels at one per unit, centred on the origin, fill the 2 x 2 screen.
        sprite.Sprite = new(Corners, new(0, 0, 2, 2), new(0.5f, 0.5f), 1);
        Assert.Equal(Upright, stage.Shown);
        sprite.FlipX = true;
        Assert.Equal("green red white blue", stage.Shown);
        sprite.Enabled = false;

        var quad = Stage.Mesh(Color.White);
        quad.Transform.LocalScale = new(2, 2, 1);
        quad.SharedMaterial!.MainTexture = Corners;
        Assert.Equal(Upright, stage.Shown);
        quad.Transform.LocalScale = new(-2, 2, 1);
        Assert.Equal("green red white blue", stage.Shown);
        // The scale is still negative here; it is the back of the quad that now faces the camera,
        // and that isn't drawn.
        quad.Transform.LocalEulerAngles = new(0, 180, 0);
        Assert.Equal("black black black black", stage.Shown);
        quad.Transform.LocalEulerAngles = default;
        quad.Transform.LocalScale = new(2, 2, 1);

        stage.Camera.TargetTexture = new(2, 2);
        // The camera no longer draws to the screen, so the texture is read instead of Shown.
        stage.Game.Step();
        Assert.Equal(Upright, Pixels.Read(stage.Camera.TargetTexture).Text());
    }

    [Theory]
    [InlineData(PrimitiveKind.Sphere)]
    [InlineData(PrimitiveKind.Capsule)]
    [InlineData(PrimitiveKind.Cylinder)]
    [InlineData(PrimitiveKind.Cube)]
    public void ReadyMeshesAreClosedAndLookOutwards(PrimitiveKind kind)
    {
        using var stage = new Stage(4, 4);
        var near = Stage.Mesh(Color.Red, kind);
        near.Transform.LocalScale = new(3, 3, 3);
        // This sprite inside the mesh would show through a triangle that faces inwards.
        Stage.Sprite(Color.Green, -0.1f, -0.1f, 0.2f, 0.2f);
        foreach (var angles in (Vector3[])[default, new(90, 0, 0), new(-90, 0, 0), new(0, 90, 0), new(0, 200, 0), new(30, 40, 50)])
        {
            near.Transform.LocalEulerAngles = angles;
            // The centres of these two pixels are 0.5 units from the middle on both axes, inside
            // the mesh's outline at each of the angles.
            Assert.Equal("red", stage.At(1, 1));
            Assert.Equal("red", stage.At(2, 2));
        }
    }
}
