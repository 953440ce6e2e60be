using System;
using Engine;
using Engine.UI;
using static Engine.RectTransform;

namespace Veltra.Framework;

/// <summary>
/// A scroll view that fills itself with cells, which may differ in size, and reuses those that leave the view. It does nothing until its
/// callbacks are set and <see cref="Init"/> is called. The cells' pivots have to be at their top left corner. Screens use
/// <see cref="KZ.UIBaseList"/> or one of the lists in its folder.
/// </summary>
public partial class UITableView : ScrollView
{
    public delegate void OnShowCellDelegate(int idx, SceneObject go);
    public delegate void OnHideCellDelegate(int idx, SceneObject go);
    public delegate int NumOfCellDelegate();
    public delegate void OnCreateCellDelegate(SceneObject go);

    /// <summary>The template of the cells.</summary>
    public SceneObject? m_Cell;

    /// <summary>The gaps before the first cell, after the last one, and between cells.</summary>
    public int m_HeadPadding = 10, m_FootPadding = 10, m_Padding = 10;

    /// <summary>How many cells are kept shown, in view or not. 0 keeps only those in view.</summary>
    public uint m_Cache;

    OnShowCellDelegate? _onShowCell;
    OnHideCellDelegate? _onHideCell;
    NumOfCellDelegate? _numOfCell;
    OnCreateCellDelegate? _onCreateCell;
    bool _inited;

    public SceneObject? Cell { set => m_Cell = value; }
    public int HeadPadding { set => m_HeadPadding = value; }
    public int FootPadding { set => m_FootPadding = value; }
    public int Padding { set => m_Padding = value; }
    public uint Cache { set => m_Cache = value; }

    public void SetNumOfCellDelegate(NumOfCellDelegate? callback) => _numOfCell = callback;
    public void SetOnShowCellDelegate(OnShowCellDelegate? callback) => _onShowCell = callback;
    public void SetOnHideCellDelegate(OnHideCellDelegate? callback) => _onHideCell = callback;
    public void SetOnCreateCellDelegate(OnCreateCellDelegate? callback) => _onCreateCell = callback;

    public int GetNumCell() => _numOfCell?.Invoke() ?? 0;

    /// <summary>Shows the first cells.</summary>
    public void Init()
    {
        if (!m_Cell)
        {
            Log.Error("cell is null");
            return;
        }
        if (!Content || !Viewport || Content.Parent != Viewport)
        {
            Log.Error("should set content and viewport ,and viewport is content parent");
            return;
        }
        if (_inited) return;
        Content.Pivot = Content.AnchorMin = Content.AnchorMax = new(0, 1);
        Content.SizeDelta = Viewport.Rect.Size;
        Content.AnchoredPosition = default;
        m_Cell.SetActive(false);
        var end = 0f;
        for (var idx = 0; idx < GetNumCell() && (idx < m_Cache || end <= ContentLength); idx++)
        {
            var cell = TakeCell(idx);
            SetStart(cell, end + (idx == 0 ? m_HeadPadding : m_Padding));
            _showList.Add(cell);
            end = EndOf(cell);
        }
        ContentLength = MathF.Max(end + m_FootPadding, ContentLength);
        if (Vertical) Horizontal = false;
        _inited = true;
    }

    /// <summary>Goes back to the first item.</summary>
    public void ResetTableView()
    {
        MakeSpare(0);
        _numHeadHide = 0;
        if (Content) Content.AnchoredPosition = default;
        _inited = false;
        Init();
    }

    /// <summary>Has to be called when an item was inserted.</summary>
    public void Insert(int idx)
    {
        if (idx < _numHeadHide) _numHeadHide++;
        else if (IsShown(idx))
        {
            UpdateCellIdx(idx);
            RefillFrom(idx - _numHeadHide + 1);
        }
    }

    /// <summary>Has to be called when an item was removed.</summary>
    public void RemoveAt(int idx)
    {
        if (idx < _numHeadHide) _numHeadHide--;
        else if (IsShown(idx))
        {
            // The next item takes its place, if there is one.
            var isLast = idx >= GetNumCell();
            if (!isLast) UpdateCellIdx(idx);
            RefillFrom(idx - _numHeadHide + (isLast ? 0 : 1));
        }
        // The removed item may leave room before the first cell or behind the last.
        if (_showList.Count == 0) return;
        if (_numHeadHide == 0) MoveFirstToHead();
        else EndBehindLast();
    }

    /// <summary>Shows an item again that has changed.</summary>
    public void UpdateCellIdx(int idx)
    {
        if (IsShown(idx)) _onShowCell?.Invoke(idx, _showList[idx - _numHeadHide]);
    }

    /// <summary>Destroys all cells.</summary>
    public void Clear()
    {
        MakeSpare(0);
        foreach (var cell in _unusedCells) SceneObject.DestroyNow(cell);
        _unusedCells.Clear();
        _numHeadHide = 0;
        if (Content && Viewport)
        {
            Content.AnchoredPosition = default;
            Content.SizeDelta = Viewport.SizeDelta;
        }
        _inited = false;
    }

    protected override void FrameStep()
    {
        base.FrameStep();
        if (!_inited) return;
        HideCells();
        CreateCells();
        Movement = IsPulled() ? MovementType.Elastic : MovementType.Unrestricted;
    }

    /// <summary>
    /// Whether the list is pulled past its first or last item. Elsewhere it has no limits: those of the scroll view only know the cells
    /// that have been shown so far.
    /// </summary>
    bool IsPulled() =>
        _showList.Count == 0
        || _numHeadHide == 0 && StartOf(_showList[0]) - Scrolled > m_HeadPadding
        || _numHeadHide + _showList.Count >= GetNumCell() && EndOf(_showList[^1]) - Scrolled < ViewLength - m_FootPadding;
}
