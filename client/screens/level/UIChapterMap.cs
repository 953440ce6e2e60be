using System;
using System.Collections;
using Engine;

namespace KZ;

/// <summary>The map of a chapter, on which the player picks the next node. It closes when a node is chosen.</summary>
public sealed class UIChapterMap : UIBaseView
{
    /// <summary>A list of <see cref="UIChapterMapCell"/>.</summary>
    public UIBaseList nodeList = null!;

    /// <summary>A list of <see cref="UIChapterMapLine"/>.</summary>
    public UIBaseList lineList = null!;

    KZGameChapter? _chapter;
    Action<KZGameChapterNode?>? _onClickNodeDelegate;

    /// <summary>Must be called in the frame in which the view is created: only its first redraw draws the map.</summary>
    public void Set(KZGameChapter? chapter, Action<KZGameChapterNode?>? clickNodeCallback)
    {
        _chapter = chapter;
        _onClickNodeDelegate = clickNodeCallback;
    }

    /// <summary>Sent by the cells. Only the first choice has an effect.</summary>
    [Message]
    public void SelectNode(object? value)
    {
        var choose = _onClickNodeDelegate;
        _onClickNodeDelegate = null;
        choose?.Invoke(value as KZGameChapterNode);
        EngineUtils.DestroyGameObject(this ? Object : null);
    }

    protected override void UpdateView()
    {
        base.UpdateView();
        if (_chapter is not null) Run(DrawMap(_chapter));
    }

    /// <summary>The lines are drawn two frames later, because the cells place the nodes when they are first drawn.</summary>
    IEnumerator DrawMap(KZGameChapter chapter)
    {
        nodeList.datas = [.. chapter.allNodes];
        yield return null;
        yield return null;
        lineList.datas = [.. chapter.allLinks.ConvertAll<object?>(static link =>
            new KZChapterMapLineInfo(link.From.anchoredPosition, link.To.anchoredPosition))];
    }
}
