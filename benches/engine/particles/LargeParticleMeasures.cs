/*
 * Renders one burst of 100 particles with the material as it comes and with SOFT_ON enabled, to
 * show what the other shader variant costs.
 */
using Engine;

namespace Bench.engine.particles;

/// <summary>A hundred large particles, whose cost lies in their pixels.</summary>
public sealed class LargeParticleMeasures : MeasuredGame
{
    readonly Camera _camera = new SceneObject().Add<Camera>();
    readonly Material _material;

    public LargeParticleMeasures() : base(Display.OffScreen)
    {
        _camera.Transform.LocalPosition = new(0, 0, -10);
        var system = new SceneObject().Add<ParticleSystem>();
        system.Shape = ParticleShape.Box;
        // Particles of size 5 in a box of 14 x 6 overlap many times over, which makes pixels the
        // main cost.
        system.Box = new(14, 6, 0);
        system.Size = 5;
        system.Rate = 0;
        system.Bursts = [new() { count = 100 }];
        _material = system.Object.Add<ParticleRenderer>().Material!;
        // Lets the burst out. The measures only render and don't step, so they draw the same
        // particles each time.
        Game.Step(1f / 30);
    }

    [Measure("100 large particles without soft edges", Peer = nameof(WithSoftCode), Target = 0.9, TargetBytes = 0)]
    public void Hard()
    {
        _camera.Render();
        FinishDrawing();
    }

    /// <summary>The same picture, by the shader variant that could fade.</summary>
    public void WithSoftCode()
    {
        _material.EnableKeyword("SOFT_ON");
        Hard();
    }
}
