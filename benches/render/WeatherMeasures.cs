/*
 * Draws the rain and the snow effect from one 1280 x 720 texture into another, beside a plain copy
 * between the same two. The constructor prepares the textures and effects, so the measured methods
 * hold only drawing.
 */
using Engine;
using KZ;

namespace Bench.render;

public sealed class WeatherMeasures : MeasuredGame
{
    readonly RenderTexture _source = new(1280, 720), _target = new(1280, 720);
    readonly Rain _rain;
    readonly Snow _snow;

    /// <summary>
    /// Runs before the base constructor, so the module is already added when Rain and Snow are
    /// created.
    /// </summary>
    static WeatherMeasures() => Modules.Add(typeof(Rain).Assembly);

    public WeatherMeasures() : base(Display.OffScreen)
    {
        _rain = new SceneObject().Add<Rain>();
        _snow = new SceneObject().Add<Snow>();
        Graphics.Blit(Texture2D.White, _source);
    }

    [Measure("rain, 1280 x 720", Peer = nameof(Copy), Target = 8, TargetBytes = 0)]
    public void Rain()
    {
        _rain.DrawEffect(_source, _target);
        FinishDrawing();
    }

    [Measure("snow with 50 layers, 1280 x 720", Peer = nameof(Copy), Target = 8, TargetBytes = 0)]
    public void Snow()
    {
        _snow.DrawEffect(_source, _target);
        FinishDrawing();
    }

    public void Copy()
    {
        Graphics.Blit(_source, _target);
        FinishDrawing();
    }
}
