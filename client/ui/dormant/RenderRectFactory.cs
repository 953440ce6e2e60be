using Engine.UI;

namespace EmojiUI;

/// <summary>Was to choose among several ways to write a mesh. <see cref="EmojiRenderRect"/> is the only one, so this writes nothing.</summary>
static class RenderRectFactory
{
    public static void FillMesh(Graphic graphic, MeshBuilder mesh, UnitMeshInfo pictures) { }
}
