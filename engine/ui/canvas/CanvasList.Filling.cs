using System;
using System.Collections.Generic;
using System.Runtime.InteropServices;
using Engine.Rendering;

namespace Engine.UI;

sealed partial class CanvasList
{
    static readonly CanvasBatches s_batches = new();

    /// <summary>For graphics without a material.</summary>
    static Material s_defaultMaterial = null!;

    /// <summary>The graphics whose <see cref="Graphic.Clipped"/> has changed and which haven't been notified yet.</summary>
    static readonly Queue<Graphic> s_clipped = [];

    /// <summary>Whether the canvas lies in the world's xy plane. If not, <see cref="_toPlane"/> maps it there.</summary>
    bool _flat;
    Matrix4x4 _toPlane;

    /// <summary>The z of the canvas's plane, and how far from it a graphic may be and still count as lying in it.</summary>
    float _depth, _tolerance;

    /// <summary>How far neighbours may seem to overlap through rounding errors.</summary>
    float _slack;

    /// <summary>
    /// From world space to the canvas's pixels, and one pixel right and up in world space. Unused on a world canvas, where
    /// <see cref="_pixelsPerUnit"/> is 0.
    /// </summary>
    Matrix4x4 _toPixels;
    Vector3 _pixelRight, _pixelUp;
    float _pixelsPerUnit;

    void Fill(Canvas root)
    {
        s_defaultMaterial = DefaultMaterials.UI;
        SettlePlane(root);
        var area = Cover(_flat ? root.RectTransform.ToWorld : _toPlane * root.RectTransform.ToWorld, root.RectTransform.Rect);
        _slack = area.height * 1e-5f;
        // Graphics beyond the edge of the picture are culled.
        var limited = root.Space != CanvasSpace.World && float.IsPositiveInfinity(_tolerance);
        SettleScopes(GroupsAbove() with { Limited = limited, Limits = area });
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
        // Without perspective, a graphic in front of or behind the plane looks as if it lay in it.
        var camera = root.ShowingCamera;
        var deep = !root.IsOverlay && !(_flat && camera && camera.Orthographic);
        _depth = _flat ? place.m23 : 0;
        _tolerance = deep ? 0.01f * (_flat ? MathF.Abs(place.m11) : 1) : float.PositiveInfinity;
        _pixelsPerUnit = root.Space == CanvasSpace.World ? 0 : root.ScaleFactor;
        if (_pixelsPerUnit == 0) return;
        var rect = root.RectTransform;
        _toPixels = Matrix4x4.TRS(rect.Rect.Position * -_pixelsPerUnit, Quaternion.Identity, Vector3.One * _pixelsPerUnit) * rect.ToLocal;
        _pixelRight = rect.ToWorld.AxisX / _pixelsPerUnit;
        _pixelUp = rect.ToWorld.AxisY / _pixelsPerUnit;
    }

