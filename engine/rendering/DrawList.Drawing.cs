using Engine.Rendering;

namespace Engine;

sealed partial class DrawList
{
    static readonly PropertyId s_mainTexture = "_MainTex";

    readonly PropertyBlock _values = new();
    Viewpoint _from;
    Light? _light;

    /// <summary>What the quads that wait to be drawn have in common.</summary>
    Material? _material;
    Texture? _texture;
    PropertyBlock? _block;
    ObjectValues _object = new();

    public void DrawOpaque()
    {
        _light = null;
        Light.Describe(null);
        Draw(_opaque);
    }

    public void DrawTransparent() => Draw(_transparent);

    void Draw(DrawQueue queue)
    {
        for (var i = 0; i < queue.Count; i++)
        {
            var (source, part) = queue[i];
            if (source is CanvasDrawing canvas)
            {
                Flush();
                CanvasPainter.Draw(canvas, false);
                continue;
            }
            var renderer = (Renderer)source;
            if (!renderer) continue;
            TurnLightOn(renderer.Owner.Layer);
            var material = renderer.MaterialList is var materials && part < materials.Length ? materials[part] : null;
            if (renderer is StreamedRenderer streamed) Stream(streamed, material);
            else
            {
                Flush();
                renderer.Draw(part, material);
            }
        }
        Flush();
    }

    /// <summary>Which light shines on a thing depends on its layer.</summary>
    void TurnLightOn(int layer)
    {
        var light = Light.For(layer);
        if (ReferenceEquals(light, _light)) return;
        Flush();
        Light.Describe(_light = light);
    }

    void Stream(StreamedRenderer renderer, Material? material)
    {
        var (texture, block) = (renderer.Texture, renderer.Block);
        if (!ReferenceEquals(material, _material) || !ReferenceEquals(texture, _texture) || block is not null || _block is not null || renderer.LightMapIndex != _object.LightMapIndex)
        {
            Flush();
            (_material, _texture, _block, _object) = (material, texture, block, new());
            renderer.Describe(ref _object);
        }
        renderer.Stream(_from);
    }

    /// <summary>Draws the quads that wait.</summary>
    void Flush()
    {
        if (StreamedQuads.Count == 0) return;
        if (!_texture) StreamedQuads.Draw(_material, _block, _object);
        else
        {
            if (_block is not null) _values.CopyFrom(_block);
            else _values.Clear();
            _values.SetTexture(s_mainTexture, _texture);
            StreamedQuads.Draw(_material, _values, _object);
        }
    }
}
