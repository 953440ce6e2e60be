using System;
using Engine;
using Engine.UI;
using static Engine.RectTransform;

namespace KZ;

public abstract partial class UILoopScrollRect
{
    /// <summary>The window: the first item that has a cell, and the one behind the last. Cells are the content's first children.</summary>
    protected int cellTypeStart, cellTypeEnd;

    float m_ContentSpacing = -1;
    GridLayout? m_GridLayout;
    int m_ContentConstraintCount;

    /// <summary>The length of a content that didn't grow with its last line. Until it changes, no line is added.</summary>
    float _fullLength = float.NaN;
    bool _hasComplained;

    /// <summary>The content's last child while it isn't a cell.</summary>
    private protected virtual Transform? LastNonCell => null;

    /// <summary>The gap between two lines. Read once, like <see cref="contentConstraintCount"/>.</summary>
    protected float contentSpacing
    {
        get
        {
            if (m_ContentSpacing >= 0) return m_ContentSpacing;
            m_ContentSpacing = 0;
            if (!content) return 0;
            var line = content.Object.Get<LineLayout>();
            if (line) m_ContentSpacing = line.Spacing;
            m_GridLayout = content.Object.Get<GridLayout>();
            if (m_GridLayout) m_ContentSpacing = GetDimension(m_GridLayout.Spacing);
            return m_ContentSpacing;
        }
    }

    /// <summary>The number of cells in a line.</summary>
    protected int contentConstraintCount
    {
        get
        {
            if (m_ContentConstraintCount > 0) return m_ContentConstraintCount;
            var grid = content ? content.Object.Get<GridLayout>() : null;
            if (grid && grid.Limit == GridLayout.Constraint.Flexible)
                Log.Warning("[UILoopScrollRect] flexible not supported yet");
            return m_ContentConstraintCount = grid ? grid.Count : 1;
        }
    }

    float ContentLength => GetDimension(content!.Rect.Size);

    int CellCount => content!.ChildCount - (LastNonCell ? 1 : 0);

    /// <summary>The distance from a line with this cell to the next one.</summary>
    protected virtual float GetSize(RectTransform item)
    {
        // Also finds the grid.
        var spacing = contentSpacing;
        return spacing + GetDimension(m_GridLayout ? m_GridLayout.CellSize : item.Rect.Size);
    }

    protected virtual SceneObject GetFromPool(int index) => objectPool!.GetObject(needShow: true);

    protected float AddNewCell(bool reverseRefill) => reverseRefill ? NewCellAtStart() : NewCellAtEnd();

    /// <summary>Adds a line behind the last one, or fills that up. Returns its size, or 0 if nothing was added.</summary>
    protected float NewCellAtEnd()
    {
        if (!CanAdd || totalCount == 0) return 0;
        var first = CellCount;
        // An empty window begins with a whole line, since the items before it in that line could never be reached.
        if (first == 0)
        {
            cellTypeStart = Math.Min(cellTypeEnd, totalCount - 1) / contentConstraintCount * contentConstraintCount;
            cellTypeEnd = cellTypeStart;
        }
        if (cellTypeEnd >= totalCount) return 0;
        var count = contentConstraintCount - first % contentConstraintCount;
        for (var i = 0; i < count && cellTypeEnd < totalCount; i++) InstantiateNextCell(cellTypeEnd++);
        var size = LayOutNewLine(first);
        if (reverseDirection) Compensate(-size);
        return size;
    }

    /// <summary>The same before the first line. A window that begins inside a line can't reach the items before that.</summary>
    protected float NewCellAtStart()
    {
        // In a grid that is filled from its end, the last line may be a short one.
        var rest = content && CellCount == 0 ? cellTypeStart % contentConstraintCount : 0;
        var count = rest > 0 ? rest : contentConstraintCount;
        if (!CanAdd || cellTypeStart - count < 0) return 0;
        for (var i = 0; i < count; i++) InstantiateNextCell(--cellTypeStart).SiblingIndex = 0;
        var size = LayOutNewLine(0);
        if (!reverseDirection) Compensate(size);
        return size;
    }

