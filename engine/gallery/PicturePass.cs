namespace Engine;

/// <summary>Draws a picture onto a texture, which the renderer beside it then shows.</summary>
public sealed class PicturePass : ScriptComponent
{
    public Texture? picture;
    public Material? material;
    public string keyword = "";
    public int pass = -1;

    protected override void EnableStep()
    {
        var print = material ? new Material(material) : null;
        if (print && keyword.Length > 0) print.EnableKeyword(keyword);
        var shown = new RenderTexture(picture!.Width, picture.Height);
        Graphics.Blit(picture, shown, print, pass);
        Object.Get<Renderer>()!.Material!.MainTexture = shown;
    }
}
