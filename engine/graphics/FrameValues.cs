using System.Runtime.InteropServices;

namespace Engine;

/// <summary>What every shader can read of the camera and the scene. The layout must match the block in Common.glsl.</summary>
[StructLayout(LayoutKind.Sequential)]
struct FrameValues
{
    public Matrix4x4 View, Projection, ViewProjection;

    /// <summary>In world space; w is 1 for an orthographic view.</summary>
    public Vector4 CameraPosition;

    /// <summary>Near, far, and what turns a depth of 0 to 1 into the distance ahead: 1 / (z * depth + w).</summary>
    public Vector4 Depths;

    /// <summary>Width, height and their inverses.</summary>
    public Vector4 TargetSize;

    /// <summary>Game time and the frame's length, in seconds.</summary>
    public Vector4 Clock;

    /// <summary>Towards the light.</summary>
    public Vector4 LightDirection;
    public Vector4 LightColor, Ambient, FogColor;

    /// <summary>Where the fog begins, 1 / its thickness, and 1 when there is any.</summary>
    public Vector4 FogRange;
}
