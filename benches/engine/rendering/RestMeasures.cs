/*
 * Times whole frames of a still, lit scene with 100 meshes and 100 sprites, which are to allocate
 * nothing.
 */
using Engine;

namespace Bench.engine.rendering;

/// <summary>Frames of a picture in which nothing moves.</summary>
public sealed class RestMeasures : MeasuredGame
{
    public RestMeasures() : base(Display.OffScreen)
    {
        var camera = new SceneObject().Add<Camera>();
        camera.ClearFlags = ClearFlags.Color;
        camera.DepthTexture = true;
        new SceneObject().Add<Light>();
        for (int i = 0; i < 100; i++)
        {
            // A centred grid of 10 x 10: number 37 lies at (2.5, -1.5). The mesh and the sprite of
            // a turn share the place.
            var place = new Vector3(i % 10 - 4.5f, i / 10 - 4.5f, 12);
            var mesh = new SceneObject().Add<MeshRenderer>();
            // Goes through six kinds in turn, so neighbours in a row have different meshes.
            mesh.Mesh = Mesh.Ready((PrimitiveKind)(i % 6));
            mesh.Transform.LocalPosition = place;
            var sprite = new SceneObject().Add<SpriteRenderer>();
            sprite.Sprite = new(Texture2D.White, new(0, 0, 1, 1), default, 2);
            sprite.Transform.LocalPosition = place;
        }
    }

    [Measure("a frame at rest with 200 things in sight", TargetBytes = 0)]
    public void Frame()
    {
        Game.Step(1 / 30f);
        FinishDrawing();
    }
}
