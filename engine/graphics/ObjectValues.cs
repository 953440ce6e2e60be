namespace Engine;

/// <summary>What every shader can read of the object that is being drawn.</summary>
struct ObjectValues()
{
    public Matrix4x4 ToWorld = Matrix4x4.Identity;

    /// <summary>For a skinned mesh: the index of its first bone in the <see cref="BoneBuffer"/>.</summary>
    public int FirstBone;

    /// <summary>How many bones a vertex follows: 4 or 2.</summary>
    public int WeightCount = 4;

    public Texture? LightMap;
    public int LightMapIndex = -1;
    public Vector4 LightMapPlace = new(1, 1, 0, 0);
    public Stencil Stencil;

    public DepthUse Depth;

    /// <summary>Whether two draws can be batched. Ignores the matrix and the bones, which streamed quads don't have.</summary>
    public readonly bool LooksLike(in ObjectValues other) =>
        LightMapIndex == other.LightMapIndex && Depth == other.Depth && Stencil == other.Stencil
        && (LightMapIndex < 0 || (LightMapPlace == other.LightMapPlace && ReferenceEquals(LightMap, other.LightMap)));
}
