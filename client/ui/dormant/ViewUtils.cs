using System;
using Engine;
using Engine.UI;
using KZ;

namespace Veltra.Framework;

/// <summary>
/// Shows sprites and textures by their names in the older asset stack. That loads nothing yet.
/// </summary>
[Awaits("DeprecatedResourceUtils",
    "load the name below ATLAS_PATH as an object with a SpriteRenderer when AssetManager doesn't know the path below ASSETBUNLE_ATLAS_PATH " +
    "and may load built-in resources, else that path as a sprite when it may load from bundles; raw images load the bare name as a texture")]
public static class ViewUtils
{
    public const string ATLAS_PATH = "Atlas", ASSETBUNLE_ATLAS_PATH = "Assets/Atlas";

    public static void SetImage(Image image, string? spriteName) => image.Sprite = LoadSprite(spriteName, image.Object);

    public static Sprite? LoadSprite(string? spriteName, SceneObject? go)
    {
        if (!go || string.IsNullOrEmpty(spriteName)) Log.Error("Reference gameobject is null or spriteName is NullOrEmpty");
        return null;
    }

    public static void SetRawImage(RawImage? rawImage, string? textureName) { }

    public static void SetImageAsync(Image image, string? spriteName) => LoadSpriteAsync(spriteName, image.Object, sprite =>
    {
        if (image) image.Sprite = sprite;
    });

    public static void LoadSpriteAsync(string? spriteName, SceneObject? go, Action<Sprite?>? callback) => callback?.Invoke(LoadSprite(spriteName, go));

    public static void SetRawImageAsync(RawImage? rawImage, string? textureName) { }
}
