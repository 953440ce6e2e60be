using System.Collections.Generic;
using Engine.Pointers;

namespace Engine.UI;

/// <summary>
/// Sits on a canvas's object. While disabled, the pointer passes through all graphics below. A canvas needs none to be hit.
/// </summary>
public sealed class CanvasRaycaster : Raycaster
{
    public override void Find(Vector2 screenPoint, List<PointerHit> hits)
    {
        var first = hits.Count;
        EventSystem.FindAll(screenPoint, hits);
        for (var i = hits.Count - 1; i >= first; i--)
        {
            var hit = hits[i].Object;
            if (hit && !ReferenceEquals(hit, Owner) && !hit.TransformField.IsBelow(Transform)) hits.RemoveAt(i);
        }
    }

    internal static bool Allows(SceneObject o)
    {
        for (var t = o.TransformField; t; t = t.ParentField)
            foreach (var component in t.Owner.ComponentList)
                if (component is CanvasRaycaster { Switched: false }) return false;
        return true;
    }
}
