using System;
using System.Collections.Generic;
using System.Runtime.InteropServices;
using Engine.Rendering;

namespace Engine.UI;

sealed partial class CanvasList
{
    static readonly CanvasBatches s_batches = new();

    /// <summary>For graphics without a material.</summary>
    static Material s_usual = null!;

    /// <summary>Those that have come into or gone out of the masks' sight.</summary>
    static readonly Queue<Graphic> s_clipped = [];

    /// <summary>Whether the canvas lies in the world's xy plane. Else <see cref="_toPlane"/> lays it there.</summary>
    bool _flat;
    Matrix4x4 _toPlane;

    /// <summary>Where the canvas's plane lies, and how far from it something may be and still be seen where it would be in it.</summary>
    float _depth, _tolerance;

    /// <summary>By so much neighbours may seem to overlap after all the reckoning.</summary>
    float _slack;

    /// <summary>From the world to the pixels of the canvas, and back: what a pixel to the right and one up are in the world. Without pixels all is 0.</summary>
    Matrix4x4 _toPixels;
    Vector3 _pixelRight, _pixelUp;
    float _pixelsPerUnit;

    void Fill(Canvas root)
    {
        s_usual = DefaultMaterials.UI;
        SettlePlane(root);
        var area = Cover(_flat ? root.RectTransform.ToWorld : _toPlane * root.RectTransform.ToWorld, root.RectTransform.Rect);
        _slack = area.height * 1e-5f;
        // Beyond the edge of the picture there is nothing to be seen.
        SettleScopes(GroupsAbove() with { Limited = root.Space != CanvasSpace.World && float.IsPositiveInfinity(_tolerance), Limits = area });
        s_batches.Begin(Drawing, area, _slack);
        foreach (ref var item in Items)
        {
            ref readonly var place = ref item.Place.ToWorld;
            item.Area = Cover(place, item.Place.Rect);
            try { Draw(item, place); }
            catch (Exception e) { Log.Exception(e, item.Graphic.Describe()); }
        }
        s_batches.End();
    }

    void SettlePlane(Canvas root)
    {
        ref readonly var place = ref canvas.RectTransform.ToWorld;
        _flat = place is { m20: 0, m21: 0, m10: 0, m01: 0 };
        _toPlane = _flat ? Matrix4x4.Identity : canvas.RectTransform.ToLocal;
        // Without a vanishing point all that lies before or behind the plane is seen as if it were in it.
        var deep = !root.IsOverlay && !(_flat && root.ShowingCamera is var camera && camera && camera.Orthographic);
        (_depth, _tolerance) = (_flat ? place.m23 : 0, deep ? 0.01f * (_flat ? MathF.Abs(place.m11) : 1) : float.PositiveInfinity);
        _pixelsPerUnit = root.Space == CanvasSpace.World ? 0 : root.ScaleFactor;
        if (_pixelsPerUnit == 0) return;
        var rect = root.RectTransform;
        _toPixels = Matrix4x4.TRS(rect.Rect.Position * -_pixelsPerUnit, Quaternion.Identity, Vector3.One * _pixelsPerUnit) * rect.ToLocal;
        (_pixelRight, _pixelUp) = (rect.ToWorld.AxisX / _pixelsPerUnit, rect.ToWorld.AxisY / _pixelsPerUnit);
    }

    /// <summary>Parents stand before their children, so one walk does.</summary>
    void SettleScopes(in Scope outermost)
    {
        var scopes = CollectionsMarshal.AsSpan(_scopes);
        scopes[0] = outermost;
        foreach (ref var scope in scopes[1..])
        {
            ref readonly var above = ref scopes[scope.Parent];
            (scope.Alpha, scope.CatchesPointer) = (above.Alpha, above.CatchesPointer);
            (scope.Clipped, scope.Clip, scope.Limited, scope.Limits) = (above.Clipped, above.Clip, above.Limited, above.Limits);
            if (scope.Group is var group && group)
            {
                if (group.IgnoresGroupsAbove) (scope.Alpha, scope.CatchesPointer) = (1, true);
                (scope.Alpha, scope.CatchesPointer) = (scope.Alpha * group.Alpha, scope.CatchesPointer && group.CatchesPointer);
            }
            else if (scope.RectMask is var mask && mask)
            {
                var rect = mask.RectTransform;
                var clip = Cover(rect.ToWorld, rect.Rect);
                // Seen from the side a canvas has no width, and yet all of it has to lie inside.
                if (!_flat) clip = new(clip.x - _slack, clip.y - _slack, clip.width + 2 * _slack, clip.height + 2 * _slack);
                (scope.Clip, scope.Clipped) = (Common(scope.Clipped, scope.Clip, clip), true);
                Limit(ref scope, rect.ToWorld, rect.Rect);
            }
            else if (scope.Mask is var shape && shape) Limit(ref scope, shape.RectTransform.ToWorld, shape.MeshBounds);
            scope.Look = new()
            {
                Clipped = scope.Clipped,
                Clip = scope.Clipped ? new(scope.Clip.x, scope.Clip.y, scope.Clip.XMax, scope.Clip.YMax) : default,
                Stencil = scope.StencilLevel > 0 ? StencilUse.Test : StencilUse.None,
                StencilLevel = scope.StencilLevel,
            };
        }

        void Limit(ref Scope scope, in Matrix4x4 place, Rect rect) =>
            (scope.Limits, scope.Limited) = (Common(scope.Limited, scope.Limits, Cover(_flat ? place : _toPlane * place, rect)), true);
    }

