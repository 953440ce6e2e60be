using System;
using System.Collections.Generic;
using System.Linq;

namespace Engine;

public sealed partial class Mesh
{
    /// <summary>
    /// Replaces this mesh by the parts, as one submesh or with one for each. The parts are left unchanged. Their bones are appended in
    /// order; consecutive submeshes of one mesh share theirs.
    /// </summary>
    public void Merge(IReadOnlyList<MeshPart> parts, bool asOne)
    {
        RequireAlive();
        List<int> triangles = [], ends = [];
        List<Vector4> poses = [], bones = [];
        int vertices = 0, firstBone = 0;
        var skinned = parts.Any(p => p.Mesh._bones.Length > 0);
        for (var i = 0; i < parts.Count; i++)
        {
            var (mesh, submesh, _) = parts[i];
            if (i == 0 || !Continues(parts[i], parts[i - 1]))
            {
                firstBone = poses.Count / 4;
                poses.AddRange(mesh._bindPoses);
            }
            foreach (var number in mesh.GetTriangles(submesh)) triangles.Add(number + vertices);
            var first = new Vector4(firstBone, firstBone, firstBone, firstBone);
            if (skinned && mesh._bones.Length > 0) bones.AddRange(mesh._bones.Select(b => b + first));
            else if (skinned) bones.AddRange(Enumerable.Repeat(first, mesh._vertices.Length));
            if (!asOne || i == parts.Count - 1) ends.Add(triangles.Count);
            vertices += mesh._vertices.Length;
        }
        _normals = Join(parts, p => p.Mesh._normals);
        _colors = Join(parts, p => p.Mesh._colors, Color.White);
        _uv = Join(parts, p => p.UV ?? p.Mesh._uv);
        _uv2 = Join(parts, p => p.Mesh._uv2);
        _weights = Join(parts, p => p.Mesh._weights);
        // Last, because Join reads the parts' vertex counts and this mesh may be one of the parts.
        _vertices = Join(parts, p => p.Mesh._vertices);
        _bones = [.. bones];
        _bindPoses = [.. poses];
        _triangles = [.. triangles];
        _ends = [.. ends];
        Change(Part.All);
    }

    /// <summary>Whether a part is a later submesh of the same mesh as the part before it.</summary>
    static bool Continues(MeshPart part, MeshPart last) => ReferenceEquals(part.Mesh, last.Mesh) && part.Submesh > last.Submesh;

    /// <summary>
    /// Concatenates one vertex attribute. Empty when no part has it; otherwise parts without it are filled with a default.
    /// </summary>
    static T[] Join<T>(IReadOnlyList<MeshPart> parts, Func<MeshPart, T[]> values, T missing = default) where T : struct
    {
        if (parts.All(p => values(p).Length == 0)) return [];
        return [.. parts.SelectMany(p => values(p) is { Length: > 0 } own ? own : Enumerable.Repeat(missing, p.Mesh._vertices.Length))];
    }
}
