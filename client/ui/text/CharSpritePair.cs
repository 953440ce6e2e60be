using Engine;

namespace KZ;

/// <summary>The picture of one character.</summary>
public sealed class CharSpritePair
{
    /// <summary>Only its first character is used.</summary>
    public string letterChar = "";

    public Sprite? letterSprite;
}
