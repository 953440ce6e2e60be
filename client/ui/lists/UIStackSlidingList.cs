using System;
using Engine;

namespace KZ;

/// <summary>
/// A row of items that pile up like cards at both edges of a band. They follow the content that the user slides, but don't lie in it: the
/// cells hang beside it, under no layout group. The content stops once nothing is left to uncover.
/// </summary>
public sealed class UIStackSlidingList : UIBaseList
{
    /// <summary>What the user slides.</summary>
    public SceneObject ContentTrans = null!;

    public float ItemLen, ItemSpace;

    /// <summary>The edges of the band, in the space of the cells' parent.</summary>
    public float minValue, maxValue;

    /// <summary>The offset between piled items.</summary>
    public float spaceValue;

    /// <summary>Where the content was when the layout began.</summary>
    Vector3 contentBeginPos;

    float lastContentX, curContentX;
    int itemCount, leftStackCount, rightStackCount;
    bool isBegin = true, _isRebuilt;

    protected override void FrameStep()
    {
        base.FrameStep();
        if (_cells.Count == 0 || !ContentTrans) return;
        if (_isRebuilt || itemCount != _cells.Count) SetBeginStatus();
        curContentX = ContentTrans.Transform.LocalPosition.x;
        if (curContentX == lastContentX) return;
        GetLeftAndRighterCount();
        if ((curContentX < lastContentX ? rightStackCount : leftStackCount) > 0) CanMoveContent();
        else CanNotMoveContent();
        lastContentX = curContentX;
    }

    protected override void OnInit()
    {
        base.OnInit();
        this.HasPart(ContentTrans);
    }

    protected override void UpdateView()
    {
        base.UpdateView();
        _isRebuilt = true;
    }

    void SetBeginStatus()
    {
        contentBeginPos = ContentTrans.Transform.LocalPosition;
        lastContentX = curContentX = contentBeginPos.x;
        itemCount = _cells.Count;
        GetLeftAndRighterCount();
        CanMoveContent();
        isBegin = _isRebuilt = false;
    }

    void GetLeftAndRighterCount()
    {
        leftStackCount = rightStackCount = 0;
        for (var i = 0; i < itemCount; i++)
        {
            if (NaturalX(i) <= GetIndexMinValue(i)) leftStackCount++;
            else if (NaturalX(i) >= GetIndexMaxValue(i)) rightStackCount++;
        }
    }

    void CanMoveContent()
    {
        for (var i = 0; i < itemCount; i++) GetItemPositionXByIndex(i);
    }

    void CanNotMoveContent()
    {
        ContentTrans.Transform.LocalPosition = contentBeginPos with { x = lastContentX };
        curContentX = lastContentX;
    }

    /// <summary>Places an item, and draws it over those that lie beneath it.</summary>
    void GetItemPositionXByIndex(int index)
    {
        var cell = _cells[index];
        if (!cell) return;
        var item = cell.Transform;
        var x = NaturalX(index);
        if (x <= minValue + ItemLen) item.SiblingIndex = fixedChildCount + index;
        else if (x >= maxValue - 2 * ItemLen) item.SiblingIndex = fixedChildCount + itemCount - index;
        if (x <= GetIndexMinValue(index))
        {
            // Items that begin left of the band stay there until the content moves.
            if (!isBegin) x = minValue + spaceValue * PlaceInPile(index, leftStackCount);
        }
        else if (x >= GetIndexMaxValue(index))
            x = maxValue - spaceValue * PlaceInPile(itemCount - 1 - index, rightStackCount);
        item.LocalPosition = item.LocalPosition with { x = x };
    }

    /// <summary>The threshold at which an item joins the left pile.</summary>
    float GetIndexMinValue(int index) => minValue + Math.Min(index, 2) * spaceValue;

    float GetIndexMaxValue(int index) => maxValue - Math.Min(itemCount - 1 - index, 2) * spaceValue;

    /// <summary>Where an item would be without the piles.</summary>
    float NaturalX(int index) => curContentX + (ItemLen + ItemSpace) * index;

    /// <summary>
    /// How many offsets an item lies from the edge. In a pile of more than three, only the two that joined last stand out.
    /// </summary>
    /// <param name="fromEdge">The item's number, counted from the edge.</param>
    static int PlaceInPile(int fromEdge, int pile) => pile > 3 ? Math.Max(fromEdge + 3 - pile, 0) : fromEdge;
}
