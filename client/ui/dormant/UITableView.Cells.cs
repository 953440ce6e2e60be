using System;
using System.Collections.Generic;
using Engine;
using Engine.UI;
using static Engine.RectTransform;

namespace Veltra.Framework;

/// <summary>Places along the scroll axis count from the start of the content: downward, or to the right.</summary>
public partial class UITableView
{
    /// <summary>How far the last cell has to be out of view before it is hidden.</summary>
    const float Margin = 10;

    /// <summary>The cells that are shown, in the items' order, and the spare ones.</summary>
    readonly List<SceneObject> _showList = [], _unusedCells = [];

    /// <summary>How many items lie before the first one that is shown.</summary>
    int _numHeadHide;

    Axis ScrollAxis => Vertical ? Axis.Vertical : Axis.Horizontal;

    float ViewLength => LengthOf(Viewport!);

    float ContentLength
    {
        get => LengthOf(Content!);
        set => Content!.SetSize(ScrollAxis, value);
    }

    /// <summary>How far the content has moved.</summary>
    float Scrolled
    {
        get => Vertical ? Content!.AnchoredPosition.y : -Content!.AnchoredPosition.x;
        set
        {
            var place = Content!.AnchoredPosition;
            Content.AnchoredPosition = Vertical ? place with { y = value } : place with { x = -value };
        }
    }

    bool IsShown(int idx) => idx >= _numHeadHide && idx < _numHeadHide + _showList.Count;

    void HideCells()
    {
        while (MayHide() && EndOf(_showList[0]) < Scrolled)
        {
            HideCell(0);
            _numHeadHide++;
        }
        while (MayHide() && StartOf(_showList[^1]) > Scrolled + ViewLength + Margin) HideCell(_showList.Count - 1);
    }

    bool MayHide() => _showList.Count > m_Cache;

    void HideCell(int place)
    {
        var cell = _showList[place];
        _onHideCell?.Invoke(_numHeadHide + place, cell);
        _showList.RemoveAt(place);
        _unusedCells.Add(cell);
        cell.SetActive(false);
    }

    void CreateCells()
    {
        while (_numHeadHide > 0)
        {
            // When all cells are gone, the previous item comes to the end of the view.
            var head = _showList.Count > 0 ? StartOf(_showList[0]) : Scrolled + ViewLength - m_FootPadding;
            if (head <= Scrolled) break;
            var cell = TakeCell(--_numHeadHide);
            SetStart(cell, head - m_Padding - LengthOf(cell.Transform));
            _showList.Insert(0, cell);
            if (_numHeadHide == 0) MoveFirstToHead();
        }
        for (var next = _numHeadHide + _showList.Count; next < GetNumCell(); next++)
        {
            var tail = _showList.Count > 0 ? EndOf(_showList[^1]) : Scrolled;
            if (tail >= Scrolled + ViewLength) break;
            var cell = TakeCell(next);
            SetStart(cell, tail + m_Padding);
            _showList.Add(cell);
            if (next == 0) MoveFirstToHead();
            var length = MathF.Max(ViewLength, EndOf(cell) + m_FootPadding);
            ContentLength = next + 1 < GetNumCell() ? MathF.Max(length, ContentLength) : length;
        }
    }

    /// <summary>
    /// Cells of other sizes may have led the first item away from the start of the content. Moves all cells there and the content the other
    /// way, so that nothing moves on the screen.
    /// </summary>
    void MoveFirstToHead()
    {
        var way = m_HeadPadding - StartOf(_showList[0]);
        foreach (var cell in _showList) SetStart(cell, StartOf(cell) + way);
        Scrolled += way;
        // A finger that holds the content goes on from its new place.
        DragStart += Vertical ? new(0, way) : new Vector2(-way, 0);
        EndBehindLast();
    }

    /// <summary>Has the content end behind the last item if that is shown.</summary>
    void EndBehindLast()
    {
        if (_numHeadHide + _showList.Count < GetNumCell()) return;
        ContentLength = MathF.Max(ViewLength, EndOf(_showList[^1]) + m_FootPadding);
    }

    void RefillFrom(int place)
    {
        MakeSpare(place);
        CreateCells();
    }

    void MakeSpare(int from)
    {
        for (var i = from; i < _showList.Count; i++)
        {
            _showList[i].SetActive(false);
            _unusedCells.Add(_showList[i]);
        }
        _showList.RemoveRange(from, _showList.Count - from);
    }

    SceneObject TakeCell(int idx)
    {
        SceneObject cell;
        if (_unusedCells.Count > 0)
        {
            cell = _unusedCells[0];
            _unusedCells.RemoveAt(0);
        }
        else
        {
            cell = SceneObject.Copy(m_Cell!);
            _onCreateCell?.Invoke(cell);
        }
        cell.Transform.SetParent(Content, keepWorld: false);
        cell.Transform.LocalScale = Vector3.One;
        cell.Transform.LocalPosition = m_Cell!.Transform.LocalPosition;
        cell.SetActive(true);
        _onShowCell?.Invoke(idx, cell);
        return cell;
    }

    float StartOf(SceneObject cell) => Vertical ? -cell.Transform.LocalPosition.y : cell.Transform.LocalPosition.x;
    float EndOf(SceneObject cell) => StartOf(cell) + LengthOf(cell.Transform);
    float LengthOf(Transform rect) => Vertical ? ((RectTransform)rect).Rect.height : ((RectTransform)rect).Rect.width;

    void SetStart(SceneObject cell, float start)
    {
        var place = cell.Transform.LocalPosition;
        cell.Transform.LocalPosition = Vertical ? place with { y = -start } : place with { x = start };
    }
}