    /// <summary>Takes the last line away, unless the first one has a cell. Returns its size, or 0.</summary>
    protected float DeleteCellAtEnd()
    {
        if (cellTypeStart < contentConstraintCount) return 0;
        var size = 0f;
        for (var i = 0; i < contentConstraintCount && CellCount > 0; i++)
        {
            size = MathF.Max(size, ReturnCell(CellCount - 1));
            cellTypeEnd--;
            if (cellTypeEnd % contentConstraintCount == 0) break;
        }
        LayOut();
        KeepRoomFor(size);
        if (reverseDirection) Compensate(size);
        return size;
    }

    /// <summary>Takes the first line away, unless the window has reached the end without a line being added there.</summary>
    protected float DeleteCellAtStart(bool isAddToEnd)
    {
        if (cellTypeEnd >= totalCount - 1 && !isAddToEnd) return 0;
        var size = 0f;
        for (var i = 0; i < contentConstraintCount && CellCount > 0; i++)
        {
            size = MathF.Max(size, ReturnCell(0));
            cellTypeStart++;
        }
        LayOut();
        KeepRoomFor(size);
        if (!reverseDirection) Compensate(-size);
        return size;
    }

    /// <summary>Measures view and content, and adds and takes away lines until the view is covered.</summary>
    private protected void UpdateBounds(bool updateCells)
    {
        m_ViewBounds = View.Rect;
        if (!content) return;
        m_ContentBounds = GetBounds();
        if (updateCells && ActiveAndEnabled && !_guard.IsAtCell)
        {
            SkipLines();
            // The last line may have been a short one until items were added behind it.
            if (CellCount % contentConstraintCount != 0) NewCellAtEnd();
            while (UpdateCells(m_ViewBounds, m_ContentBounds))
                if (Beyond(m_ViewBounds, m_ContentBounds) is { Start: >= 0, End: >= 0 }) break;
        }
        var padded = ScrollMotion.Pad(m_ViewBounds, m_ContentBounds, content.Pivot);
        // Along the list, content that lacks cells still has to show that it doesn't fill the view.
        if (HasAllCells) m_ContentBounds = padded;
        else if (Along == Axis.Horizontal) m_ContentBounds = m_ContentBounds with { y = padded.y, height = padded.height };
        else m_ContentBounds = m_ContentBounds with { x = padded.x, width = padded.width };
    }

    private protected Rect GetBounds() => content ? ScrollMotion.BoxOf(content, View) : default;

    /// <summary>How far the content reaches beyond the view's start and end.</summary>
    private protected (float Start, float End) Beyond(Rect view, Rect content) => Along == Axis.Horizontal
        ? (view.x - content.x, content.XMax - view.XMax)
        : (content.YMax - view.YMax, view.y - content.y);

    bool CanAdd => ActiveAndEnabled && content && objectPool && objectPool.prefab && ContentLength != _fullLength;

    /// <summary>Whether the ends of the content are those of the list.</summary>
    bool HasAllCells => cellTypeStart < contentConstraintCount && cellTypeEnd >= totalCount || !CanAdd;

    RectTransform InstantiateNextCell(int index)
    {
        RectTransform cell;
        _guard.IsAtCell = true;
        try
        {
            var made = GetFromPool(index);
            cell = (RectTransform)made.Transform;
            cell.SetParent(content, keepWorld: false);
            var last = LastNonCell;
            if (last) last.SiblingIndex = content!.ChildCount - 1;
            made.SetActive(true);
        }
        finally { _guard.IsAtCell = false; }
        UpdateNewCell(cell, index);
        return cell;
    }

    void UpdateNewCell(Transform item, int index)
    {
        if (index < 0 || index >= totalCount) return;
        var cell = item.Get<UIBaseCell>();
        if (!cell) return;
        _guard.IsAtCell = true;
        cell.Give(m_Datas![index], index);
        _guard.IsAtCell = false;
    }

