using System;
using System.Collections.Generic;
using Engine.Rendering;
using Engine.UI;

namespace Engine;

public sealed partial class Canvas
{
    /// <summary>A snapshot of a rectangle's saved values.</summary>
    readonly record struct Stored(
        Vector2 AnchorMin, Vector2 AnchorMax, Vector2 Pivot, Vector2 SizeDelta, Vector3 Position, Quaternion Rotation, Vector3 Scale)
    {
        public Stored(RectTransform rect) : this(
            rect.AnchorMin, rect.AnchorMax, rect.Pivot, rect.SizeDelta, rect.AnchoredPosition3D, rect.LocalRotation, rect.LocalScale) { }
    }

    static readonly List<Canvas> s_placed = [];

    /// <summary>
    /// The rectangle before and after it was fitted to the screen. A template's copy is a topmost canvas only until it gets its
    /// parent, and then needs its own rectangle back.
    /// </summary>
    (Stored Own, Stored Placed)? _rect;

    /// <summary>Brings the rectangles of the topmost canvases in line with the screen and their cameras.</summary>
    internal static void PlaceAll()
    {
        for (var i = 0; i < On.Count; i++)
            if (On[i].IsRoot) On[i].Place();
    }

    /// <summary>Restores the rectangles of canvases that are no longer topmost.</summary>
    internal static void LeaveTop()
    {
        for (var i = s_placed.Count - 1; i >= 0; i--)
            if (i < s_placed.Count && !s_placed[i].IsRoot) s_placed[i].GiveBack();
    }

    /// <summary>Fits the rectangle of a topmost canvas to what it covers.</summary>
    internal void Place()
    {
        foreach (var component in Owner.ComponentList)
            if (component is CanvasScale { IsOn: true } chosen) _scaleFactor = chosen.FactorFor(this);
        if (Space == CanvasSpace.World)
        {
            GiveBack();
            return;
        }
        var pixels = PixelSize;
        if (pixels.x < 1 || pixels.y < 1) return;
        var factor = _scaleFactor;
        var rect = RectTransform;
        var own = _rect?.Own ?? new(rect);
        if (_rect is null) s_placed.Add(this);
        var camera = ShowingCamera;
        var scale = camera ? factor * HeightAt(camera, PlaneDistance) / pixels.y : factor;
        var place = camera
            ? camera.Transform.Position + camera.Transform.Forward * PlaneDistance
            : new Vector3(pixels.x / 2, pixels.y / 2, 0);
        var rotation = camera ? camera.Transform.Rotation : Quaternion.Identity;
        rect.Pivot = new(0.5f, 0.5f);
        rect.SizeDelta = pixels / factor;
        rect.AnchorMin = rect.AnchorMax = default;
        Drive(rect, place, rotation, scale);
        _rect = (own, new(rect));
    }

    /// <summary>Restores the rectangle as it was before it was fitted, except for values that other code has set since.</summary>
    void GiveBack()
    {
        if (_rect is not var (own, placed)) return;
        _rect = null;
        s_placed.Remove(this);
        var rect = RectTransform;
        var now = new Stored(rect);
        rect.Pivot = Choose(s => s.Pivot);
        rect.LocalRotation = Choose(s => s.Rotation);
        rect.LocalScale = Choose(s => s.Scale);
        rect.AnchorMin = Choose(s => s.AnchorMin);
        rect.AnchorMax = Choose(s => s.AnchorMax);
        rect.SizeDelta = Choose(s => s.SizeDelta);
        rect.AnchoredPosition3D = Choose(s => s.Position);

        T Choose<T>(Func<Stored, T> value) where T : IEquatable<T> => value(now).Equals(value(placed)) ? value(own) : value(now);
    }

    /// <summary>Sets only the values that differ, so that an unchanged canvas isn't marked as moved.</summary>
    static void Drive(RectTransform rect, Vector3 place, Quaternion rotation, float scale)
    {
        var parent = rect.ParentField;
        if (parent)
        {
            place = parent.ToLocalPoint(place);
            rotation = Quaternion.Inverse(parent.Rotation) * rotation;
        }
        var size = parent && parent.Scale is { x: not 0, y: not 0, z: not 0 } outer
            ? new Vector3(scale / outer.x, scale / outer.y, scale / outer.z)
            : new Vector3(scale, scale, scale);
        if (!rect.LocalPosition.Equals(place)) rect.LocalPosition = place;
        if (!rect.LocalRotation.Equals(rotation)) rect.LocalRotation = rotation;
        if (!rect.LocalScale.Equals(size)) rect.LocalScale = size;
    }

    static float HeightAt(Camera camera, float distance) =>
        camera.Orthographic ? camera.OrthographicSize * 2 : 2 * distance * MathF.Tan(camera.FieldOfView * (Maths.Radians / 2));
}
