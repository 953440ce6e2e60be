using System;
using Engine;
using Engine.Pointers;
using Engine.UI;
using static Engine.RectTransform;

namespace KZ;

public abstract partial class UILoopScrollRect : IDragPress, IBeginDrag, IDrag, IEndDrag, IWheel
{
    /// <summary>Differences in size or position up to this are ignored.</summary>
    const float Tolerance = 0.01f;

    /// <summary>
    /// How far the items without cells let the content move at once. Further out, floats would be too coarse for the limits.
    /// </summary>
    const float Reach = 10_000;

    /// <summary>
    /// For how many frames an end is kept in place after a jump there: rows may get their height only when they are drawn.
    /// </summary>
    const int FramesAtEnd = 4;

    /// <summary>Called at the end of every drag, with any button.</summary>
    public Action? onEndDrag;

    /// <summary>The pointer's position in the view and the content's position when the drag began.</summary>
    Vector2 m_PointerStartLocalCursor, m_ContentStartPosition;

    /// <summary>
    /// The boxes of view and content in the view's space. Content that has all cells counts as at least as large as the view.
    /// </summary>
    private protected Rect m_ViewBounds, m_ContentBounds;

    /// <summary>The same, the content's position and the number of items, at the last report of a change.</summary>
    Rect m_PrevViewBounds, m_PrevContentBounds;
    Vector2 m_PrevPosition;
    int _prevCount;

    bool m_HasRebuiltLayout, m_AutoToBottom;

    /// <summary>The pointer that holds the content. When a second finger takes it over, the first one waits.</summary>
    int? _holder;

    /// <summary>How many of the <see cref="FramesAtEnd"/> are left, and whether it is the last item's end.</summary>
    int _framesAtEnd;
    bool _isAtLast;

    /// <summary>Units per second.</summary>
    public Vector2 velocity { get; set; }

    /// <summary>
    /// From 0 at the first item to 1 at the last, and beyond where the content is pulled. Every line counts as equally long.
    /// </summary>
    public Vector2 normalizedPosition
    {
        get
        {
            UpdateBounds(true);
            return Position;
        }
        set
        {
            SetNormalizedPosition(value.x, Axis.Horizontal);
            SetNormalizedPosition(value.y, Axis.Vertical);
        }
    }

    public float horizontalNormalizedPosition { get => normalizedPosition.x; set => SetNormalizedPosition(value, Axis.Horizontal); }
    public float verticalNormalizedPosition { get => normalizedPosition.y; set => SetNormalizedPosition(value, Axis.Vertical); }

    private protected RectTransform View => viewport ? viewport : RectTransform;

    Vector2 Position => new(PositionOn(Axis.Horizontal), PositionOn(Axis.Vertical));

    ScrollMotion Motion => new()
    {
        Horizontal = horizontal, Vertical = vertical, Movement = (ScrollView.MovementType)movementType, Elasticity = elasticity,
        RubberScale = rubberScale, Inertia = inertia, DecelerationRate = decelerationRate, Sensitivity = scrollSensitivity,
    };

    public void SetHorizontalNormalizedPosition(float value) => SetNormalizedPosition(value, Axis.Horizontal);
    public void SetVerticalNormalizedPosition(float value) => SetNormalizedPosition(value, Axis.Vertical);

    public void ScrollToTopImmediate() => ScrollImmediate(0);
    public void ScrollToBottomImmediate() => ScrollImmediate(1);

    /// <summary>Does nothing. Use <see cref="ScrollToTopImmediate"/>.</summary>
    public void ScrollToTopSmooth() { }

    /// <summary>Does nothing. Use <see cref="ScrollToBottomImmediate"/>.</summary>
    public void ScrollToBottomSmooth() { }

    /// <summary>Scrolls to the last item at a steady speed. Only for lists that move up and down.</summary>
    public void ScrollToBottomTest()
    {
        if (vertical && cellTypeEnd < totalCount) m_AutoToBottom = true;
    }

    public virtual void StopMovement() => velocity = default;

    public virtual void OnDragPress(PointerData data)
    {
        if (Answers(data)) StopMovement();
    }

    public virtual void OnBeginDrag(PointerData data)
    {
        if (!Answers(data)) return;
        UpdateBounds(true);
        RectTools.ToLocalPoint(View, data.Position, data.PressCamera, out m_PointerStartLocalCursor);
        m_ContentStartPosition = content!.AnchoredPosition;
        _holder = data.Id;
    }

