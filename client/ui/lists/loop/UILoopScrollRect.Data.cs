using System;
using System.Collections;

namespace KZ;

public abstract partial class UILoopScrollRect
{
    protected ArrayList? m_Datas;

    readonly CellGuard _guard = new();

    protected int totalCount => m_Datas?.Count ?? 0;

    /// <summary>Adds items behind the last one. The view is refilled only if it had none.</summary>
    public void AppendData(object?[]? data, bool reverseRefill) => AppendData((IList?)data, reverseRefill);

    /// <summary>A view without data keeps an untyped list itself, and so sees later changes; others are copied.</summary>
    public void AppendData(IList? data, bool reverseRefill)
    {
        if (data is null) return;
        var isFirst = m_Datas is null;
        ListData.Append(ref m_Datas, data);
        if (!isFirst) return;
        if (reverseRefill) ReverseRefillCells(0);
        else RefillCells(0);
    }

    /// <summary>Adds items before the first one. The cells stay as they are until they are refreshed.</summary>
    public void InsertDataAtStart(object?[]? data, bool reverseRefill) => InsertDataAtStart((IList?)data, reverseRefill);

    public void InsertDataAtStart(IList? data, bool reverseRefill)
    {
        if (data is null) return;
        if (m_Datas is null) m_Datas = ListData.Take(data);
        else m_Datas.InsertRange(0, data);
    }

    /// <summary>Replaces the data and keeps the position.</summary>
    public void RefreshData(object?[]? data) => RefreshData((IList?)data);

    public void RefreshData(IList? data)
    {
        if (data is null) return;
        m_Datas = ListData.Take(data);
        RefreshCells();
    }

    public void RefreshOneData(int index, object? datum)
    {
        if (index < 0 || index >= totalCount) return;
        m_Datas![index] = datum;
        RefreshCells();
    }

    /// <summary>Gives every cell its item again.</summary>
    public void RefreshCells()
    {
        if (!content || _guard.Postpones(RefreshCells, !ActiveAndEnabled)) return;
        Fill(cellTypeStart);
    }

    /// <summary>Shows the items from an index on, which counts from the end if the direction is reversed.</summary>
    public void RefillCells(int startIndex)
    {
        if (!content || _guard.Postpones(() => RefillCells(startIndex))) return;
        StopMovement();
        Fill(reverseDirection ? totalCount - startIndex : startIndex);
        ResetPosition();
    }

    /// <summary>
    /// Gives the cells the items before an index, which counts from the end unless the direction is reversed, and returns the cells that
    /// are left over at the start.
    /// </summary>
    public void ReverseRefillCells(int endIndex)
    {
        if (!content || _guard.Postpones(() => ReverseRefillCells(endIndex))) return;
        StopMovement();
        cellTypeStart = cellTypeEnd = Math.Clamp(reverseDirection ? endIndex : totalCount - endIndex, 0, totalCount);
        for (var i = CellCount - 1; i >= 0; i--)
        {
            if (cellTypeStart > 0) UpdateNewCell(content.GetChild(i), --cellTypeStart);
            else ReturnObjectAndSendMessage(content.GetChild(i));
        }
        // A window that began inside a line could never reach the items before that.
        for (; CellCount > 0 && cellTypeStart % contentConstraintCount != 0; cellTypeStart++)
            ReturnObjectAndSendMessage(content.GetChild(0));
        LayOut();
        ResetPosition();
    }

    /// <summary>Adds lines at the end, or at the start, until the content is as long as the view.</summary>
    public void RefillBounds(bool reverseRefill)
    {
        if (!content || _guard.Postpones(() => RefillBounds(reverseRefill))) return;
        while (AddNewCell(reverseRefill) > 0)
            if (GetDimension(GetBounds().Size) >= GetDimension(View.Rect.Size)) break;
    }

    /// <summary>Drops the data and returns all cells to the pool.</summary>
    public void ClearCells()
    {
        m_Datas = null;
        ReturnCells();
    }

    void ReturnCells()
    {
        if (!content || _guard.Postpones(ReturnCells)) return;
        cellTypeStart = cellTypeEnd = 0;
        _fullLength = float.NaN;
        for (var i = CellCount - 1; i >= 0; i--) ReturnObjectAndSendMessage(content.GetChild(i));
        LayOut();
    }

    void ResetPosition()
    {
        var position = content!.AnchoredPosition;
        content.AnchoredPosition = directionSign < 0 ? position with { y = 0 } : position with { x = 0 };
        _framesAtEnd = 0;
        _fullLength = float.NaN;
    }
}
