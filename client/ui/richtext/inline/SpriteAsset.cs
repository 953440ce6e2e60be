using System.Collections.Generic;
using Engine;

namespace EmojiUI;

/// <summary>The pictures of one texture that an <see cref="InlineText"/> can show, by the names in its tags.</summary>
public sealed class SpriteAsset : DataAsset
{
    public string AssetName = "";

    /// <summary>The number with which tags begin.</summary>
    public int ID;

    public Texture? texSource;
    public List<SpriteInfoGroup> listSpriteGroup = [];
}
