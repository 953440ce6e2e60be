/*
 * Draws the queues that Sort has filled. DrawOpaque comes first, as it resets the remembered light
 * that DrawTransparent goes on using.
 */
using System;
using Engine.Rendering;

namespace Engine;

sealed partial class DrawList
{
    Viewpoint _from;
    Light? _light;

    public void DrawOpaque()
    {
        // Field and shader values are reset together; a light remembered from an earlier render
        // would make TurnLightOn skip describing it.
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
                CanvasPainter.Draw(canvas, DepthUse.Test);
                continue;
            }
            var renderer = (Renderer)source;
            if (!renderer) continue;
            try { Draw(renderer, part); }
            catch (Exception e) { renderer.ReportFault(e); }
        }
        StreamedQuads.Flush();
    }

    void Draw(Renderer renderer, int part)
    {
        TurnLightOn(renderer.Owner.Layer);
        var materials = renderer.MaterialList;
        // The list may be shorter now than when the part was queued; the renderer then gets null.
        var material = part < materials.Length ? materials[part] : null;
        renderer.Draw(part, material, _from);
    }

    /// <summary>Which light shines on a thing depends on its layer.</summary>
    void TurnLightOn(int layer)
    {
        var light = Light.For(layer);
        // Neighbours in the queue often share a light, so the values are written only on a change.
        if (ReferenceEquals(light, _light)) return;
        _light = light;
        Light.Describe(light);
    }
}
