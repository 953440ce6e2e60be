using System;
using Engine;
using Engine.Pointers;
using Engine.UI;
using static Engine.RectTransform;

namespace KZ;

public abstract partial class UILoopScrollRect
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

    /// <summary>
    /// The boxes of view and content in the view's space. Content that has all cells is treated as at least as large as the view.
    /// </summary>
    private protected Rect m_ViewBounds, m_ContentBounds;

    /// <summary>The same, the content's position and the number of items, at the last report of a change.</summary>
    Rect m_PrevViewBounds, m_PrevContentBounds;
    Vector2 m_PrevPosition;
    int _prevCount;

    bool m_AutoToBottom;

    /// <summary>How many of the <see cref="FramesAtEnd"/> are left, and whether it is the last item's end.</summary>
    int _framesAtEnd;
    bool _isAtLast;

    /// <summary>Units per second.</summary>
    public Vector2 velocity { get => Speed; set => Speed = value; }

    /// <summary>
    /// From 0 at the first item to 1 at the last, and beyond where the content is pulled. All lines are treated as equally long.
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
            MoveTo(Axis.Horizontal, value.x);
            MoveTo(Axis.Vertical, value.y);
        }
    }

    public float horizontalNormalizedPosition { get => normalizedPosition.x; set => MoveTo(Axis.Horizontal, value); }
    public float verticalNormalizedPosition { get => normalizedPosition.y; set => MoveTo(Axis.Vertical, value); }

    protected override RectTransform? Moved => content;
    protected override RectTransform View => viewport ? viewport : RectTransform;
    protected override (Rect View, Rect Content) Boxes => (m_ViewBounds, AllItems());

    Vector2 Position => new(PositionOn(Axis.Horizontal), PositionOn(Axis.Vertical));

    protected override ScrollMotion Motion => new()
    {
        Horizontal = horizontal, Vertical = vertical, Movement = (ScrollView.MovementType)movementType, Elasticity = elasticity,
        RubberScale = rubberScale, Inertia = inertia, DecelerationRate = decelerationRate, Sensitivity = scrollSensitivity,
    };

    public void SetHorizontalNormalizedPosition(float value) => MoveTo(Axis.Horizontal, value);
    public void SetVerticalNormalizedPosition(float value) => MoveTo(Axis.Vertical, value);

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

    public override void OnEndDrag(PointerData data)
    {
        base.OnEndDrag(data);
        onEndDrag?.Invoke();
    }

    protected override void Measure() => UpdateBounds(true);

    protected override void AfterLayout()
    {
        UpdateBounds(false);
        UpdateScrollbars(default);
        NoteReported();
    }

    protected override void Place(Vector2 position)
    {
        _framesAtEnd = 0;
        base.Place(position);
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
        ShowBars(m_ViewBounds, m_ContentBounds);
        Move(m_PrevPosition);
        var rests = content.AnchoredPosition.Equals(m_PrevPosition) && totalCount == _prevCount;
        if (rests && m_ViewBounds.Equals(m_PrevViewBounds) && m_ContentBounds.Equals(m_PrevContentBounds)) return;
        // Whether the bars still need their room shows only when the view has had it again.
        if (BarsGiveRoom && !m_ContentBounds.Size.Equals(m_PrevContentBounds.Size)) Mark();
        UpdateScrollbars(Motion.Correction(m_ViewBounds, AllItems()));
        NoteReported();
        onValueChanged.Invoke(Position);
    }

    void NoteReported()
    {
        m_PrevPosition = content ? content.AnchoredPosition : default;
        m_PrevViewBounds = m_ViewBounds;
        m_PrevContentBounds = m_ContentBounds;
        _prevCount = totalCount;
    }

    void ScrollImmediate(float value)
    {
        if (vertical) MoveTo(Axis.Vertical, value);
        if (horizontal) MoveTo(Axis.Horizontal, value);
    }

    protected override void MoveTo(Axis axis, float value)
    {
        if (_guard.Postpones(() => MoveTo(axis, value))) return;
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
        if (!IsHeld && velocity.Equals(default)) ShowEnd(_isAtLast);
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
