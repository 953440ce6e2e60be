using System.Linq;
using Engine;
using Veltra;

namespace Bench.render;

/// <summary>The effects on a camera's whole picture, each beside a camera of its own as in the gallery.</summary>
public sealed class ScreenEffectMeasures : MeasuredGame
{
    static readonly string[] s_steps = ["Grading", "Saturation", "Bloom", "Radial", "Lens", "Vignette"];

    readonly RenderTexture _source = new(1280, 720), _target = new(1280, 720);
    readonly ScreenMain _main;

    static ScreenEffectMeasures() => Modules.Add(typeof(ScreenEffect).Assembly);

    public ScreenEffectMeasures() : base(_ => SampleFolder.Path, scene: "gallery/effects", Display.OffScreen)
    {
        Game.Step(1 / 30f);
        var gallery = SceneObject.FindFirst<Gallery>()!;
        var cameras = new SceneObject().Transform;
        foreach (var step in gallery.Steps.Where(step => s_steps.Contains(step.Name)))
            SceneObject.Copy(step.Object.GetBelow<Camera>(true)!.Object, cameras);
        SceneObject.DestroyNow(gallery.Object);
        _main = cameras.Object.GetBelow<ScreenMain>()!;
        _main.BloomMerge = true;
        Graphics.Blit(Texture2D.White, _source);
        // The frames are there to find what they allocate, which doesn't depend on their size.
        Screen.SetResolution(320, 180);
        for (var i = 0; i < 10; i++) Frame();
    }

    [Measure("a frame with the six screen effects", TargetBytes = 0)]
    public void Frame()
    {
        Game.Step(1 / 30f);
        FinishDrawing();
    }

    [Measure("bloom with its finest step, 1280 x 720", Peer = nameof(Copy), Target = 5, TargetBytes = 0)]
    public void Bloom()
    {
        _main.DoScreenEffect(_source, _target, null);
        FinishDrawing();
    }

    public void Copy()
    {
        Graphics.Blit(_source, _target);
        FinishDrawing();
    }
}
