using Engine.UI;

namespace EmojiText;

/// <summary>Draws nothing but catches the pointer.</summary>
public sealed class DummyImage : Image
{
    protected override void FillMesh(MeshBuilder mesh) { }
}
