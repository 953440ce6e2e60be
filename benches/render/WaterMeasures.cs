/*
 * Renders one 1280 x 720 frame of the gallery's water step, and as its peer the same frame with
 * the reflection component switched off. The constructor brings the gallery to that step, so the
 * measured methods do not include that work.
 */
using System.Linq;
using Engine;

namespace Bench.render;

/// <summary>The gallery's lake, with and without its reflection.</summary>
public sealed class WaterMeasures : MeasuredGame
{
    static WaterMeasures() => Modules.Add(typeof(VesperWaterReflection).Assembly);

    public WaterMeasures() : base(_ => SampleFolder.Path, scene: "gallery/effects", Display.OffScreen)
    {
        Game.Step(1 / 30f);
        var gallery = SceneObject.FindFirst<Gallery>()!;
        gallery.Show(gallery.Steps.ToList().FindIndex(step => step.Name == "Water"), second: true);
    }

    [Measure("a frame of a reflecting lake, 1280 x 720", Peer = nameof(WithoutReflection), Target = 1.5, TargetBytes = 0)]
    public void Reflection()
    {
        Game.Step(1 / 30f);
        FinishDrawing();
    }

    /// <summary>
    /// Takes its frame through Reflection, so that both measures draw along the same path.
    /// </summary>
    public void WithoutReflection()
    {
        var water = SceneObject.FindFirst<VesperWaterReflection>();
        if (water) water.Enabled = false;
        Reflection();
    }
}
