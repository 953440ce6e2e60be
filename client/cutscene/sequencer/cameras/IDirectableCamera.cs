using Engine;

namespace Reel;

/// <summary>A view that the director camera can blend from or to.</summary>
public interface IDirectableCamera
{
    SceneObject Object { get; }
    Camera? cam { get; }
    Vector3 position { get; set; }
    Quaternion rotation { get; set; }

    /// <summary>The size of an orthographic camera, else its field of view.</summary>
    float fieldOfView { get; set; }

    float focalPoint { get; set; }
    float focalRange { get; set; }
}