    public virtual void OnDrag(PointerData data)
    {
        if (!Answers(data)) return;
        // The drag may not have begun here: another view can hand it over halfway, or this one was disabled meanwhile.
        if (_holder is null) OnBeginDrag(data);
        if (_holder != data.Id || !RectTools.ToLocalPoint(View, data.Position, data.PressCamera, out var cursor)) return;
        UpdateBounds(true);
        var position = m_ContentStartPosition + cursor - m_PointerStartLocalCursor;
        SetContentAnchoredPosition(Motion.Drag(m_ViewBounds, AllItems(), content!.AnchoredPosition, position));
    }

    public virtual void OnEndDrag(PointerData data)
    {
        if (_holder == data.Id) _holder = null;
        onEndDrag?.Invoke();
    }

    public virtual void OnWheel(PointerData data)
    {
        if (!ActiveAndEnabled || !content) return;
        RequireLayout();
        UpdateBounds(true);
        SetContentAnchoredPosition(Motion.Turn(m_ViewBounds, AllItems(), content.AnchoredPosition, data.Wheel));
    }

    public virtual void Rebuild(CanvasRebuild.Step step)
    {
        if (step == CanvasRebuild.Step.BeforeLayout) _bars.Read(RectTransform, View, HorizontalBar, VerticalBar);
        if (step != CanvasRebuild.Step.AfterLayout) return;
        UpdateBounds(false);
        UpdateScrollbars(default);
        NoteReported();
        m_HasRebuiltLayout = true;
    }

    /// <summary>All movements of the pointer and of released content end here. An axis that is locked keeps its place.</summary>
    protected virtual void SetContentAnchoredPosition(Vector2 position)
    {
        if (!content) return;
        var old = content.AnchoredPosition;
        position = new(horizontal ? position.x : old.x, vertical ? position.y : old.y);
        if (position.Equals(old)) return;
        _framesAtEnd = 0;
        content.AnchoredPosition = position;
        UpdateBounds(true);
    }

    protected override void FrameStep()
    {
        if (m_AutoToBottom) ScrollOnToBottom();
    }

    protected override void LateStep()
    {
        _guard.RunPostponed();
        if (!content) return;
        RequireLayout();
        UpdateBounds(true);
        KeepEnd();
        ShowBars();
        Move(Time.RealDelta);
        var rests = content.AnchoredPosition.Equals(m_PrevPosition) && totalCount == _prevCount;
        if (rests && m_ViewBounds.Equals(m_PrevViewBounds) && m_ContentBounds.Equals(m_PrevContentBounds)) return;
        // Whether the bars still need their room shows only when the view has had it again.
        if (_bars.GiveRoom && !m_ContentBounds.Size.Equals(m_PrevContentBounds.Size)) SetDirtyCaching();
        UpdateScrollbars(Motion.Correction(m_ViewBounds, AllItems()));
        NoteReported();
        onValueChanged.Invoke(Position);
    }

    bool Answers(PointerData data) => ActiveAndEnabled && content && data.Button == KeyCode.MouseLeft;

    /// <summary>During a drag the speed is only measured; otherwise the content glides.</summary>
    void Move(float seconds)
    {
        var speed = velocity;
        var position = content!.AnchoredPosition;
        if (_holder is null) SetContentAnchoredPosition(Motion.Glide(m_ViewBounds, AllItems(), position, ref speed, seconds));
        else if (inertia) speed = ScrollMotion.Follow(speed, position - m_PrevPosition, seconds);
        velocity = speed;
    }

    void NoteReported()
    {
        m_PrevPosition = content ? content.AnchoredPosition : default;
        m_PrevViewBounds = m_ViewBounds;
        m_PrevContentBounds = m_ContentBounds;
        _prevCount = totalCount;
    }

    /// <summary>Forces the first layout, before which sizes and positions are meaningless.</summary>
    void RequireLayout()
    {
        if (!m_HasRebuiltLayout && !CanvasRebuild.IsLayoutRunning) Canvas.ForceUpdate();
    }

    void ScrollImmediate(float value)
    {
        if (vertical) SetNormalizedPosition(value, Axis.Vertical);
        if (horizontal) SetNormalizedPosition(value, Axis.Horizontal);
    }

