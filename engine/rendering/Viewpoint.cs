namespace Engine;

/// <summary>From where a picture is taken, with the directions that lie to its right, up and ahead.</summary>
readonly struct Viewpoint(in Matrix4x4 view, in Matrix4x4 projection)
{
    readonly Matrix4x4 _view = view, _toWorld = view.Inverse;

    public readonly bool Orthographic = projection.m32 == 0;

    public Vector3 Position => new(_toWorld.m03, _toWorld.m13, _toWorld.m23);
    public Vector3 Right => new(_toWorld.m00, _toWorld.m10, _toWorld.m20);
    public Vector3 Up => new(_toWorld.m01, _toWorld.m11, _toWorld.m21);
    public Vector3 Ahead => new(-_toWorld.m02, -_toWorld.m12, -_toWorld.m22);

    /// <summary>How far ahead a place lies.</summary>
    public float DistanceTo(Vector3 place) => -_view.MultiplyPoint3x4(place).z;
}
