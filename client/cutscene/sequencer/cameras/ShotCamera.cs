using Engine;

namespace Reel;

/// <summary>A camera of a cutscene's template. It never draws to the screen itself: the director camera takes its place and lens.</summary>
public sealed class ShotCamera : ScriptComponent, IDirectableCamera
{
    public const string DEFAULT_NAME = "Shot Camera";

    [Saved("dynamicController")] DynamicCameraController _dynamicController = new();
    [Saved("focalPoint")] float _focalPoint = 10;
    [Saved("focalRange")] float _focalRange = 15;
    [Saved("isReadFovFromMain")] bool _isReadFovFromMain;

    Camera? _cam;
    RenderTexture? _picture;

    public Camera? cam
    {
        get
        {
            if (!_cam) _cam = Get<Camera>();
            return _cam;
        }
    }

    /// <summary>Moves the camera after a target.</summary>
    public DynamicCameraController dynamicController => _dynamicController;

    public Vector3 position { get => Transform.Position; set => Transform.Position = value; }
    public Quaternion rotation { get => Transform.Rotation; set => Transform.Rotation = value; }

    /// <summary>The size of an orthographic camera, else its field of view; 0 without a camera.</summary>
    public float fieldOfView
    {
        get => cam ? cam.Lens : 0;
        set
        {
            if (cam) cam.Lens = value;
        }
    }

    public float focalPoint { get => _focalPoint; set => _focalPoint = value; }
    public float focalRange { get => _focalRange; set => _focalRange = value; }

    /// <summary>Renders its view into a texture of that size, which it keeps for the next call. Null without a camera.</summary>
    public RenderTexture? GetRenderTexture(int width, int height)
    {
        var camera = cam;
        if (!camera) return null;
        if (!_picture || _picture.Width != width || _picture.Height != height)
        {
            SceneObject.DestroyNow(_picture);
            _picture = new(width, height, depth: 24) { Name = "Shot" };
        }
        camera.TargetTexture = _picture;
        camera.Render();
        camera.TargetTexture = null;
        return _picture;
    }

    protected override void CreateStep()
    {
        if (!cam) return;
        if (_isReadFovFromMain && DirectorCamera.cam) fieldOfView = DirectorCamera.fieldOfView;
        cam.Enabled = false;
        cam.TargetTexture = null;
    }

    protected override void DestroyStep() => SceneObject.DestroyNow(_picture);
}
