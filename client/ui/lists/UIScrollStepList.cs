using System;
using Engine;
using Engine.Pointers;

namespace KZ;

/// <summary>A list that moves by one item at each drag, however long that is.</summary>
public sealed class UIScrollStepList : UIGlidingList, IBeginDrag, IDrag, IEndDrag
{
    /// <summary>The list ignores drags in the first moments of the game.</summary>
    const float _delay = 0.1f;

    bool _inited, _isDrag;

    /// <summary>Whether the current drag has yet to make its step.</summary>
    bool _isScroll;

    int _currentPageIndex;

    /// <summary>Brings an item to the start of the view.</summary>
    public void ScrollToIndex(int index, bool immediate = false)
    {
        _currentPageIndex = Math.Min(Math.Max(index, 0), _len - visibleCount);
        if (_currentPageIndex <= 0) ScrollTo(0, immediate);
        else ScrollTo(_currentPageIndex < _len - 1 ? _stepLength * _currentPageIndex : 1, immediate);
    }

    /// <summary>Sets the item from which the next drag steps, without scrolling.</summary>
    internal void AdjustPageContent(int newPageIdx) => _currentPageIndex = newPageIdx;

    /// <summary>Ends the current drag, and logs that.</summary>
    public void Temp()
    {
        if (!_inited) return;
        _isDrag = false;
        Log.Line($"66666666   {_isDrag}  {_inited}");
    }

    public void OnBeginDrag(PointerData data) => _isDrag = _isScroll = true;

    public void OnDrag(PointerData data)
    {
        if (!_inited) return;
        if (_isScroll) ScrollToIndex(_currentPageIndex + (data.Delta.x > 0 ? -1 : 1), immediate: false);
        _isScroll = false;
    }

    public void OnEndDrag(PointerData data)
    {
        if (_inited) _isDrag = false;
    }

    public override void OnDataChanged()
    {
        _len = _datas?.Length ?? 0;
        _stepLength = visibleCount < _len ? 1f / (_len - visibleCount) : 0;
    }

    protected override void OnInit()
    {
        base.OnInit();
        if (scroll) scroll.Horizontal = false;
    }

    protected override void FrameStep()
    {
        _inited |= Time.Now >= _delay;
        base.FrameStep();
    }
}
