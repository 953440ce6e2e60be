using Engine.UI;

namespace KZ;

/// <summary>Catches the pointer and draws nothing.</summary>
public sealed class EmptyImage : MaskedGraphic
{
    protected override void FillMesh(MeshBuilder mesh) { }
}