    void SetNormalizedPosition(float value, Axis axis)
    {
        if (_guard.Postpones(() => SetNormalizedPosition(value, axis))) return;
        if (!content || cellTypeStart >= cellTypeEnd || !float.IsFinite(value)) return;
        RequireLayout();
        UpdateBounds(true);
        value = Maths.Clamp01(value);
        if (axis == Along && value is 0 or 1) ShowEnd(last: value == 1);
        else Shift(axis, (float)(value * HiddenOn(axis) - PassedOn(axis)));
        if (axis != Along) return;
        _framesAtEnd = value is 0 or 1 ? FramesAtEnd : 0;
        _isAtLast = value == 1;
    }

    /// <summary>Moves the window to the first or the last items, and their end to that of the view.</summary>
    void ShowEnd(bool last)
    {
        if (last && cellTypeEnd < totalCount) Fill(totalCount);
        else if (!last && cellTypeStart > 0) Fill(0);
        UpdateBounds(false);
        var (start, end) = Beyond(m_ViewBounds, m_ContentBounds);
        Shift(Along, last ? end : -start);
        UpdateBounds(true);
    }

    void KeepEnd()
    {
        if (_framesAtEnd == 0) return;
        _framesAtEnd--;
        if (_holder is null && velocity.Equals(default)) ShowEnd(_isAtLast);
    }

    /// <summary>Scrolls on by that much and stops there.</summary>
    void Shift(Axis axis, float way)
    {
        if (!(MathF.Abs(way) > Tolerance)) return;
        var across = axis == Axis.Horizontal;
        content!.AnchoredPosition += across ? new(-way, 0) : new Vector2(0, way);
        velocity = across ? new(0, velocity.y) : new(velocity.x, 0);
        UpdateBounds(true);
    }

    /// <summary>The content with the room that the items without cells would take: its limits are those of the whole list.</summary>
    Rect AllItems()
    {
        if (HasAllCells || cellTypeStart >= cellTypeEnd) return m_ContentBounds;
        var perItem = GetDimension(m_ContentBounds.Size) / (cellTypeEnd - cellTypeStart);
        var before = cellTypeStart < contentConstraintCount ? 0 : MathF.Min(perItem * cellTypeStart, Reach);
        var after = MathF.Min(perItem * Math.Max(totalCount - cellTypeEnd, 0), Reach);
        var (min, max) = (m_ContentBounds.Min, m_ContentBounds.Max);
        return Along == Axis.Horizontal
            ? Rect.MinMax(min.x - before, min.y, max.x + after, max.y)
            : Rect.MinMax(min.x, min.y - after, max.x, max.y + before);
    }

    /// <summary>0.5 for an empty list. Doesn't update the cells.</summary>
    float PositionOn(Axis axis)
    {
        if (cellTypeStart >= cellTypeEnd) return 0.5f;
        var (hidden, passed) = (HiddenOn(axis), PassedOn(axis));
        return hidden > Tolerance ? (float)(passed / hidden) : passed > Tolerance ? 1 : 0;
    }

    /// <summary>The length of all items, estimated from those that have cells. Across the list, the content's own.</summary>
    double LengthOfAll(Axis axis) => On(m_ContentBounds.Size, axis) * (axis == Along ? totalCount / ItemsShown : 1);

    /// <summary>How much of that doesn't fit into the view.</summary>
    double HiddenOn(Axis axis) => LengthOfAll(axis) - On(m_ViewBounds.Size, axis);

    /// <summary>How much of it lies before the view.</summary>
    double PassedOn(Axis axis)
    {
        var passed = axis == Axis.Horizontal ? m_ViewBounds.x - m_ContentBounds.x : m_ContentBounds.YMax - m_ViewBounds.YMax;
        return axis == Along ? passed + On(m_ContentBounds.Size, axis) * (cellTypeStart / ItemsShown) : passed;
    }

    double ItemsShown => Math.Max(cellTypeEnd - cellTypeStart, 1);

    void ScrollOnToBottom()
    {
        UpdateBounds(false);
        var gap = content ? Beyond(m_ViewBounds, GetBounds()).End : 0;
        m_AutoToBottom = content && (cellTypeEnd < totalCount || gap > 1);
        if (!m_AutoToBottom) return;
        // From 100 on the step is a fixed 50, though it has grown to nearly 100 just before.
        content!.AnchoredPosition += new Vector2(0, gap >= 100 ? 50 : 10 + 90 * Maths.Clamp01(gap / 100));
        UpdateBounds(true);
    }
}
