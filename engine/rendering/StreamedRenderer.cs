namespace Engine;

/// <summary>
/// A renderer made of quads that are rewritten for every picture. Those that follow one another with the same material and
/// texture become one draw.
/// </summary>
public abstract class StreamedRenderer : Renderer
{
    /// <summary>Shown in place of the material's main texture.</summary>
    private protected virtual Texture? Texture => null;

    /// <summary>Adds its quads, in world space, to the <see cref="StreamedQuads"/>.</summary>
    private protected abstract void Stream(in Viewpoint from);

    internal sealed override void Draw(int number, Material? material, in Viewpoint from)
    {
        Use(material);
        Stream(from);
    }

    /// <summary>For warming: makes a draw call even when there is nothing to show yet, as with particles before they play.</summary>
    internal void DrawEmptyQuad(Material? material)
    {
        Use(material);
        StreamedQuads.Add(1).Clear();
        StreamedQuads.Flush();
    }

    void Use(Material? material)
    {
        var o = new ObjectValues();
        Describe(ref o);
        StreamedQuads.Use(material, Texture, Block, o);
    }
}
