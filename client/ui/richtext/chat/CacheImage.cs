using Engine;
using Engine.UI;
using KZ;

namespace EmojiText;

/// <summary>An icon, or the line under a link.</summary>
sealed class CacheImage : CacheItem
{
    Image _image = null!;

    /// <summary>The icon that it keeps loaded, and its path.</summary>
    Sprite? _icon;
    string? _iconPath;

    protected override string GetPoolPath => "EmojiTextPool/Image";

    public override void Init(SceneObject go)
    {
        base.Init(go);
        _image = go.Get<Image>()!;
    }

    public void ShowColor(Color color)
    {
        TakeSprite(null, null);
        _image.Color = color;
    }

    /// <summary>Shows nothing when there is no such icon.</summary>
    public void ShowIcon(string path)
    {
        if (_iconPath != path || !_icon) TakeSprite(ResourcesLoad.LoadObject(path, typeof(Sprite)) as Sprite, path);
        _image.Color = _icon ? Color.White : Color.Clear;
    }

    public override void Destroy()
    {
        ReleaseIcon();
        base.Destroy();
    }

    void TakeSprite(Sprite? sprite, string? path)
    {
        ReleaseIcon();
        _image.Sprite = _icon = sprite;
        _iconPath = path;
    }

    void ReleaseIcon()
    {
        // The icon is destroyed when all bundles are unloaded, which also ends the references to their assets.
        if (_icon) ResourcesLoad.UnuseAsset(_iconPath);
        _icon = null;
    }
}
