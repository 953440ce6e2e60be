/*
 * Times two jobs that are to allocate nothing: passing the values of 1,000 renderers through one
 * shared block, and taking and returning two temporary textures.
 */
using Engine;

namespace Bench.engine.graphics;

public sealed class ValueMeasures : MeasuredGame
{
    readonly PropertyBlock _block = new();
    readonly PropertyBlock[] _renderers = new PropertyBlock[1000];
    /// <summary>
    /// Looked up once, so that the measured loop doesn't pay for finding the names.
    /// </summary>
    readonly int _color = Shader.IdOf("_Color"), _shade = Shader.IdOf("_Shade");

    public ValueMeasures() : base(Display.OffScreen)
    {
        for (int i = 0; i < _renderers.Length; i++) _renderers[i] = new();
    }

    [Measure("values of 1,000 renderers read and written", TargetBytes = 0)]
    public void WriteBlocks()
    {
        foreach (var renderer in _renderers)
        {
            // Loads this renderer's own values first, so that the shade counts up by 1 a run for
            // each renderer, not from one renderer to the next.
            _block.CopyFrom(renderer);
            _block.SetColor(_color, Color.Red);
            _block.SetFloat(_shade, _block.GetFloat(_shade) + 1);
            renderer.CopyFrom(_block);
        }
    }

    [Measure("temporary textures taken and given back", TargetBytes = 0)]
    public void TakeTemporaries()
    {
        var large = RenderTexture.GetTemporary(640, 360);
        var small = RenderTexture.GetTemporary(320, 180, 24, RenderTextureFormat.DefaultHDR);
        RenderTexture.ReleaseTemporary(large);
        RenderTexture.ReleaseTemporary(small);
    }
}
