using Engine;
using Engine.Rendering;

namespace KZ;

/// <summary>The camera that the launcher scene leaves for the canvases of all later scenes.</summary>
static class UICamera
{
    /// <summary>Has a canvas drawn through it. Where there is no such camera, the canvas stays as it is.</summary>
    public static void Show(Canvas canvas, float planeDistance, int sortingOrder)
    {
        var holder = SceneObject.Find("UICamera");
        var camera = holder ? holder.Get<Camera>() : null;
        if (camera) (canvas.Space, canvas.Camera, canvas.PlaneDistance, canvas.SortingOrder) = (CanvasSpace.Camera, camera, planeDistance, sortingOrder);
    }
}
