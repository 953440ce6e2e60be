/*
 * Draws one scene with four samples a pixel and with one; the two differ only in Quality.Samples.
 */
using Engine;

namespace Bench.engine.rendering;

/// <summary>A frame of 1280 x 720 pixels with eight lit spheres, with four samples a pixel and with one.</summary>
public sealed class MultisamplingMeasures : MeasuredGame
{
    public MultisamplingMeasures() : base(Display.OffScreen)
    {
        new SceneObject().Add<Camera>().Transform.LocalPosition = new(0, 0, -5);
        new SceneObject().Add<Light>();
        for (var i = 0; i < 8; i++)
        {
            var sphere = new SceneObject().Add<MeshRenderer>();
            sphere.Mesh = Mesh.Ready(PrimitiveKind.Sphere);
            // Centres from -3.5 to 3.5, so the row is centred before the camera.
            sphere.Transform.LocalPosition = new(i - 3.5f, 0, 0);
        }
    }

    [Measure("frame with 4 samples a pixel", Peer = nameof(OneSample), TargetBytes = 0)]
    public void FourSamples() => Draw(4);

    public void OneSample() => Draw(1);

    static void Draw(int samples)
    {
        // Set for each frame, since the value is static and would otherwise stay as the other
        // measure left it.
        Quality.Samples = samples;
        Game.Step(1f / 30);
        FinishDrawing();
    }
}
