namespace KZ;

/// <summary>The tab "Scripts". The module that its view names does everything else.</summary>
public sealed class ScriptsPage : CastPage
{
    public UILuaView view = null!;

    protected override void Fill() => GalleryScripts.Open(view);
}