    void Draw(in Item item, in Matrix4x4 place)
    {
        var graphic = item.Graphic;
        if (!graphic.HasVisibleMesh) return;
        ref readonly var scope = ref Scopes[item.Scope];
        var bounds = Cover(_flat ? place : _toPlane * place, graphic.MeshBounds);
        var outside = scope.Limited && !Overlap(scope.Limits, bounds, _slack);
        if (graphic.Clipped != outside)
        {
            graphic.Clipped = outside;
            s_clipped.Enqueue(graphic);
        }
        if (outside) return;
        var tint = graphic.TintBytes;
        if (scope.Alpha < 1) tint.a = (byte)(tint.a * scope.Alpha + 0.5f);
        if (tint.a == 0 && item.Stencil == StencilUse.None) return;
        if (_tolerance < float.PositiveInfinity && LeavesPlane(_flat ? place : _toPlane * place, bounds)) bounds = CanvasBatches.Everywhere;
        var material = graphic.Material;
        if (!material) material = s_usual;
        if (item.Stencil != StencilUse.None) DrawMask(item, place, bounds, tint, material);
        else if (graphic.StandsOnPixels && _pixelsPerUnit > 0) s_batches.Add(graphic, OnPixels(place), bounds, tint, material, scope.Look);
        else s_batches.Add(graphic, place, bounds, tint, material, scope.Look);
    }

    /// <summary>A mask keeps its shape while what is seen of it fades.</summary>
    void DrawMask(in Item item, in Matrix4x4 place, in Rect bounds, Color32 tint, Material material)
    {
        ref readonly var scope = ref Scopes[item.Scope];
        var look = scope.Look with { Stencil = item.Stencil, StencilLevel = (byte)(scope.StencilLevel + 1) };
        if (item.Stencil == StencilUse.Write && tint.a > 0 && item.Graphic.ShowsAsMask) s_batches.Add(item.Graphic, place, bounds, tint, material, look);
        else s_batches.Add(item.Graphic, place, bounds, new(255, 255, 255), DefaultMaterials.UIMask, look);
    }

    /// <summary>Nobody can tell what else something covers that rises out of the canvas.</summary>
    bool LeavesPlane(in Matrix4x4 place, in Rect bounds) =>
        MathF.Abs(place.m23 - _depth) + MathF.Abs(place.m20) * bounds.width + MathF.Abs(place.m21) * bounds.height > _tolerance;

    /// <summary>Letters between two pixels turn grey and soft. What is turned or stretched is between them anyway.</summary>
    Matrix4x4 OnPixels(in Matrix4x4 place)
    {
        var seen = _toPixels * place;
        var stretched = MathF.Abs(seen.m00 - _pixelsPerUnit) + MathF.Abs(seen.m10) + MathF.Abs(seen.m01) + MathF.Abs(seen.m11 - _pixelsPerUnit);
        if (stretched > 1e-4f * _pixelsPerUnit) return place;
        var shift = _pixelRight * (MathF.Round(seen.m03) - seen.m03) + _pixelUp * (MathF.Round(seen.m13) - seen.m13);
        return place with { m03 = place.m03 + shift.x, m13 = place.m13 + shift.y, m23 = place.m23 + shift.z };
    }

    /// <summary>Only now that the lists are filled: who hears of it may change the tree.</summary>
    static void TellClipped()
    {
        while (s_clipped.TryDequeue(out var graphic))
            if (graphic) graphic.ClippedStep(graphic.Clipped);
    }

    /// <summary>What a rectangle covers of the xy plane.</summary>
    static Rect Cover(in Matrix4x4 place, in Rect rect)
    {
        var (halfWidth, halfHeight) = (rect.width / 2, rect.height / 2);
        var (x, y) = (rect.x + halfWidth, rect.y + halfHeight);
        var toSide = MathF.Abs(place.m00 * halfWidth) + MathF.Abs(place.m01 * halfHeight);
        var toTop = MathF.Abs(place.m10 * halfWidth) + MathF.Abs(place.m11 * halfHeight);
        return new(place.m00 * x + place.m01 * y + place.m03 - toSide, place.m10 * x + place.m11 * y + place.m13 - toTop, 2 * toSide, 2 * toTop);
    }

    static bool Overlap(in Rect a, in Rect b, float slack) =>
        b.XMax > a.x + slack && b.x + slack < a.XMax && b.YMax > a.y + slack && b.y + slack < a.YMax;

    static Rect Common(bool limited, in Rect a, in Rect b)
    {
        if (!limited) return b;
        var (min, max) = (Vector2.Max(a.Min, b.Min), Vector2.Min(a.Max, b.Max));
        return Rect.MinMax(min.x, min.y, MathF.Max(min.x, max.x), MathF.Max(min.y, max.y));
    }
}
