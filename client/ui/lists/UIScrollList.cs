using System;

namespace KZ;

/// <summary>A list that scrolls to its ends or to an item.</summary>
public sealed class UIScrollList : UIGlidingList
{
    /// <summary>Off keeps the user from dragging the list. It then moves only by its own operations.</summary>
    public bool canManualScroll = true;

    /// <summary>Whether the list stops where the last items fill the view.</summary>
    public bool scrollLimit = true;

    /// <summary>Brings an item to the start of the view.</summary>
    public void ScrollToIndex(int index, bool immediate = false)
    {
        if (index <= 0)
            ScrollTo(0, immediate);
        else if (scrollLimit && index >= _len - 1)
            ScrollTo(1, immediate);
        else if (_len > 0)
            ScrollTo(_stepLength * (scrollLimit ? Math.Clamp(index, 0, Math.Max(_len - visibleCount, 0)) : index), immediate);
    }

    public override void OnDataChanged()
    {
        _len = _datas?.Length ?? 0;
        if (scrollLimit && visibleCount >= _len) _stepLength = 0;
        else _stepLength = 1f / (_len == visibleCount ? _len : _len - visibleCount);
    }

    protected override void OnInit()
    {
        base.OnInit();
        if (!canManualScroll && scroll) scroll.Horizontal = scroll.Vertical = false;
    }
}
