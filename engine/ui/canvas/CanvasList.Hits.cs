using System;
using System.Collections.Generic;
using Engine.Pointers;
using Engine.Rendering;

namespace Engine.UI;

sealed partial class CanvasList
{
    /// <summary>Adds the hits at a screen point, from front to back, until the list holds <paramref name="most"/>.</summary>
    public void Find(Vector2 point, Camera? camera, List<PointerHit> hits, int most)
    {
        var ray = camera ? camera.ScreenRay(point) : new Ray(point, Vector3.Forward);
        // When the ray runs along z, as it nearly always does, an item's area rules it out cheaply.
        var straight = ray.direction is { x: 0, y: 0 };
        Vector2 place = ray.origin;
        var items = Items;
        for (var i = items.Length - 1; i >= 0 && hits.Count < most; i--)
        {
            if (straight && !items[i].Area.Contains(place)) continue;
            if (IsHit(items[i], point, camera)) hits.Add(new(items[i].Graphic.Owner, camera));
        }
    }

    bool IsHit(in Item item, Vector2 point, Camera? camera)
    {
        var graphic = item.Graphic;
        ref readonly var scope = ref Scopes[item.Scope];
        if (!graphic.IsOn || !graphic.CatchesPointer || !scope.CatchesPointer || item.Stencil == StencilUse.Erase) return false;
        if (!FindPlace(graphic, point, camera, out var place, out var local) || !graphic.RectTransform.Rect.Contains(local)) return false;
        if (scope.Clipped && !scope.Clip.Contains(place) || !PassesOwnTest(graphic, point, camera)) return false;
        for (var above = item.Scope; above > 0; above = Scopes[above].Parent)
        {
            var mask = Scopes[above].Mask;
            if (mask && !(FindPlace(mask, point, camera, out _, out local) && mask.Draws(local))) return false;
        }
        return CanvasRaycaster.Allows(graphic.Owner);
    }

    /// <summary>An exception in a graphic's own hit test is logged and treated as a miss, so that other hits still arrive.</summary>
    static bool PassesOwnTest(Graphic graphic, Vector2 point, Camera? camera)
    {
        try { return graphic.IsHit(point, camera); }
        catch (Exception e)
        {
            Log.Exception(e, graphic.Describe());
            return false;
        }
    }

    static bool FindPlace(Graphic graphic, Vector2 point, Camera? camera, out Vector3 place, out Vector2 local)
    {
        var seen = RectTools.ToWorldPoint(graphic.RectTransform, point, camera, out place);
        local = graphic.RectTransform.ToLocalPoint(place);
        return seen;
    }
}
