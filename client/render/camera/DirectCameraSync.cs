using Engine;

namespace KZ;

/// <summary>Sits on the director camera's root. Whatever moves or turns the render camera is passed on to the root.</summary>
public sealed class DirectCameraSync : ScriptComponent
{
    Transform? t;

    protected override void LateStep()
    {
        if (!t)
        {
            var camera = GetBelow<Camera>();
            t = camera ? camera.Transform : null;
            return;
        }
        if (t.LocalPosition != Vector3.Zero)
        {
            Transform.Position += t.LocalPosition;
            t.LocalPosition = Vector3.Zero;
        }
        if (t.LocalEulerAngles != Vector3.Zero)
        {
            Transform.EulerAngles += t.LocalEulerAngles;
            t.LocalEulerAngles = Vector3.Zero;
        }
    }
}
