using Engine;

namespace Reel;

/// <summary>Sits on the camera that the director camera replaces during a cutscene.</summary>
public sealed class GameCamera : ScriptComponent, IDirectableCamera
{
    public Camera? cam => Get<Camera>();
    public Vector3 position { get => Transform.Position; set => Transform.Position = value; }
    public Quaternion rotation { get => Transform.Rotation; set => Transform.Rotation = value; }

    public float fieldOfView
    {
        get => cam ? cam.Lens : 0;
        set
        {
            if (cam) cam.Lens = value;
        }
    }

    public float focalPoint { get; set; }
    public float focalRange { get; set; }
}