    /// <summary>Returns the size that the line had with this cell.</summary>
    float ReturnCell(int child)
    {
        var item = (RectTransform)content!.GetChild(child);
        var size = GetSize(item);
        ReturnObjectAndSendMessage(item);
        return size;
    }

    void ReturnObjectAndSendMessage(Transform item)
    {
        _guard.IsAtCell = true;
        try
        {
            item.Send("ScrollCellReturn");
            var cell = item.Get<UIBaseCell>();
            if (cell) cell.TakeBack();
            objectPool!.ReturnObject(item.Object);
        }
        finally { _guard.IsAtCell = false; }
    }

    /// <summary>
    /// Gives the cells the items from an index on, and returns those to the pool for which there are none. From the end of the data on, the
    /// last items are shown.
    /// </summary>
    void Fill(int first)
    {
        first = Math.Max(first, 0);
        if (first >= totalCount)
        {
            var line = contentConstraintCount;
            first = Math.Max(totalCount - CellCount, 0);
            first = Math.Min((first + line - 1) / line * line, totalCount);
        }
        cellTypeStart = cellTypeEnd = first;
        for (var i = 0; i < CellCount;)
        {
            if (cellTypeEnd < totalCount) UpdateNewCell(content!.GetChild(i++), cellTypeEnd++);
            else ReturnObjectAndSendMessage(content!.GetChild(i));
        }
        LayOut();
    }

    /// <summary>Moves the window after content that has left the view, past lines that so never get cells.</summary>
    void SkipLines()
    {
        var length = GetDimension(m_ContentBounds.Size);
        if (CellCount == 0 || !(length > 0)) return;
        var (start, end) = Beyond(m_ViewBounds, m_ContentBounds);
        var gap = start > length && cellTypeEnd < totalCount ? start - length : end > length && cellTypeStart > 0 ? length - end : 0;
        if (gap == 0) return;
        var perLine = length / ((CellCount + contentConstraintCount - 1) / contentConstraintCount);
        var skipped = Math.Truncate((double)gap / perLine) * contentConstraintCount;
        if (skipped == 0) return;
        var old = cellTypeStart;
        Fill((int)Math.Clamp(old + skipped, 0, totalCount));
        Compensate((old - cellTypeStart) / contentConstraintCount * perLine);
    }

    /// <summary>Keeps the other cells where they are on the screen, and a drag or a measured speed undisturbed.</summary>
    void Compensate(float size)
    {
        var way = GetVector(size);
        content!.AnchoredPosition += way;
        m_PrevPosition += way;
        DragStart += way;
        m_ContentBounds = GetBounds();
    }

    /// <summary>
    /// Raises the threshold for a larger line. Also for one that is taken away, which may have grown when it was drawn: the view may need it
    /// back at once.
    /// </summary>
    void KeepRoomFor(float size)
    {
        if (size > threshold) threshold = size * 1.1f;
    }

    /// <summary>Returns the size of the new line, or 0 if no further ones may follow.</summary>
    float LayOutNewLine(int first)
    {
        LayOut();
        var size = 0f;
        for (var i = 0; i < contentConstraintCount && first + i < CellCount; i++)
            size = MathF.Max(size, GetSize((RectTransform)content!.GetChild(first + i)));
        KeepRoomFor(size);
        // Content that isn't as long as its cells would never cover the view, and all items would get cells.
        var length = ContentLength;
        var fits = Fits(LayoutSizes.Preferred(content!, Along)) || Fits(LayoutSizes.Min(content!, Along));
        if (size > 0 && length > size - contentSpacing - Tolerance && fits) return size;
        _fullLength = length;
        if (!_hasComplained) Complain("the content doesn't grow with its cells; it needs a layout group and a fitter, and the cells a size");
        _hasComplained = true;
        return 0;

        bool Fits(float wanted) => MathF.Abs(wanted - length) < Tolerance;
    }

    /// <summary>Places the cells now, since the decisions about further ones depend on it.</summary>
    private protected void LayOut()
    {
        LayoutRebuild.Now(content!);
        m_ContentBounds = GetBounds();
    }
}
