using System.Collections.Generic;
using Engine.Pointers;

namespace Engine.UI;

/// <summary>The masks above an object. They reach down to the next canvas with its own sorting.</summary>
public static class MaskChain
{
    /// <summary>Adds each <see cref="Mask"/> and <see cref="RectMask"/> that clips an object's graphics, the nearest first.</summary>
    public static void Find(SceneObject o, List<UIComponent> masks)
    {
        for (var above = o.Transform; !EndsAt(above.Owner) && above.ParentField; )
        {
            above = above.ParentField;
            foreach (var component in above.Owner.ComponentList)
                if (component.IsOn && component is Mask or RectMask) masks.Add((UIComponent)component);
        }

        static bool EndsAt(SceneObject o)
        {
            var canvas = o.Get<Canvas>();
            return canvas && canvas.IsOn && canvas.DrawsItself;
        }
    }
}
