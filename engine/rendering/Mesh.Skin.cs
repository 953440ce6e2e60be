using System;
using System.Runtime.InteropServices;

namespace Engine;

public sealed partial class Mesh
{
    float[]? _reaches;

    /// <summary>For each bone what takes a vertex from the mesh's space into the bone's, as they lay when they were bound.</summary>
    public Matrix4x4[] BindPoses
    {
        get => Poses.ToArray();
        set { _bindPoses = MemoryMarshal.Cast<Matrix4x4, Vector4>(value).ToArray(); Change(Part.Weights); }
    }

    public int BoneCount => _bindPoses.Length / 4;

    internal ReadOnlySpan<Matrix4x4> Poses => MemoryMarshal.Cast<Vector4, Matrix4x4>(_bindPoses);

    /// <summary>For each bone how far from it the farthest vertex lies that follows it; -1 where none does.</summary>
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
