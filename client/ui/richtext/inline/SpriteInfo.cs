using Engine;

namespace EmojiUI;

/// <summary>One frame of a picture.</summary>
public sealed class SpriteInfo
{
    public Sprite? sprite;
    public string tag = "";

    /// <summary>The corners in the atlas's texture: upper left, upper right, lower right, lower left.</summary>
    public Vector2[] uv = [];
}
