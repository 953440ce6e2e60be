/*
 * Loads a sprite or texture by name and assigns it to an image, at once or from a callback. Sprite
 * names pass through Find, which picks the path and the type to load, and the result through
 * SpriteOf; texture names go to the loader as they are.
 */
using System;
using Engine;
using Engine.UI;

namespace Veltra.Framework;

/// <summary>
/// Puts sprites and textures, by their names, into images through <see cref="DeprecatedResourceUtils"/>. None ever arrives: the loads
/// that name an object as the user of the asset always result in null.
/// </summary>
public static class ViewUtils
{
    public const string ATLAS_PATH = "Atlas", ASSETBUNLE_ATLAS_PATH = "Assets/Atlas";

    /// <summary>
    /// Assigns the result even if it is null, so a failed look-up clears the image. SetRawImage
    /// keeps the old texture instead.
    /// </summary>
    public static void SetImage(Image image, string? spriteName) => image.Sprite = LoadSprite(spriteName, image.Object);

    public static Sprite? LoadSprite(string? spriteName, SceneObject? go) =>
        Find(spriteName, go) is var (path, type) ? SpriteOf(DeprecatedResourceUtils.LoadAsset(path, type, go)) : null;

    public static void SetRawImage(RawImage? rawImage, string? textureName)
    {
        if (!rawImage || string.IsNullOrEmpty(textureName)) return;
        if (DeprecatedResourceUtils.LoadAsset(textureName, rawImage.Object) is Texture texture) rawImage.Texture = texture;
    }

    public static void SetImageAsync(Image image, string? spriteName) => LoadSpriteAsync(spriteName, image.Object, sprite =>
    {
        // The image may have been destroyed while the load was running.
        if (image) image.Sprite = sprite;
    });

    public static void LoadSpriteAsync(string? spriteName, SceneObject? go, Action<Sprite?>? callback)
    {
        // Without a path or a manager the callback gets null before this method returns, so
        // callers are answered in that case too.
        if (Find(spriteName, go) is var (path, type) && AssetManager.Instance)
            DeprecatedResourceUtils.LoadAssetAsync(path, type, go, asset => callback?.Invoke(SpriteOf(asset)));
        else callback?.Invoke(null);
    }

    public static void SetRawImageAsync(RawImage? rawImage, string? textureName)
    {
        if (!rawImage || string.IsNullOrEmpty(textureName) || !AssetManager.Instance) return;
        DeprecatedResourceUtils.LoadAssetAsync(textureName, rawImage.Object, asset =>
        {
            if (rawImage && asset is Texture texture) rawImage.Texture = texture;
        });
    }

    /// <summary>Where a sprite lies: in a bundle, or on the sprite renderer of a built-in template.</summary>
    static (string Path, Type Type)? Find(string? spriteName, SceneObject? go)
    {
        if (!go || string.IsNullOrEmpty(spriteName))
        {
            Log.Error("Reference gameobject is null or spriteName is NullOrEmpty");
            return null;
        }
        string path = $"{ASSETBUNLE_ATLAS_PATH}/{spriteName}";
        // For the name "a/b", a path that no bundle has gives "Atlas/a/b" as an object if the
        // resources loader can be used. Otherwise it is "Assets/Atlas/a/b" as a sprite, or null
        // without the bundle loader.
        if (AssetManager.CanResourcesLoader() && !AssetBundleLoader.Instance.TryGetAssetBundlePath(path, out _, out _))
            return ($"{ATLAS_PATH}/{spriteName}", typeof(SceneObject));
        return AssetManager.CanAssetBunleLoader() ? (path, typeof(Sprite)) : null;
    }

    static Sprite? SpriteOf(EngineObject? asset)
    {
        // Anything but a living template counts only if it is a sprite itself.
        if (asset is not SceneObject template || !template) return asset as Sprite;
        var renderer = template.Get<SpriteRenderer>();
        return renderer ? renderer.Sprite : null;
    }
}
