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

    /// <summary>What it shows of the texture, which is 1 wide and high; beyond that it goes on as the texture is set.</summary>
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

    /// <summary>A unit for each pixel that it shows.</summary>
    [Message]
    public void TakeNativeSize()
    {
        if (Texture is var texture && texture) TakeSize(Vector2.Scale(new(texture.Width, texture.Height), Coordinates.Size));
    }

    protected override void FillMesh(MeshBuilder mesh) => mesh.AddQuad(RectTransform.Rect, Coordinates, Color);
}
