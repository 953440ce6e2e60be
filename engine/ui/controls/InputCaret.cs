namespace Engine.UI;

/// <summary>Draws the caret and the selection of an <see cref="InputField"/>. The field creates it.</summary>
public sealed class InputCaret : MaskedGraphic
{
    internal InputField? Field;

    protected override void FillMesh(MeshBuilder mesh)
    {
        if (Field) Field.DrawCaret(mesh);
    }
}
