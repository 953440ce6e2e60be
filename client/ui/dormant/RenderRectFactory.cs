using Engine.UI;

namespace EmojiUI;

/// <summary>Writes nothing. <see cref="EmojiRenderRect"/> writes the meshes.</summary>
static class RenderRectFactory
{
    public static void FillMesh(Graphic graphic, MeshBuilder mesh, UnitMeshInfo pictures) { }
}
