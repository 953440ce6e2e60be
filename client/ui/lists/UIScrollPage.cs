using System;
using Engine;
using Engine.Pointers;
using Engine.UI;
using static Engine.RectTransform;

namespace KZ;

/// <summary>
/// Pages that are as large as their scroll view. A quick swipe turns one page, and any other drag settles back. Belongs on the scroll
/// view's object, where it receives the drags.
/// </summary>
public class UIScrollPage : UIBaseView, IBeginDrag, IEndDrag
{
    public enum Direction { Vertical, Horizontal }

    public delegate void PageChangeDelegate(int pageIndex);

    public Direction direction = Direction.Horizontal;
    public ScrollView pageScrollRect = null!;

    /// <summary>The parent of the pages.</summary>
    public SceneObject pageContent = null!;

    public float scrollSmoothing = 8;

    /// <summary>The speed of a swipe that turns a page, in pixels per millisecond.</summary>
    public float nextPageThreshold = 0.3f;

    public bool dragScrollEnabled = true;

    /// <summary>Called whenever the current page is set, also to the same one.</summary>
    public PageChangeDelegate? OnPageChange;

    int _currentPageIndex;
    bool _isAutoScrolling, _isDragged;
    float _targetPosition, _beginDragTime;

    public int currentPageIndex
    {
        get => _currentPageIndex;
        set
        {
            _currentPageIndex = value;
            OnPageChange?.Invoke(value);
        }
    }

    public int currentPageCount => pageContent ? pageContent.Transform.ChildCount : 0;

    Axis PagingAxis => direction == Direction.Vertical ? Axis.Vertical : Axis.Horizontal;

    /// <summary>Shows a page at once.</summary>
    public virtual void SetPage(int index)
    {
        if (!HasPage(index)) return;
        currentPageIndex = index;
        _targetPosition = PositionOf(index);
        pageScrollRect.MoveTo(PagingAxis, _targetPosition);
    }

    public virtual void ScrollToPage(int index)
    {
        if (HasPage(index)) TurnTo(index);
    }

    /// <summary>The callback runs when the scrolling begins.</summary>
    public virtual void ScrollToPage(int index, float delay, Action? callback)
    {
        if (HasPage(index)) CallAfter(delay, "UIScrollPage_ScrollToPage", () => ScrollToPage(index), callback);
    }

    public void EnableDragScroll(bool enabled)
    {
        dragScrollEnabled = enabled;
        pageScrollRect.Vertical = enabled && direction == Direction.Vertical;
        pageScrollRect.Horizontal = enabled && direction == Direction.Horizontal;
    }

    public virtual void OnBeginDrag(PointerData data)
    {
        EnableDragScroll(dragScrollEnabled);
        if (!dragScrollEnabled) return;
        _isDragged = true;
        _isAutoScrolling = false;
        _beginDragTime = Time.RealNow;
    }

    public virtual void OnEndDrag(PointerData data)
    {
        // Dragging may have been switched off before the drag or during it. The page then only settles.
        var turns = _isDragged && dragScrollEnabled;
        _isDragged = false;
        if (currentPageCount < 2 || _isAutoScrolling) return;
        _isAutoScrolling = true;
        if (!turns) return;
        var way = data.Position - data.PressPosition;
        var speed = (direction == Direction.Vertical ? way.y : way.x) / ((Time.RealNow - _beginDragTime) * 1000);
        if (speed >= nextPageThreshold && _currentPageIndex > 0) TurnTo(_currentPageIndex - 1);
        else if (speed <= -nextPageThreshold && _currentPageIndex < currentPageCount - 1) TurnTo(_currentPageIndex + 1);
    }

    protected override void OnInit()
    {
        base.OnInit();
        if (this.HasPart(pageScrollRect) && this.HasPart(pageContent)) EnableDragScroll(dragScrollEnabled);
        else Enabled = false;
    }

    protected override void FrameStep()
    {
        base.FrameStep();
        if (_isAutoScrolling && ScrollGlide.Step(pageScrollRect, PagingAxis, _targetPosition, scrollSmoothing)) _isAutoScrolling = false;
    }

    /// <summary>A drag that is going on gets no end event. Its page settles when the pager is shown again.</summary>
    protected override void DisableStep()
    {
        _isAutoScrolling |= _isDragged;
        _isDragged = false;
    }

    protected bool HasPage(int index) => index >= 0 && index < currentPageCount;

    private protected void CallAfter(float delay, string name, Action scroll, Action? callback)
    {
        if (delay > 0) ITweenHelper.CreateTimeout(Object, Call, delay, name);
        else Call();

        void Call()
        {
            scroll();
            callback?.Invoke();
        }
    }

    void TurnTo(int index)
    {
        currentPageIndex = index;
        _isAutoScrolling = true;
        _targetPosition = PositionOf(index);
    }

    float PositionOf(int index) => currentPageCount > 1 ? Maths.Clamp01((float)index / (currentPageCount - 1)) : 0;
}
