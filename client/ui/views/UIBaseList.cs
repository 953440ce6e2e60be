using System;
using System.Collections;
using System.Collections.Generic;
using Engine;
using Engine.UI;
using Veltra.Framework;

namespace KZ;

/// <summary>
/// Shows an array with one pooled cell for each item. After a change the cells show the old items until the list redraws.
/// </summary>
public class UIBaseList : UIBaseView
{
    /// <summary>Needs its own object, which is switched off to hide the spare cells.</summary>
    public UISimpleObjectPool objectPool = null!;

    public Transform contentPanel = null!;

    /// <summary>The number of leading children of the content that are not cells, such as headings.</summary>
    public int fixedChildCount;

    /// <summary>The scroll view that <see cref="SetPos"/> moves.</summary>
    public ScrollView? scrollrect;

    protected object?[]? _datas;

    /// <summary>In the order of the data; null for an object without a <see cref="UIBaseCell"/>.</summary>
    protected readonly List<UIBaseCell?> _cells = [];

    /// <summary>True while a cell is being created or recycled; its hooks may call back into the list.</summary>
    bool _isAtCell;

    public object?[]? datas
    {
        get => _datas;
        set => SetData(value);
    }

    int CellCount => contentPanel ? contentPanel.ChildCount - fixedChildCount : 0;

    /// <summary>A script's table binds to this overload, so an empty table clears the list.</summary>
    public void SetData(object?[]? datas)
    {
        _datas = datas;
        OnDataChanged();
        InvalidView();
    }

    /// <summary>Unlike an empty array, an empty list changes nothing.</summary>
    public void SetData(List<object?>? datas)
    {
        if (datas is { Count: > 0 }) SetData(datas.ToArray());
    }

    public void Clear() => datas = null;

    /// <summary>Appends the items and creates their cells at once. The other cells stay as they are.</summary>
    public void PushData(object?[]? datas)
    {
        if (datas is null) return;
        _datas = [.. _datas ?? [], .. datas];
        OnDataChanged();
        // While a rebuild is pending, the old cells may outnumber the items; the rebuild then creates the cells skipped here.
        AddCells(Math.Max(CellCount, 0), datas.Length);
    }

    public void PushData(List<object?>? datas) => PushData(datas?.ToArray());

    public void PushCell(object? data) => PushData(new[] { data });

    /// <summary>Marks every cell for a redraw with the item that it holds.</summary>
    public void Refresh()
    {
        for (var i = 0; i < _datas?.Length; i++) RefreshCell(i);
    }

    public void RefreshCell(int index)
    {
        var cell = CellAt(index);
        if (cell) cell.RefreshCell();
    }

    /// <summary>Changes only the cell: the next rebuild shows the list's own item again.</summary>
    public void RefreshCell(int index, object? data)
    {
        var cell = CellAt(index);
        if (!cell) return;
        cell.data = data;
        cell.index = index;
    }

    /// <summary>Rebuilds the list at once. The cells themselves are drawn in their next step.</summary>
    public void ForceUpdateView() => UpdateView();

    public void AddCells() => AddCells(0, _datas?.Length ?? 0);

    public void RemoveCells()
    {
        if (!MayChangeCells()) return;
        _cells.Clear();
        while (CellCount > 0) DeleteCell(fixedChildCount);
    }

    /// <param name="index">The index of the item.</param>
    public UIBaseCell? CreateCell(int index)
    {
        if (!MayChangeCells()) return null;
        _isAtCell = true;
        try
        {
            var datum = _datas![index];
            var made = objectPool.GetObject(needShow: true);
            made.Transform.SetParent(contentPanel, keepWorld: false);
            var cell = made.Get<UIBaseCell>();
            if (cell) cell.Give(datum, index);
            return cell;
        }
        finally { _isAtCell = false; }
    }

    /// <param name="index">The index of the content's child, counting the fixed children.</param>
    public void DeleteCell(int index)
    {
        if (!MayChangeCells()) return;
        _isAtCell = true;
        try
        {
            var child = contentPanel.GetChild(index).Object;
            var cell = child.Get<UIBaseCell>();
            if (cell) cell.TakeBack();
            objectPool.ReturnObject(child);
        }
        finally { _isAtCell = false; }
    }

    /// <summary>Scrolls at the end of the frame, after the layout. 1 is the top or right end, 0 the bottom or left one.</summary>
    public void SetPos(float v)
    {
        if (scrollrect) Run(ScrollAtFrameEnd(v));
    }

    public virtual void OnDataChanged() { }

    protected override void OnPreInit()
    {
        if (this.HasPart(objectPool) && this.HasPart(contentPanel)) objectPool.Object.SetActive(false);
    }

    protected override void UpdateView()
    {
        base.UpdateView();
        RemoveCells();
        AddCells();
    }

    void AddCells(int first, int count)
    {
        if (!MayChangeCells()) return;
        for (var i = first; i < first + count && i < _datas?.Length; i++) _cells.Add(CreateCell(i));
    }

    /// <summary>
    /// False inside the hooks of a cell that is being created or recycled, where each new cell would run them again without end. The
    /// list is marked for a rebuild instead. Also false while the list has no pool or no content.
    /// </summary>
    bool MayChangeCells()
    {
        if (_isAtCell) InvalidView();
        return !_isAtCell && objectPool && contentPanel;
    }

    UIBaseCell? CellAt(int index) => index >= 0 && index < _cells.Count ? _cells[index] : null;

    IEnumerator ScrollAtFrameEnd(float position)
    {
        yield return Wait.FrameEnd;
        if (!scrollrect) yield break;
        if (scrollrect.Vertical) scrollrect.VerticalNormalizedPosition = position;
        else if (scrollrect.Horizontal) scrollrect.HorizontalNormalizedPosition = position;
    }
}
