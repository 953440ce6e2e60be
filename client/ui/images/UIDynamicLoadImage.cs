using Engine;
using Engine.UI;

namespace KZ;

/// <summary>
/// Loads one large picture through the function that the scripts have registered, and returns it with theirs when destroyed.
/// </summary>
public sealed class UIDynamicLoadImage : ScriptComponent
{
    const string BundleResourcesPath = "BundleResources/UI/BigAssets/";

    /// <summary>The picture's path below the folder of the large pictures.</summary>
    public string resPath = "";

    /// <summary>The full path of the picture that was loaded.</summary>
    string? resInstance;

    Image? image;

    /// <summary>Does nothing when the image has a sprite already.</summary>
    public void Load()
    {
        if (!image) Logger.LogErr($"UIDynamicLoadImage----null image component-{Name}");
        else if (!image.Sprite) LoadInto(image);
    }

    protected override void CreateStep()
    {
        image = Get<Image>();
        Load();
    }

    protected override void DestroyStep()
    {
        if (resInstance is not null) ResourcesLoad.luaUnloadResourceFunc?.Invoke(resInstance);
    }

    void LoadInto(Image image)
    {
        if (ResourcesLoad.luaLoadResourceFunc is not { } load)
        {
            Logger.LogErr("UIDynamicLoadImage----null load function ");
            return;
        }
        if (string.IsNullOrEmpty(resPath))
        {
            Logger.LogErr("UIDynamicLoadImage resPath is null");
            return;
        }
        var path = BundleResourcesPath + resPath;
        if (load(path, typeof(Sprite)) is Sprite sprite && sprite)
        {
            image.Sprite = sprite;
            resInstance = path;
        }
        else Logger.LogErr($"UIDynamicLoadImage- can't load sprite----{resPath}");
    }
}
