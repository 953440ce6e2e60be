namespace Engine;

/// <summary>A camera's position and its right, up and forward directions, in world space.</summary>
readonly struct Viewpoint(in Matrix4x4 view, in Matrix4x4 projection)
{
    readonly Matrix4x4 _view = view, _toWorld = view.Inverse;

    public readonly bool Orthographic = projection.m32 == 0;

    public Vector3 Position => _toWorld.Origin;
    public Vector3 Right => _toWorld.AxisX;
    public Vector3 Up => _toWorld.AxisY;
    public Vector3 Ahead => -_toWorld.AxisZ;

    /// <summary>How far ahead a place lies.</summary>
    public float DistanceTo(Vector3 place) => -_view.MultiplyPoint3x4(place).z;
}
