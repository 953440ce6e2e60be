using Engine;
using Engine.Rendering;

namespace KZ;

/// <summary>The camera that the launcher scene leaves for the canvases of all later scenes.</summary>
static class UICamera
{
    /// <summary>The camera of the object "UICamera"; null when there is none.</summary>
    public static Camera? Find()
    {
        var holder = SceneObject.Find("UICamera");
        return holder ? holder.Get<Camera>() : null;
    }

    /// <summary>Puts a canvas into the space of the UI camera. Without that camera the canvas stays as it is.</summary>
    public static void Show(Canvas canvas, float planeDistance, int sortingOrder)
    {
        var camera = Find();
        if (!camera) return;
        canvas.Space = CanvasSpace.Camera;
        canvas.Camera = camera;
        canvas.PlaneDistance = planeDistance;
        canvas.SortingOrder = sortingOrder;
    }
}
