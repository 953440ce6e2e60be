/*
 * Places scene objects and UI rectangles, in world, local or screen coordinates. To put a UI
 * object over a world point, SetUIPosition takes the main camera's screen position of that point
 * and turns it back into a world position through the uiCamera property. That property keeps the
 * camera it finds in a static field, which is cleared when the game ends. In the rectangle methods
 * a parameter named uiCamera hides the property, so they use exactly the camera passed in, even
 * when it is null.
 */
using Engine;
using Engine.UI;

namespace KZ;

public static partial class EngineUtils
{
    static Camera? _uiCamera;

    /// <summary>The camera of the object "UICamera"; the main camera as long as there is none.</summary>
    public static Camera? uiCamera
    {
        get
        {
            // The search is repeated on each read until it succeeds. The main camera is returned
            // but not stored, so a UI camera that appears later is still picked up.
            if (!_uiCamera) _uiCamera = UICamera.Find();
            return _uiCamera ? _uiCamera : Camera.Main;
        }
    }

    public static void ResetTransform(Transform transform)
    {
        transform.LocalPosition = Vector3.Zero;
        transform.LocalRotation = Quaternion.Identity;
        transform.LocalScale = Vector3.One;
    }

    public static void SetPosition(SceneObject go, float x, float y, float z) => go.Transform.Position = new(x, y, z);

    public static void SetLocalPosition(SceneObject go, float x, float y, float z) => go.Transform.LocalPosition = new(x, y, z);

    public static void SetLocalScale(SceneObject go, float x, float y, float z) => go.Transform.LocalScale = new(x, y, z);

    public static void SetRotation(SceneObject go, float x, float y, float z) => go.Transform.EulerAngles = new(x, y, z);

    public static void SetLocalRotation(SceneObject go, float x, float y, float z) => go.Transform.LocalEulerAngles = new(x, y, z);

    public static void SetOffsetPosition(SceneObject go, float x, float y, float z) => go.Transform.Position += new Vector3(x, y, z);

    /// <summary>
    /// Here delta is the share of the remaining way, not a distance: from x = 0 towards 10, a delta
    /// of 0.5 gives 5, and the same call again 7.5.
    /// </summary>
    public static void LerpPosition(SceneObject go, float x, float y, float z, float delta) =>
        go.Transform.Position = Vector3.Lerp(go.Transform.Position, new(x, y, z), delta);

    /// <summary>
    /// Copies the values relative to each parent, so under different parents the two objects can
    /// end up at different places in the world.
    /// </summary>
    public static void CopyLocalTransform(SceneObject src, SceneObject dst)
    {
        Transform from = src.Transform, to = dst.Transform;
        to.LocalPosition = from.LocalPosition;
        to.LocalRotation = from.LocalRotation;
        to.LocalScale = from.LocalScale;
    }

    /// <summary>
    /// Showing sets the scale to one and does not bring back an earlier scale: an object scaled to
    /// 2 returns at 1.
    /// </summary>
    public static void SetScaleToZero(SceneObject go, bool visible) => go.Transform.LocalScale = visible ? Vector3.One : Vector3.Zero;

    /// <summary>Moves a UI object to where the main camera shows the world point (x, y, z).</summary>
    public static void SetUIPosition(SceneObject go, float x, float y, float z, bool zIsZero)
    {
        SetPointCameraViewportPosition(Camera.Main!, go, x, y, z);
        // Has to follow the move, because setting the world position also changes the local z.
        if (zIsZero) go.Transform.LocalPosition = go.Transform.LocalPosition with { z = 0 };
    }

    /// <summary>The point in the UI camera's world that has the same screen position as (x, y, z) has in the given camera.</summary>
    public static Vector3 GetPointCameraViewportPosition(Camera camera, float x, float y, float z) =>
        uiCamera!.ScreenToWorld(camera.WorldToScreen(new(x, y, z)));

    public static void SetPointCameraViewportPosition(Camera camera, SceneObject go, float x, float y, float z) =>
        go.Transform.Position = GetPointCameraViewportPosition(camera, x, y, z);

    public static void SetUIAnchoredPosition(RectTransform rect, float x, float y, float z, float offsetx, float offsety)
    {
        // The world position goes first, since the anchored position read in the next line follows
        // from it. If that comes out as (100, 40), offsets of 5 and -10 give (105, 30, 0).
        rect.Position = new(x, y, z);
        rect.AnchoredPosition3D = new(rect.AnchoredPosition.x + offsetx, rect.AnchoredPosition.y + offsety, 0);
    }

    /// <summary>Moves the rectangle: its anchored position becomes the screen point as seen in its parent.</summary>
    public static void ScreenPointToLocalPointInRectangle(RectTransform rect, Vector3 screenPoint, Camera? uiCamera)
    {
        // The cast demands that the parent is a RectTransform too; a plain Transform throws.
        RectTools.ToLocalPoint((RectTransform)rect.Parent!, screenPoint, uiCamera, out var point);
        rect.AnchoredPosition = point;
    }

    public static bool RectangleContainsScreenPoint(RectTransform rect, Vector3 screenPoint, Camera? uiCamera) =>
        RectTools.Contains(rect, screenPoint, uiCamera);

    /// <summary>The point's z is treated as 0.</summary>
    public static bool RectangleContainsWorldPoint(RectTransform rect, Vector3 worldPos, Camera? uiCamera) =>
        RectTools.Contains(rect, RectTools.ToScreenPoint(uiCamera, worldPos with { z = 0 }), uiCamera);

    public static void SetRectTransformSizeDelta(RectTransform rect, float width, float height) => rect.SizeDelta = new(width, height);

    public static void SetRectTransformWidthDelta(RectTransform rect, float value) =>
        rect.SizeDelta = rect.SizeDelta with { x = value };

    public static void SetRectTransformHeightDelta(RectTransform rect, float value) =>
        rect.SizeDelta = rect.SizeDelta with { y = value };

    public static void ForceRebuildLayout(SceneObject? go)
    {
        // Null and objects without a RectTransform are skipped silently.
        if (go && go.Transform is RectTransform rect) LayoutRebuild.Now(rect);
    }
}
