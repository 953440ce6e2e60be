using System;
using System.Runtime.InteropServices;

namespace Engine;

public sealed partial class Mesh
{
    float[]? _reaches;

    /// <summary>For each bone, the matrix from the mesh's space to the bone's space in the bind pose.</summary>
    public Matrix4x4[] BindPoses
    {
        get => Poses.ToArray();
        set => Change(ref _bindPoses, MemoryMarshal.Cast<Matrix4x4, Vector4>(value).ToArray(), Part.Weights);
    }

    public int BoneCount => _bindPoses.Length / 4;

    internal ReadOnlySpan<Matrix4x4> Poses => MemoryMarshal.Cast<Vector4, Matrix4x4>(_bindPoses);

    /// <summary>For each bone, the distance to the farthest vertex that follows it; -1 if no vertex does.</summary>
    internal ReadOnlySpan<float> Reaches
    {
        get
        {
            if (_reaches is not null) return _reaches;
            _reaches = new float[BoneCount];
            Array.Fill(_reaches, -1);
            for (var i = 0; i < Math.Min(_vertices.Length, Math.Min(_bones.Length, _weights.Length)); i++)
            {
                Reach(_vertices[i], _bones[i].x, _weights[i].x);
                Reach(_vertices[i], _bones[i].y, _weights[i].y);
                Reach(_vertices[i], _bones[i].z, _weights[i].z);
                Reach(_vertices[i], _bones[i].w, _weights[i].w);
            }
            return _reaches;
        }
    }

    void Reach(Vector3 vertex, float bone, float weight)
    {
        if (weight <= 0 || !(bone >= 0 && bone < BoneCount)) return;
        ref var reach = ref _reaches![(int)bone];
        reach = MathF.Max(reach, Poses[(int)bone].MultiplyPoint3x4(vertex).Length);
    }
}
