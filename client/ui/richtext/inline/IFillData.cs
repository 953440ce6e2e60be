using Engine;

namespace EmojiUI;

/// <summary>A tag of an <see cref="InlineText"/>, with the picture that is drawn in its place.</summary>
interface IFillData
{
    string Tag { get; }

    /// <summary>The number of the atlas, as the tag gives it.</summary>
    int ID { get; }

    /// <summary>The picture's corners in the space of the label, in the order of <see cref="SpriteInfo.uv"/>.</summary>
    Vector3[] pos { get; set; }

    /// <summary>The same corners in the atlas's texture.</summary>
    Vector2[] uv { get; set; }

    /// <summary>Set when it lies outside the label or was cut off with the text.</summary>
    bool ignore { get; set; }

    /// <summary>Places the picture in the middle between two corners of its room: the upper left and the lower right one.</summary>
    /// <returns>Always -1.</returns>
    int Fill(Vector3 start, Vector3 end);

    /// <summary>How many characters leave room for it.</summary>
    int GetFillCnt();

    /// <summary>The last vertex of the last one of them.</summary>
    int GetPositionIdx();

    /// <summary>How many tags precede it in the text.</summary>
    int GetTagIndex();
}
