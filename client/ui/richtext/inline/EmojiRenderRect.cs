/*
 * Writes the corners held in a UnitMeshInfo into a mesh as quads in the graphic's colour.
 */
using Engine;
using Engine.UI;

namespace EmojiUI;

/// <summary>Writes pictures into the mesh of a graphic.</summary>
static class EmojiRenderRect
{
    public static void FillMesh(Graphic graphic, MeshBuilder mesh, UnitMeshInfo pictures)
    {
        if (!pictures.getTexture()) return;
        var vertices = pictures.Vertices;
        var uv = pictures.UV;
        if (vertices.Length != uv.Length)
        {
            Log.Error("data error");
            return;
        }
        for (var i = 0; i < vertices.Length; i++) mesh.Add(vertices[i], graphic.Color, uv[i]);
        // Corners 0 to 3 become triangles 0, 1, 2 and 2, 3, 0; fewer than four left over get none.
        for (var i = 0; i + 3 < vertices.Length; i += 4)
        {
            mesh.AddTriangle(i, i + 1, i + 2);
            mesh.AddTriangle(i + 2, i + 3, i);
        }
    }
}
