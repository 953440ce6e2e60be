/*
 * Changes how objects look: the colours of images and labels, button sprites, material values,
 * light masks and tweens. Both colour setters end in Tint, which decides whether the object can be
 * coloured. Hex texts go through ColorUtils.HexToColor first, which throws on a malformed one. The
 * material setters write only to the property block they are given; nothing here hands that block
 * to a renderer.
 */
using Engine;
using Engine.UI;

namespace KZ;

public static partial class EngineUtils
{
    /// <summary>Anything but an image or a label stays unchanged.</summary>
    public static void SetImageOrTextColor(EngineObject? obj, float r, float g, float b, float a) => Tint(obj, new(r, g, b, a));

    /// <summary>
    /// The text is parsed before the object is looked at, so a malformed one throws even when obj
    /// is null.
    /// </summary>
    public static void SetImageOrTextHexColor(EngineObject? obj, string hex) => Tint(obj, ColorUtils.HexToColor(hex));

    /// <summary>
    /// Writes back a copy with one sprite changed, which keeps the button's other sprites.
    /// </summary>
    public static void SetButtonPressedSprite(Button button, Sprite? sprite) => button.Sprites = button.Sprites with { pressed = sprite };

    public static void SetMaterialPropertyInt(PropertyBlock block, int propertyId, int value) => block.SetInt(propertyId, value);

    public static void SetMaterialPropertyFloat(PropertyBlock block, int propertyId, float value) => block.SetFloat(propertyId, value);

    public static void SetMaterialPropertyVector(PropertyBlock block, int propertyId, float x, float y, float z, float w) =>
        block.SetVector(propertyId, new(x, y, z, w));

    public static void SetMaterialPropertyColor(PropertyBlock block, int propertyId, float r, float g, float b, float a) =>
        block.SetColor(propertyId, new(r, g, b, a));

    public static void SetMaterialPropertyHexColor(PropertyBlock block, int propertyId, string hex) =>
        block.SetColor(propertyId, ColorUtils.HexToColor(hex));

    /// <summary>The block keeps its texture when the path can't be loaded.</summary>
    public static void SetMaterialPropertyTexture(PropertyBlock block, int propertyId, string? texturePath)
    {
        if (string.IsNullOrEmpty(texturePath)) return;
        if (ResourcesLoad.LoadObject(texturePath, typeof(Texture)) is Texture texture) block.SetTexture(propertyId, texture);
    }

    /// <summary>An unknown name means the last layer.</summary>
    public static void SetLightCullingMask(Light light, string layerName) => light.CullingMask = 1 << Layers.Find(layerName);

    public static void PlayTween(SceneObject go, string id) => Tweens.Restart(go, id);

    public static void RewindTween(SceneObject go) => Tweens.Rewind(go);

    static void Tint(EngineObject? obj, Color color)
    {
        // The pattern groups as obj is (Image or Label), so the cast is reached only for those two
        // types.
        if (obj && obj is Image or Label) ((Graphic)obj).Color = color;
    }
}
