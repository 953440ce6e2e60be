using Engine.UI;
using static Engine.RectTransform;

namespace KZ;

/// <summary>Base of the lists that scroll by whole items, at once or smoothly.</summary>
public abstract class UIGlidingList : UIBaseList
{
    public ScrollView scroll = null!;

    /// <summary>The speed of smooth scrolling. Each frame covers this times the frame's seconds of the way that is left.</summary>
    public float scrollSmoothing = 8;

    /// <summary>How many items are in view at once.</summary>
    public int visibleCount = 1;

    protected bool _isHorizantal, _isVertical;
    protected int _len = 1;

    /// <summary>The distance of two items as a normalized position.</summary>
    protected float _stepLength;

    bool _isAutoScrolling;
    float _horizantalTargetPos = 1, _verticalTargetPos = 1;

    public void ScrollToTopSmooth() => ScrollTo(0, immediate: false);
    public void ScrollToTopImmediate() => ScrollTo(0, immediate: true);
    public void ScrollToBottomSmooth() => ScrollTo(1, immediate: false);
    public void ScrollToBottomImmediate() => ScrollTo(1, immediate: true);

    protected override void OnInit()
    {
        base.OnInit();
        if (!this.HasPart(scroll)) return;
        _isHorizantal = scroll.Horizontal;
        _isVertical = scroll.Vertical;
    }

    protected override void FrameStep()
    {
        base.FrameStep();
        if (!_isAutoScrolling) return;
        if (_isVertical && ScrollGlide.Step(scroll, Axis.Vertical, _verticalTargetPos, scrollSmoothing)) _isAutoScrolling = false;
        if (_isHorizantal && ScrollGlide.Step(scroll, Axis.Horizontal, _horizantalTargetPos, scrollSmoothing)) _isAutoScrolling = false;
    }

    /// <param name="place">0 is the start of the list, 1 its end.</param>
    protected void ScrollTo(float place, bool immediate)
    {
        if (!immediate)
        {
            _isAutoScrolling = true;
            _horizantalTargetPos = place;
            _verticalTargetPos = 1 - place;
            return;
        }
        if (_isVertical) scroll.VerticalNormalizedPosition = 1 - place;
        if (_isHorizantal) scroll.HorizontalNormalizedPosition = place;
    }
}
