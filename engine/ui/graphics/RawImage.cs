namespace Engine.UI;

/// <summary>Shows a texture as it is, also one that cameras draw into.</summary>
public class RawImage : MaskedGraphic
{
    [Saved]
    public Texture? Texture
    {
        get;
        set
        {
            if (ReferenceEquals(field, value)) return;
            field = value;
            MarkMaterial();
        }
    }

    /// <summary>The texture coordinates that it shows. Outside 0 to 1 the texture's wrap mode applies.</summary>
    [Saved]
    public Rect Coordinates
    {
        get;
        set
        {
            if (field.Equals(value)) return;
            field = value;
            MarkVertices();
        }
    } = new(0, 0, 1, 1);

    public override Texture? MainTexture => Texture;

    /// <summary>Sizes the rectangle to one unit for each pixel that it shows.</summary>
    [Message]
    public void TakeNativeSize()
    {
        if (Texture) TakeSize(Vector2.Scale(new(Texture.Width, Texture.Height), Coordinates.Size));
    }

    protected override void FillMesh(MeshBuilder mesh) => mesh.AddQuad(RectTransform.Rect, Coordinates, Color);
}
