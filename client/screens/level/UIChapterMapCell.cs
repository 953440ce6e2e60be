using Engine;
using Engine.UI;

namespace KZ;

/// <summary>A node on the map of a chapter.</summary>
public sealed class UIChapterMapCell : UIBaseCell
{
    const float ReachableScale = 1.5f, ReachedScale = 0.5f;

    public Image icon = null!;

    /// <summary>The size of a grid cell, within which the node is moved at random, and the margin around the cell.</summary>
    public int width, height, border;

    RectTransform _rect = null!;
    Button _button = null!;

    /// <summary>Called by the template's button.</summary>
    [Message] public void OnClickCell() => SendUp("SelectNode", data);

    protected override void OnInit()
    {
        base.OnInit();
        _rect = Get<RectTransform>()!;
        _button = Get<Button>()!;
    }

    protected override void UpdateView()
    {
        base.UpdateView();
        if (data is not KZGameChapterNode node) return;
        icon.Sprite = ResourcesLoad.LoadObject(node.sdNodeType?.Icon, typeof(Sprite)) as Sprite;
        icon.TakeNativeSize();
        _rect.AnchoredPosition = GetCellPosition(node);
        _button.Interactable = node.eState == KZGameChapterNode.NodeState.Reachable;
        float scale = node.eState switch
        {
            KZGameChapterNode.NodeState.Reachable => ReachableScale,
            KZGameChapterNode.NodeState.Reached => ReachedScale,
            _ => 1,
        };
        _rect.LocalScale = new(scale, scale, 1);
    }

    /// <summary>
    /// Places the node on the map and returns its position. The layers are stacked around the middle. Each call moves the node by another
    /// random offset, except for a boss.
    /// </summary>
    Vector2 GetCellPosition(KZGameChapterNode node)
    {
        var stage = KZGameStageManager.getInstance.curStage!;
        int x = PlaceInRow(node.iNodeIndex, stage.curChapter![node.iLayerIndex].Count, width + 2 * border);
        int y = PlaceInRow(node.iLayerIndex, stage.iLayerDepth, height + 2 * border);
        if (node.eType <= KZGameChapterNode.NodeType.Story)
        {
            var random = KZElementRandom.mtRandom;
            long before = random.Draws;
            int right = RandomHelper.MTRandomInt(0, width, random) - width / 2;
            int up = RandomHelper.MTRandomInt(0, height, random) - height / 2;
            if (Log.Passes(LogKind.Log)) Logger.LogLine($"Draw {before}: the map view moves {node.eType} {node.iLayerIndex}/{node.iNodeIndex} by {right}, {up}");
            x += right;
            y += up;
        }
        return node.anchoredPosition = new(x, y);
    }

    /// <summary>The middle of a place in a row that is centred on 0.</summary>
    static int PlaceInRow(int index, int count, int step) => (index - count / 2) * step + (count % 2 == 0 ? step / 2 : 0);
}
