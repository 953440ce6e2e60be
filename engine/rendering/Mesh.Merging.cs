using System;
using System.Collections.Generic;
using System.Linq;

namespace Engine;

public sealed partial class Mesh
{
    /// <summary>
    /// Becomes all parts together, as one submesh or with one for each. The parts stay as they are. The bones of the parts
    /// follow one another, those of submeshes of one mesh only once.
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
            if (skinned) bones.AddRange(mesh._bones.Length > 0 ? mesh._bones.Select(b => b + first) : Enumerable.Repeat(first, mesh._vertices.Length));
            if (!asOne || i == parts.Count - 1) ends.Add(triangles.Count);
            vertices += mesh._vertices.Length;
        }
        (_vertices, _normals, _colors) = (Join(parts, p => p.Mesh._vertices), Join(parts, p => p.Mesh._normals), Join(parts, p => p.Mesh._colors, Color.White));
        (_uv, _uv2, _weights) = (Join(parts, p => p.UV ?? p.Mesh._uv), Join(parts, p => p.Mesh._uv2), Join(parts, p => p.Mesh._weights));
        (_bones, _bindPoses, _triangles, _ends) = ([.. bones], [.. poses], [.. triangles], [.. ends]);
        Change(Part.All);
    }

    /// <summary>Whether a part comes from the same place as the one before it.</summary>
    static bool Continues(MeshPart part, MeshPart last) => ReferenceEquals(part.Mesh, last.Mesh) && part.Submesh > last.Submesh;

    /// <summary>Empty when no part has any; otherwise those that have none get the default.</summary>
    static T[] Join<T>(IReadOnlyList<MeshPart> parts, Func<MeshPart, T[]> values, T missing = default) where T : struct =>
        parts.All(p => values(p).Length == 0) ? [] : [.. parts.SelectMany(p => values(p) is { Length: > 0 } own ? own : Enumerable.Repeat(missing, p.Mesh._vertices.Length))];
}
