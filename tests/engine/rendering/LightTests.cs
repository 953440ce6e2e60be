/*
 * Checks lights, light maps, fog and sky by the colours they give to a picture of two pixels. The
 * tests change the static RenderSettings and the objects of the scene step by step, and compare
 * the row after each step. Where lit colours matter, the ambient light starts out black, so that
 * what is seen comes from the source under test.
 */
using Engine;
using Tests.engine.graphics;
using Xunit;

namespace Tests.engine.rendering;

public class LightTests
{
    [Fact]
    public void TheFirstDirectionalLightOfItsLayerShinesOnAThing()
    {
        using var stage = new Stage(2, 1);
        RenderSettings.Ambient = Color.Black;
        var left = Stage.Mesh(Color.White);
        var right = Stage.Mesh(Color.White);
        left.Transform.LocalPosition = new(-0.5f, 0, 0);
        right.Transform.LocalPosition = new(0.5f, 0, 0);
        right.Object.Layer = 4;
        left.SharedMaterial = right.SharedMaterial = new(Shader.Find("Engine/Lit"));
        Assert.Equal("black black", stage.Shown);
        // Comes first but isn't directional, so it must not take the place of the red one.
        var point = new SceneObject().Add<Light>();
        point.Kind = LightKind.Point;
        var red = new SceneObject().Add<Light>();
        red.Color = Color.Red;
        // Mask 1 is layer 0, which holds the left quad but not the right. The left stays pure red
        // and not yellow, because the second directional light isn't added to the first.
        red.CullingMask = 1;
        var all = new SceneObject().Add<Light>();
        all.Color = Color.Green;
        Assert.Equal("red green", stage.Shown);
        red.Enabled = false;
        Assert.Equal("green green", stage.Shown);
        // Turned around, the light no longer reaches the fronts, and only the ambient blue is
        // left.
        all.Transform.LocalEulerAngles = new(0, 180, 0);
        RenderSettings.Ambient = Color.Blue;
        Assert.Equal("blue blue", stage.Shown);
    }

    [Fact]
    public void LightMapsTakeThePlaceOfTheLight()
    {
        using var stage = new Stage(2, 1);
        var wall = Stage.Mesh(Color.White);
        wall.Transform.LocalScale = new(2, 1, 1);
        wall.SharedMaterial = new(Shader.Find("Engine/Lit"));
        // A new mesh with the quad's data and UV2 for the light map, so the ready-made quad isn't
        // changed.
        wall.Mesh = new() { Vertices = wall.Mesh!.Vertices, Normals = wall.Mesh.Normals, UV2 = wall.Mesh.UV };
        wall.Mesh.SetTriangles(Mesh.Ready(PrimitiveKind.Quad).GetTriangles(0));
        RenderSettings.LightMaps = [Texture2D.White, Pixels.Picture(4, Color.Red, Color.Green, Color.Blue, Color.White)];
        RenderSettings.Ambient = Color.Black;
        Assert.Equal("black black", stage.Shown);
        wall.LightMapIndex = 1;
        // Scale 0.5 and offset 0.5 across: the wall shows the right half of the four texels, blue
        // and white.
        wall.LightMapPlace = new(0.5f, 1, 0.5f, 0);
        Assert.Equal("blue white", stage.Shown);
        // With two maps the last index is 1, so 2 names none and the wall is dark again.
        wall.LightMapIndex = 2;
        Assert.Equal("black black", stage.Shown);
    }

    [Fact]
    public void FogHidesWhatIsFarAndTheSkyShowsWhereNothingIs()
    {
        using var stage = new Stage(2, 1);
        stage.Camera.ClearFlags = ClearFlags.Sky;
        var wall = Stage.Mesh(Color.White);
        // The camera stands at z -10, so the wall is 100 away, where the fog is complete. The
        // right pixel has no object and shows what the camera clears with.
        wall.Transform.LocalPosition = new(-0.5f, 0, 90);
        RenderSettings.Fog = true;
        RenderSettings.FogColor = Color.Red;
        RenderSettings.FogStart = 10;
        RenderSettings.FogEnd = 100;
        Assert.Equal("red black", stage.Shown);
        RenderSettings.Sky = new(Shader.Find("Engine/SkyPicture")) { Color = Color.Green };
        Assert.Equal("red green", stage.Shown);
        // The camera's own sky goes before the one in RenderSettings. It uses a copy of the
        // material, so the shared one stays green.
        stage.Camera.Object.Add<Sky>().Material = new(RenderSettings.Sky) { Color = Color.Blue };
        Assert.Equal("red blue", stage.Shown);
        stage.Camera.ClearFlags = ClearFlags.Color;
        Assert.Equal("red black", stage.Shown);
    }
}
