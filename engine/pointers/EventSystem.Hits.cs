using System;
using System.Collections.Generic;
using Engine.Rendering;
using Engine.UI;

namespace Engine.Pointers;

public static partial class EventSystem
{
    /// <summary>A canvas as one camera shows it. Sorts in drawing order, so later layers lie in front.</summary>
    readonly record struct Layer(int Picture, ulong Group, ulong Place, int Number, CanvasList List, Camera? Camera) : IComparable<Layer>
    {
        public int CompareTo(Layer other) =>
            (Picture, Group, Place, Number).CompareTo((other.Picture, other.Group, other.Place, other.Number));
    }

    static readonly List<Layer> s_layers = [];
    static readonly List<Camera> s_cameras = [];
    static readonly List<PointerHit> s_first = [];

    /// <summary>Adds all that a pointer would hit at a point of the screen, from front to back.</summary>
    public static void FindAll(Vector2 screenPoint, List<PointerHit> hits) => Find(screenPoint, hits, int.MaxValue);

    static PointerHit FindFirst(Vector2 screenPoint)
    {
        Find(screenPoint, s_first, 1);
        var hit = s_first.Count > 0 ? s_first[0] : default;
        s_first.Clear();
        return hit;
    }

    static void Find(Vector2 point, List<PointerHit> hits, int most)
    {
        if (Gui.Covers(point)) return;
        Camera.Gather(s_cameras);
        foreach (var canvas in Canvas.On) AddLayers(canvas.List, point);
        s_layers.Sort();
        for (var i = s_layers.Count - 1; i >= 0 && hits.Count < most; i--) s_layers[i].List.Find(point, s_layers[i].Camera, hits, most);
        s_layers.Clear();
        s_cameras.Clear();
    }

    /// <summary>
    /// Adds a canvas's layers: an overlay has one above all cameras' pictures, another canvas one for each camera that shows it.
    /// </summary>
    static void AddLayers(CanvasList list, Vector2 point)
    {
        var drawing = list.Drawing;
        var number = CanvasDrawings.All.IndexOf(drawing);
        if (number < 0) return;
        if (drawing.Space == CanvasSpace.Overlay)
        {
            s_layers.Add(new(int.MaxValue, DrawList.KeyOf(drawing, 0).Group, 0, number, list, null));
            return;
        }
        for (var i = 0; i < s_cameras.Count; i++)
        {
            var camera = s_cameras[i];
            if (camera.HasOwnTarget || !camera.CullingMask.Contains(drawing.Layer) || !camera.PixelRect.Contains(point)) continue;
            if (drawing.Space == CanvasSpace.Camera && !ReferenceEquals(drawing.Camera, camera)) continue;
            var place = drawing.VertexCount > 0 ? drawing.Vertices[0].Position : list.Canvas.Transform.Position;
            var key = DrawList.KeyOf(drawing, DrawList.Distance(drawing, place, new(camera.View, camera.Projection)));
            s_layers.Add(new(i, key.Group, key.Place, number, list, camera));
        }
    }
}
