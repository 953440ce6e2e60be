using System;
using System.Collections.Generic;
using Engine.Rendering;

namespace Engine;

/// <summary>
/// What one camera sees. Each render takes its own list, since renders can nest. A renderer that throws is logged and left out; the
/// others are drawn.
/// </summary>
sealed partial class DrawList
{
    /// <summary>From this queue on things are treated as transparent.</summary>
    const int Transparent = 2501;

    static readonly Stack<DrawList> s_free = [];

    readonly List<(Renderer Renderer, Vector3 Middle)> _visible = [];
    readonly DrawQueue _opaque = new(), _transparent = new();

    /// <summary>After sorting: whether there is a renderer or a canvas in world space, whose slanted edges need anti-aliasing.</summary>
    public bool HasSceneObjects { get; private set; }

    public static DrawList Take() => s_free.TryPop(out var list) ? list : new();

    public void Return()
    {
        _visible.Clear();
        _opaque.Clear();
        _transparent.Clear();
        s_free.Push(this);
    }

    /// <summary>Finds the renderers on the given layers that lie in a view-projection's frustum.</summary>
    public void Collect(LayerMask layers, in Matrix4x4 projection)
    {
        var frustum = new Frustum(projection);
        foreach (var renderer in Scenery.Renderers)
        {
            if (!layers.Contains(renderer.Owner.Layer)) continue;
            try
            {
                var bounds = renderer.Bounds;
                if (frustum.Touches(bounds)) _visible.Add((renderer, bounds.center));
                else if (!IsFinite(bounds.Max)) renderer.ReportPlace(bounds);
            }
            catch (Exception e) { renderer.ReportFault(e); }
        }
    }

    /// <summary>Calls <see cref="IWillDraw"/> on the objects of the visible renderers.</summary>
    public void Announce()
    {
        for (var i = 0; i < _visible.Count; i++)
            if (_visible[i].Renderer) Camera.Call<IWillDraw>(_visible[i].Renderer.Owner, static c => c.OnWillDraw());
    }

    /// <summary>Fills and sorts the two queues, with the visible renderers and the canvases that the camera shows.</summary>
    public void Sort(Camera camera, in Viewpoint from)
    {
        _from = from;
        HasSceneObjects = _visible.Count > 0;
        foreach (var (renderer, middle) in _visible)
        {
            if (!renderer || !renderer.IsOn) continue;
            try { Add(renderer, from.DistanceTo(middle)); }
            catch (Exception e) { renderer.ReportFault(e); }
        }
        foreach (var canvas in CanvasDrawings.All)
        {
            if (!CanvasPainter.Shows(canvas, camera)) continue;
            HasSceneObjects |= canvas.Space == CanvasSpace.World;
            var (group, place) = KeyOf(canvas, Distance(canvas, canvas.Vertices[0].Position, from));
            _transparent.Add(group, place, canvas, 0);
        }
        _opaque.Sort();
        _transparent.Sort();
    }

    /// <summary>
    /// A canvas's sort key in the transparent queue: higher ones are drawn later. For overlays the material's queue is ignored.
    /// </summary>
    public static (ulong Group, ulong Place) KeyOf(CanvasDrawing canvas, float distance)
    {
        // A canvas without batches can still be hit by the pointer; it sorts as if it had the default material.
        var material = canvas.BatchCount > 0 && canvas.Batches[0].Material ? canvas.Batches[0].Material : DefaultMaterials.UI;
        var queue = canvas.Space == CanvasSpace.Overlay ? 0 : material.Queue;
        return (GroupOf(canvas.SortingLayer, canvas.SortingOrder, queue), PlaceOf(distance, int.MaxValue));
    }

    /// <summary>The distance to sort a canvas by. Canvases in one plane get exactly the same, whatever the rounding errors.</summary>
    public static float Distance(CanvasDrawing canvas, Vector3 place, in Viewpoint from)
    {
        var distance = from.DistanceTo(place);
        foreach (var earlier in CanvasDrawings.All)
        {
            if (ReferenceEquals(earlier, canvas)) break;
            if (earlier.Space == CanvasSpace.Overlay || earlier.VertexCount == 0) continue;
            var other = from.DistanceTo(earlier.Vertices[0].Position);
            if (MathF.Abs(other - distance) < 1e-4f * distance) return other;
        }
        return distance;
    }

    void Add(Renderer renderer, float distance)
    {
        renderer.Prepare();
        var materials = renderer.MaterialList;
        for (var i = 0; i < materials.Length; i++)
        {
            var material = materials[i];
            var queue = material ? material.Queue : Shader.Error.Source.Queue;
            if (queue < Transparent) _opaque.Add((uint)queue, Rising(distance), renderer, i);
            else
            {
                var group = GroupOf(renderer.SortingLayer, renderer.SortingOrder, queue);
                _transparent.Add(group, PlaceOf(distance, renderer.InstanceId), renderer, i);
            }
        }
    }

    static bool IsFinite(Vector3 point) => float.IsFinite(point.x + point.y + point.z);

    static ulong GroupOf(int layer, int order, int queue) =>
        (ulong)(ushort)(layer + 0x8000) << 48 | (ulong)((uint)order ^ 0x80000000) << 16 | (ushort)queue;

    /// <summary>A key that sorts from far to near, and equal distances by creation order.</summary>
    static ulong PlaceOf(float distance, int created) => (ulong)~Rising(distance) << 32 | (uint)created;

    /// <summary>Maps floats to unsigned integers that sort in the same order.</summary>
    static uint Rising(float value)
    {
        var bits = BitConverter.SingleToUInt32Bits(value);
        return (bits & 0x80000000) != 0 ? ~bits : bits | 0x80000000;
    }
}
