/*
 * Holds the picture of one tag; InlineText has Fill set its corners, and EmojiRender sets uv to
 * the current frame.
 */
using Engine;

namespace EmojiUI;

/// <summary>A picture in a text: what it shows, and where.</summary>
sealed class SpriteTagInfo(int positionIdx, int tagIndex, int fillCnt) : IFillData
{
    public required string Tag { get; init; }
    public required int ID { get; init; }
    public required Vector2 Size { get; init; }

    public Vector3[] pos { get; set; } = new Vector3[4];
    public Vector2[] uv { get; set; } = [];
    public bool ignore { get; set; }

    public int GetFillCnt() => fillCnt;
    public int GetPositionIdx() => positionIdx;
    public int GetTagIndex() => tagIndex;

    public int Fill(Vector3 start, Vector3 end)
    {
        // With a Size of 24 by 24, start (0, 30) and end (40, 0), the centre is (20, 15), and the
        // corners run from (8, 27) to (32, 3).
        var center = (start + end) / 2;
        var half = Size / 2;
        pos[0] = center + new Vector3(-half.x, half.y, 0);
        pos[1] = center + new Vector3(half.x, half.y, 0);
        pos[2] = center + new Vector3(half.x, -half.y, 0);
        pos[3] = center + new Vector3(-half.x, -half.y, 0);
        return -1;
    }
}
