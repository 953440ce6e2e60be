using System;

namespace Engine.UI;

/// <summary>
/// Maps screen points onto rectangles. With a null camera, screen and world points are the same, as on an overlay canvas.
/// </summary>
public static class RectTools
{
    public static bool Contains(RectTransform rect, Vector2 screenPoint, Camera? camera = null) =>
        ToLocalPoint(rect, screenPoint, camera, out var point) && rect.Rect.Contains(point);

    /// <summary>False when the rectangle's plane can't be seen at that point.</summary>
    public static bool ToWorldPoint(RectTransform rect, Vector2 screenPoint, Camera? camera, out Vector3 point)
    {
        var ray = camera ? camera.ScreenRay(screenPoint) : new Ray(screenPoint, Vector3.Forward);
        var ahead = new Plane(rect.Forward, rect.Position).Intersects(ray, out var along);
        point = ray.PointAt(along);
        // With a camera, a plane behind it is missed. Without one, every plane is hit unless it is seen edge on.
        return ahead || !camera && MathF.Abs(rect.Forward.z) > Maths.NearlyEqual;
    }

    /// <summary>Like <see cref="ToWorldPoint"/>, but returns the point in the rectangle's local space.</summary>
    public static bool ToLocalPoint(RectTransform rect, Vector2 screenPoint, Camera? camera, out Vector2 point)
    {
        var seen = ToWorldPoint(rect, screenPoint, camera, out var place);
        point = seen ? rect.ToLocalPoint(place) : default(Vector3);
        return seen;
    }

    /// <summary>Where something of the scene is seen on the screen.</summary>
    public static Vector2 ToScreenPoint(Camera? camera, Vector3 place) => camera ? camera.WorldToScreen(place) : place;
}
