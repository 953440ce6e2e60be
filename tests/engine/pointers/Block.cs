using System;
using Engine;
using Engine.UI;

namespace Tests.engine.pointers;

/// <summary>A plain rectangle for the pointer to hit.</summary>
sealed class Block : Graphic
{
    public Texture2D? Picture;
    public Predicate<Vector2>? Test;

    public override Texture? MainTexture => Picture;

    public override bool IsHit(Vector2 screenPoint, Camera? camera) => Test?.Invoke(screenPoint) ?? true;

    /// <summary>Adds a child to the parent, at this distance from the parent's lower left corner.</summary>
    public static Block Add(Component parent, string name, float x, float y, float width, float height, params Type[] parts)
    {
        var block = new SceneObject(name).Add<Block>();
        var rect = block.RectTransform;
        rect.SetParent(parent.Transform, false);
        rect.AnchorMin = rect.AnchorMax = rect.Pivot = default;
        rect.AnchoredPosition = new(x, y);
        rect.SizeDelta = new(width, height);
        foreach (var part in parts) block.Object.Add(part);
        return block;
    }
}
