using Engine;

namespace EmojiUI;

/// <summary>A picture in a text: what it shows, and where.</summary>
sealed class SpriteTagInfo
{
    public string Tag { get; set; } = "";

    /// <summary>The number of the atlas, as the tag gives it.</summary>
    public int ID { get; set; }

    public Vector2 Size { get; set; }

    /// <summary>The first of the characters that leave room for it, and how many there are.</summary>
    public int First { get; set; }
    public int FillCnt { get; set; }

    /// <summary>Its corners in the space of the label, in the order of <see cref="SpriteInfo.uv"/>.</summary>
    public Vector3[] pos { get; } = new Vector3[4];

    /// <summary>Set when it lies outside the label or was cut off with the text.</summary>
    public bool ignore { get; set; }

    public void Fill(Vector2 center)
    {
        var half = Size / 2;
        pos[0] = new(center.x - half.x, center.y + half.y, 0);
        pos[1] = new(center.x + half.x, center.y + half.y, 0);
        pos[2] = new(center.x + half.x, center.y - half.y, 0);
        pos[3] = new(center.x - half.x, center.y - half.y, 0);
    }
}