    /// <summary>Computes what each scope inherits. Parents come before their children, so one pass is enough.</summary>
    void SettleScopes(in Scope outermost)
    {
        var scopes = CollectionsMarshal.AsSpan(_scopes);
        scopes[0] = outermost;
        foreach (ref var scope in scopes[1..])
        {
            ref readonly var above = ref scopes[scope.Parent];
            scope.Alpha = above.Alpha;
            scope.CatchesPointer = above.CatchesPointer;
            scope.Clipped = above.Clipped;
            scope.Clip = above.Clip;
            scope.Limited = above.Limited;
            scope.Limits = above.Limits;
            if (scope.Group)
            {
                var group = scope.Group;
                if (group.IgnoresGroupsAbove)
                {
                    scope.Alpha = 1;
                    scope.CatchesPointer = true;
                }
                scope.Alpha *= group.Alpha;
                scope.CatchesPointer &= group.CatchesPointer;
            }
            else if (scope.RectMask)
            {
                var rect = scope.RectMask.RectTransform;
                var clip = Cover(rect.ToWorld, rect.Rect);
                // A canvas seen edge on has no width in the xy plane; the slack keeps all of it inside the clip rectangle.
                if (!_flat) clip = new(clip.x - _slack, clip.y - _slack, clip.width + 2 * _slack, clip.height + 2 * _slack);
                scope.Clip = Common(scope.Clipped, scope.Clip, clip);
                scope.Clipped = true;
                Limit(ref scope, rect.ToWorld, rect.Rect);
            }
            else if (scope.Mask) Limit(ref scope, scope.Mask.RectTransform.ToWorld, scope.Mask.MeshBounds);
            scope.Look = new()
            {
                Clipped = scope.Clipped,
                Clip = scope.Clipped ? new(scope.Clip.x, scope.Clip.y, scope.Clip.XMax, scope.Clip.YMax) : default,
                Stencil = scope.StencilLevel > 0 ? StencilUse.Test : StencilUse.None,
                StencilLevel = scope.StencilLevel,
            };
        }

        void Limit(ref Scope scope, in Matrix4x4 place, Rect rect)
        {
            scope.Limits = Common(scope.Limited, scope.Limits, Cover(_flat ? place : _toPlane * place, rect));
            scope.Limited = true;
        }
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
        if (!material) material = s_defaultMaterial;
        if (item.Stencil != StencilUse.None) DrawMask(item, place, bounds, tint, material);
        else if (graphic.StandsOnPixels && _pixelsPerUnit > 0) s_batches.Add(graphic, OnPixels(place), bounds, tint, material, scope.Look);
        else s_batches.Add(graphic, place, bounds, tint, material, scope.Look);
    }

    /// <summary>Writes or erases a mask's stencil. The shape is kept even when the mask's graphic has faded out.</summary>
    void DrawMask(in Item item, in Matrix4x4 place, in Rect bounds, Color32 tint, Material material)
    {
        ref readonly var scope = ref Scopes[item.Scope];
        var look = scope.Look with { Stencil = item.Stencil, StencilLevel = (byte)(scope.StencilLevel + 1) };
        if (item.Stencil == StencilUse.Write && tint.a > 0 && item.Graphic.ShowsAsMask)
            s_batches.Add(item.Graphic, place, bounds, tint, material, look);
        else
            s_batches.Add(item.Graphic, place, bounds, new(255, 255, 255), DefaultMaterials.UIMask, look);
    }

    /// <summary>Whether a graphic sticks out of the canvas's plane. Its bounds then don't tell what it covers on the screen.</summary>
    bool LeavesPlane(in Matrix4x4 place, in Rect bounds) =>
        MathF.Abs(place.m23 - _depth) + MathF.Abs(place.m20) * bounds.width + MathF.Abs(place.m21) * bounds.height > _tolerance;

    /// <summary>
    /// Snaps to whole pixels, because letters between pixels are blurred. Rotated or scaled graphics are left as they are.
    /// </summary>
    Matrix4x4 OnPixels(in Matrix4x4 place)
    {
        var seen = _toPixels * place;
        var stretched = MathF.Abs(seen.m00 - _pixelsPerUnit) + MathF.Abs(seen.m10)
            + MathF.Abs(seen.m01) + MathF.Abs(seen.m11 - _pixelsPerUnit);
        if (stretched > 1e-4f * _pixelsPerUnit) return place;
        var shift = _pixelRight * (MathF.Round(seen.m03) - seen.m03) + _pixelUp * (MathF.Round(seen.m13) - seen.m13);
        return place with { m03 = place.m03 + shift.x, m13 = place.m13 + shift.y, m23 = place.m23 + shift.z };
    }

    /// <summary>Called after all lists are filled, because the listeners may change the tree.</summary>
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
        var left = place.m00 * x + place.m01 * y + place.m03 - toSide;
        var bottom = place.m10 * x + place.m11 * y + place.m13 - toTop;
        return new(left, bottom, 2 * toSide, 2 * toTop);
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
