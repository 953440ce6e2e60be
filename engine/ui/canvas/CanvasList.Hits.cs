using System;
using System.Collections.Generic;
using Engine.Pointers;
using Engine.Rendering;

namespace Engine.UI;

sealed partial class CanvasList
{
    /// <summary>Adds what the pointer hits at a point of the screen, from front to back, until there are so many hits.</summary>
    public void Find(Vector2 point, Camera? camera, List<PointerHit> hits, int most)
    {
        var ray = camera ? camera.ScreenRay(point) : new Ray(point, Vector3.Forward);
        // Seen straight on, as nearly always, the areas tell at once what does not lie there.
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
            if (Scopes[above].Mask is var mask && mask && !(FindPlace(mask, point, camera, out _, out local) && mask.Draws(local))) return false;
        return CanvasRaycaster.Allows(graphic.Owner);
    }

    /// <summary>A fault there must not swallow what the pointer does elsewhere.</summary>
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
