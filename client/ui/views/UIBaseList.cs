using System;
using System.Collections;
using System.Collections.Generic;
using Engine;
using Engine.UI;
using Veltra.Framework;

namespace KZ;

/// <summary>Shows an array with one cell from its pool for each datum. Until it redraws, the cells show the data that it had before.</summary>
public class UIBaseList : UIBaseView
{
    /// <summary>Needs an object of its own, which is switched off to hide the spare cells.</summary>
    public UISimpleObjectPool objectPool = null!;

    public Transform contentPanel = null!;

    /// <summary>How many of the content's first children are no cells, such as headings.</summary>
    public int fixedChildCount;

    /// <summary>What <see cref="SetPos"/> moves.</summary>
    public ScrollView? scrollrect;

    protected object?[]? _datas;

    /// <summary>In the order of the data; none stands for an object without a <see cref="UIBaseCell"/>.</summary>
    protected readonly List<UIBaseCell?> _cells = [];

    /// <summary>A cell is being made or taken back, and its hooks may call the list.</summary>
    bool _isAtCell;

    public object?[]? datas
    {
        get => _datas;
        set => SetData(value);
    }

    int CellCount => contentPanel.ChildCount - fixedChildCount;

    /// <summary>This is the form that a script's table takes, so an empty table clears the list.</summary>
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

    /// <summary>Appends the data and makes their cells inside the call. The other cells stay as they are.</summary>
    public void PushData(object?[]? datas)
    {
        if (datas is null) return;
        _datas = [.. _datas ?? [], .. datas];
        OnDataChanged();
        // Before a rebuild the old cells may outnumber the data; that rebuild makes what is left out here.
        AddCells(Math.Max(CellCount, 0), datas.Length);
    }

    public void PushData(List<object?>? datas) => PushData(datas?.ToArray());

    public void PushCell(object? data) => PushData(new[] { data });

    /// <summary>Has every cell drawn anew with the datum that it holds.</summary>
    public void Refresh()
    {
        for (var i = 0; i < _datas?.Length; i++) RefreshCell(i);
    }

    public void RefreshCell(int index)
    {
        if (CellAt(index) is var cell && cell) cell.RefreshCell();
    }

    /// <summary>Changes the cell alone: the next rebuild shows the list's own datum again.</summary>
    public void RefreshCell(int index, object? data)
    {
        if (CellAt(index) is var cell && cell) (cell.data, cell.index) = (data, index);
    }

    /// <summary>Rebuilds inside the call. The cells themselves are drawn in their next step.</summary>
    public void ForceUpdateView() => UpdateView();

    public void AddCells() => AddCells(0, _datas?.Length ?? 0);

    public void RemoveCells()
    {
        if (!MayChangeCells()) return;
        _cells.Clear();
        while (CellCount > 0) DeleteCell(fixedChildCount);
    }

    /// <param name="index">Of the datum.</param>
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
            if (cell) Assign(cell, datum, index);
            return cell;
        }
        finally { _isAtCell = false; }
    }

    /// <param name="index">Of the child, the fixed ones counted.</param>
    public void DeleteCell(int index)
    {
        if (!MayChangeCells()) return;
        _isAtCell = true;
        try
        {
            var child = contentPanel.GetChild(index).Object;
            if (child.Get<UIBaseCell>() is var cell && cell) Assign(cell, null, 0);
            objectPool.ReturnObject(child);
        }
        finally { _isAtCell = false; }
    }

    /// <summary>Scrolls at the end of the frame, when the content has its size: 1 is the top or the right end, 0 the other one.</summary>
    public void SetPos(float v)
    {
        if (scrollrect) Run(ScrollAtFrameEnd(v));
    }

    public virtual void OnDataChanged() { }

    protected override void OnPreInit() => objectPool.Object.SetActive(false);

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

    /// <summary>Not for the hooks of a cell that is coming or going: each new cell would run them again, without end. They only mark the list.</summary>
    bool MayChangeCells()
    {
        if (_isAtCell) InvalidView();
        return !_isAtCell;
    }

    /// <summary>A cell that fails at being recycled would stay first in line and stop every rebuild from then on.</summary>
    static void Assign(UIBaseCell cell, object? datum, int index)
    {
        try { cell.data = datum; }
        catch (Exception e) { Log.Exception(e, $"{GOUtil.GetAllPath(cell ? cell.Object : null)}: {cell.GetType().Name}"); }
        cell.index = index;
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
