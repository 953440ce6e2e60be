using Engine;
using Engine.UI;

namespace KZ;

/// <summary>Drags a copy of an image.</summary>
public class UIImageDrag : UIDragSource
{
    public Image? draggableImage;

    protected override SceneObject? MakeCopy(SceneObject canvas)
    {
        if (!draggableImage) return null;
        var copy = EngineUtils.AddChild(canvas, null);
        var image = copy.Add<Image>();
        image.CatchesPointer = false;
        image.Sprite = draggableImage.Sprite;
        image.Color = draggableImage.Color;
        // Not SizeDelta, which is 0 for an image that fills its parent.
        image.RectTransform.SizeDelta = draggableImage.RectTransform.Rect.Size;
        return copy;
    }
}
