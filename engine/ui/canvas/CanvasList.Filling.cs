using System;
using System.Collections.Generic;
using System.Runtime.InteropServices;
using Engine.Rendering;

namespace Engine.UI;

sealed partial class CanvasList
{
    static readonly CanvasBatches s_batches = new();

    /// <summary>Those that have come into or gone out of the masks' sight.</summary>
    static readonly Queue<Graphic> s_clipped = [];

    /// <summary>From the world to the topmost canvas, and from there to pixels.</summary>
    Matrix4x4 _toCanvas;
    float _pixelsPerUnit;

    void Fill()
    {
        var root = canvas.Root;
        (Drawing.Space, Drawing.Camera) = (root.IsOverlay ? CanvasSpace.Overlay : root.Space, root.Camera);
        (Drawing.Layer, Drawing.SortingLayer, Drawing.SortingOrder) = (canvas.Owner.Layer, canvas.SortingLayer, canvas.SortingOrder);
        (_toCanvas, _pixelsPerUnit) = (root.RectTransform.ToLocal, root.Space == CanvasSpace.World ? 0 : root.ScaleFactor);
        SettleScopes();
        s_batches.Begin(Drawing, Cover(root.RectTransform.ToWorld, root.RectTransform.Rect));
        foreach (ref var item in Items)
        {
            ref readonly var place = ref item.Graphic.RectTransform.ToWorld;
            item.Area = Cover(place, item.Graphic.RectTransform.Rect);
            Draw(item, place);
        }
        s_batches.End();
        TellClipped();
    }

    /// <summary>Only now that the list is filled: who hears of it may change the tree.</summary>
    static void TellClipped()
    {
        while (s_clipped.TryDequeue(out var graphic))
            if (graphic) graphic.ClippedStep(graphic.Clipped);
    }

    /// <summary>Parents stand before their children, so one walk does.</summary>
    void SettleScopes()
    {
        var scopes = CollectionsMarshal.AsSpan(_scopes);
        scopes[0] = GroupsAbove();
        foreach (ref var scope in scopes[1..])
        {
            ref readonly var above = ref scopes[scope.Parent];
            (scope.Alpha, scope.CatchesPointer, scope.Clipped, scope.Clip) = (above.Alpha, above.CatchesPointer, above.Clipped, above.Clip);
            if (scope.Group is var group && group)
            {
                if (group.IgnoresGroupsAbove) (scope.Alpha, scope.CatchesPointer) = (1, true);
                (scope.Alpha, scope.CatchesPointer) = (scope.Alpha * group.Alpha, scope.CatchesPointer && group.CatchesPointer);
            }
            if (scope.RectMask is var mask && !mask) continue;
            var clip = Cover(mask.RectTransform.ToWorld, mask.RectTransform.Rect);
            (scope.Clip, scope.Clipped) = (scope.Clipped ? Common(scope.Clip, clip) : clip, true);
        }
    }

    void Draw(in Item item, in Matrix4x4 place)
    {
        var graphic = item.Graphic;
        ref readonly var scope = ref Scopes[item.Scope];
        var bounds = Cover(place, graphic.MeshBounds);
        var outside = scope.Clipped && !scope.Clip.Overlaps(bounds);
        if (item.Stencil != StencilUse.Erase && graphic.Clipped != outside)
        {
            graphic.Clipped = outside;
            s_clipped.Enqueue(graphic);
        }
        if (outside || graphic.MeshIndices.Length == 0) return;
        // A mask keeps its shape while what is seen of it fades.
        var onlyShape = item.Stencil == StencilUse.Erase || item.Stencil == StencilUse.Write && !graphic.ShowsAsMask;
        var tint = onlyShape ? Color.White : graphic.Tint with { a = graphic.Tint.a * scope.Alpha };
        if (tint.a <= 0 && item.Stencil == StencilUse.None) return;
        var look = new CanvasBatch
        {
            Material = onlyShape ? DefaultMaterials.UIMask : graphic.Material is var material && material ? material : DefaultMaterials.UI,
            Clipped = scope.Clipped,
            Clip = scope.Clipped ? new(scope.Clip.x, scope.Clip.y, scope.Clip.XMax, scope.Clip.YMax) : default,
            Stencil = item.Stencil == StencilUse.None && scope.StencilLevel > 0 ? StencilUse.Test : item.Stencil,
            StencilLevel = (byte)(scope.StencilLevel + (item.Stencil == StencilUse.None ? 0 : 1)),
        };
        var moved = place;
        if (graphic.StandsOnPixels) PutOnPixels(ref moved);
        s_batches.Add(graphic, moved, bounds, tint, look);
    }

    /// <summary>Letters between two pixels turn grey and soft. What is turned or stretched is between them anyway.</summary>
    void PutOnPixels(ref Matrix4x4 place)
    {
        var local = _toCanvas * place;
        if (_pixelsPerUnit == 0 || MathF.Abs(local.m00 - 1) + MathF.Abs(local.m10) + MathF.Abs(local.m01) + MathF.Abs(local.m11 - 1) > 1e-4f) return;
        var corner = canvas.Root.RectTransform.Rect.Position;
        var (x, y) = ((local.m03 - corner.x) * _pixelsPerUnit, (local.m13 - corner.y) * _pixelsPerUnit);
        var shift = canvas.Root.RectTransform.ToWorld.MultiplyVector(new((MathF.Round(x) - x) / _pixelsPerUnit, (MathF.Round(y) - y) / _pixelsPerUnit, 0));
        (place.m03, place.m13, place.m23) = (place.m03 + shift.x, place.m13 + shift.y, place.m23 + shift.z);
    }

    /// <summary>What a rectangle covers of the world's xy plane.</summary>
    static Rect Cover(in Matrix4x4 place, in Rect rect)
    {
        var (x0, x1, y0, y1) = (place.m00 * rect.x, place.m00 * rect.XMax, place.m11 * rect.y, place.m11 * rect.YMax);
        var (left, right, bottom, top) = (MathF.Min(x0, x1), MathF.Max(x0, x1), MathF.Min(y0, y1), MathF.Max(y0, y1));
        if (place.m01 != 0 || place.m10 != 0)
        {
            var (a, b, c, d) = (place.m01 * rect.y, place.m01 * rect.YMax, place.m10 * rect.x, place.m10 * rect.XMax);
            (left, right) = (left + MathF.Min(a, b), right + MathF.Max(a, b));
            (bottom, top) = (bottom + MathF.Min(c, d), top + MathF.Max(c, d));
        }
        return Rect.MinMax(place.m03 + left, place.m13 + bottom, place.m03 + right, place.m13 + top);
    }

    static Rect Common(in Rect a, in Rect b)
    {
        var (min, max) = (Vector2.Max(a.Min, b.Min), Vector2.Min(a.Max, b.Max));
        return Rect.MinMax(min.x, min.y, MathF.Max(min.x, max.x), MathF.Max(min.y, max.y));
    }
}
