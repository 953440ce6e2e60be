namespace Engine;

public sealed partial class Camera
{
    [Saved("aspect")] float _aspect;
    Matrix4x4? _view, _projection;

    /// <summary>Width divided by height. Follows the viewport until it is set.</summary>
    public float Aspect
    {
        get => _aspect > 0 ? _aspect : PixelRect is { width: > 0, height: > 0 } pixels ? pixels.width / pixels.height : 1;
        set => _aspect = value;
    }

    public void ResetAspect() => _aspect = 0;

    /// <summary>From world space to camera space, where the camera looks along -z. Computed from the transform until it is set.</summary>
    public Matrix4x4 View
    {
        get
        {
            if (_view is { } set) return set;
            var place = Matrix4x4.TRS(Transform.Position, Transform.Rotation, new(1, 1, -1));
            return place.Inverse;
        }
        set => _view = value;
    }

    public void ResetView() => _view = null;

    /// <summary>From camera space to clip space, with depths from -1 to 1. Computed from the settings until it is set.</summary>
    public Matrix4x4 Projection
    {
        get
        {
            if (_projection is { } set) return set;
            var aspect = Aspect;
            if (!Orthographic) return Matrix4x4.Perspective(FieldOfView, aspect, Near, Far);
            var height = OrthographicSize;
            return Matrix4x4.Orthographic(-height * aspect, height * aspect, -height, height, Near, Far);
        }
        set => _projection = value;
    }

    public void ResetProjection() => _projection = null;

    /// <summary>Converts a world position to pixels of the target, with its distance ahead as z.</summary>
    public Vector3 WorldToScreen(Vector3 place)
    {
        var seen = View.MultiplyPoint3x4(place);
        var clip = Projection.MultiplyPoint(seen);
        var pixels = PixelRect;
        return new(pixels.x + (clip.x + 1) / 2 * pixels.width, pixels.y + (clip.y + 1) / 2 * pixels.height, -seen.z);
    }

    /// <summary>The world position at a pixel of the target, with z as its distance ahead.</summary>
    public Vector3 ScreenToWorld(Vector3 point)
    {
        var (near, far) = Line(point);
        var share = (-point.z - near.z) / (far.z - near.z);
        return View.Inverse.MultiplyPoint3x4(Vector3.LerpUnclamped(near, far, share));
    }

    /// <summary>From the near plane through a pixel of the target.</summary>
    public Ray ScreenRay(Vector3 point)
    {
        var (near, far) = Line(point);
        var back = View.Inverse;
        return new(back.MultiplyPoint3x4(near), back.MultiplyVector(far - near));
    }

    /// <summary>The points on the near and the far plane that a pixel shows, in camera space.</summary>
    (Vector3 Near, Vector3 Far) Line(Vector3 point)
    {
        var back = Projection.Inverse;
        var pixels = PixelRect;
        var (x, y) = ((point.x - pixels.x) / pixels.width * 2 - 1, (point.y - pixels.y) / pixels.height * 2 - 1);
        return (back.MultiplyPoint(new(x, y, -1)), back.MultiplyPoint(new(x, y, 1)));
    }
}
