using Engine;
using static Engine.RectTransform;

namespace KZ;

/// <summary>
/// Drags a copy of a whole object. Nothing in that may catch the pointer, or nothing below it could get the drop.
/// </summary>
public class UIItemDrag : UIDragSource
{
    /// <summary>Usually a child that only shows the item: a copy of a script's cell would make a second instance of its module.</summary>
    public SceneObject? draggableObject;

    protected override SceneObject? MakeCopy(SceneObject canvas)
    {
        if (!draggableObject || draggableObject.Transform is not RectTransform original) return null;
        var copy = SceneObject.Copy(draggableObject, original.Position, original.Rotation);
        EngineUtils.SetParent(canvas, copy, resetTransform: false);
        // An object that fills its parent would now be as large as the canvas.
        var rect = (RectTransform)copy.Transform;
        rect.SetSize(Axis.Horizontal, original.Rect.width);
        rect.SetSize(Axis.Vertical, original.Rect.height);
        return copy;
    }
}
