using System.Collections.Generic;

namespace EmojiUI;

/// <summary>A picture, or the frames of a moving one.</summary>
public sealed class SpriteInfoGroup
{
    /// <summary>Its name in tags. Of several atlases with the same name, the last one is used.</summary>
    public string tag = "";

    public float width = 1;

    /// <summary>The longest edge, in the units of the label.</summary>
    public float size = 24;

    public float x, y;
    public List<SpriteInfo> spritegroups = [];
}
