using Engine;

namespace Reel;

/// <summary>Keeps a shot camera at an offset from one object and turned towards another.</summary>
public sealed class DynamicCameraController
{
    /// <summary>The object that the camera follows. Null leaves the camera's position alone.</summary>
    public Transform? follow;

    public Vector3 followOffset;

    /// <summary>Whether the camera stays on the line between the two points of the scene, as near to its place as that allows.</summary>
    public bool onRail;

    public Vector3 railStart, railEnd;

    /// <summary>The object that the camera looks at. Null leaves the camera's rotation alone.</summary>
    public Transform? lookAt;

    public Vector3 lookAtOffset;

    /// <summary>Degrees by which the picture is rolled.</summary>
    public float tilt;

    /// <summary>About the seconds by which the camera lags behind; 0 for none.</summary>
    public float smoothTime;

    Vector3 _speed;
    int _lastFrame = -1;

    public bool controlsPosition => follow;
    public bool controlsRotation => lookAt;

    /// <summary>Moves the camera, at most once a frame.</summary>
    /// <param name="force">Puts it into place at once, without a lag.</param>
    internal void Update(Transform camera, bool force)
    {
        if (!force && _lastFrame == Time.Frame) return;
        _lastFrame = Time.Frame;
        var lag = force ? 0 : smoothTime;
        if (follow)
        {
            var place = follow.Position + followOffset;
            if (onRail) place = NearestOnRail(place);
            if (lag > 0) place = Vector3.SmoothDamp(camera.Position, place, ref _speed, lag, Time.Delta);
            else _speed = Vector3.Zero;
            camera.Position = place;
        }
        if (lookAt) Turn(camera, lookAt.Position + lookAtOffset - camera.Position, lag);
    }

    void Turn(Transform camera, Vector3 direction, float lag)
    {
        if (direction == Vector3.Zero) return;
        var wanted = Quaternion.LookRotation(direction, Vector3.Up) * Quaternion.Euler(0, 0, tilt);
        camera.Rotation = lag > 0 ? Quaternion.Slerp(camera.Rotation, wanted, Time.Delta / lag) : wanted;
    }

    Vector3 NearestOnRail(Vector3 place)
    {
        var way = railEnd - railStart;
        var share = way.LengthSquared > 0 ? Vector3.Dot(place - railStart, way) / way.LengthSquared : 0;
        return Vector3.Lerp(railStart, railEnd, share);
    }
}
