using System;
using Engine;
using Engine.UI;
using static Engine.RectTransform;

namespace GameUI;

/// <summary>
/// A scrolling table whose rows may differ in height and in template. It has cells only for the rows in view. Its
/// <see cref="DataSource"/> says what the rows are; after a change of the data, <see cref="Refresh"/> measures them again.
/// </summary>
public partial class UIFlowTable : ScriptComponent
{
    /// <summary>Runs from the top or from the left.</summary>
    public ScrollBar? ScrollBar;

    /// <summary>Not read by the table.</summary>
    public int Group;

    public ScrollView scrollView = null!;

    [NotSaved] public IUIFlowTableDataSource? DataSource;
    [NotSaved] public IUIFlowTableDelegate? Delegate;

    /// <summary>Called in every frame with the last row that has come into view, by a fifth of its height.</summary>
    [NotSaved] public Action<int>? FirstRowPositionCallback;

    /// <summary>Whether a cell is placed at the start of its row, not at its middle. The cells' pivots have to match.</summary>
    public bool isTopAnchor;

    protected RectTransform? mContent;
    protected bool mHorizontal;

    /// <summary>The sum of all heights.</summary>
    float mHeightSum;

    /// <summary>How far the table could be scrolled at the last refresh.</summary>
    float mLastHeightSum;

    /// <summary>True until the first layout.</summary>
    bool mFirstTime = true;

    /// <summary>The scroll offset and the view's size at the last layout.</summary>
    (float Offset, float Size) _laidOut;

    /// <summary>
    /// The row that was brought to the middle. The next late step does so again, since a layout may have changed the view's size.
    /// </summary>
    int? _floatedRow;

    /// <summary>A refresh that a cell has asked for during a layout pass.</summary>
    (bool Wanted, bool Resets) _nextRefresh;

    bool HasView
    {
        get
        {
            // A table may be filled before it is first shown, and so before its creation step.
            if (!mContent) ValidateScroll();
            return scrollView && mContent;
        }
    }

    Axis ScrollAxis => mHorizontal ? Axis.Horizontal : Axis.Vertical;

    /// <summary>Always the present size, since a template is often given its place on the screen only after it was created.</summary>
    float mPanelSize => mHorizontal ? scrollView.RectTransform.Rect.width : scrollView.RectTransform.Rect.height;

    /// <summary>How far the table is scrolled.</summary>
    float ScrollOffset => mHorizontal ? -mContent!.AnchoredPosition.x : mContent!.AnchoredPosition.y;

    /// <summary>How far the table can be scrolled.</summary>
    float ScrollRange => MathF.Max(0, mHeightSum - mPanelSize);

    /// <summary>Reads the scroll view's settings again.</summary>
    public void UpdateScrollView()
    {
        if (!ValidateScroll()) Log.Error("UIFlow Table Error");
    }

    /// <summary>Measures all rows and draws those in view. A table that became shorter scrolls to its start.</summary>
    /// <param name="showAnimation">Has no effect.</param>
    public void Refresh(bool resetPosition, bool showAnimation)
    {
        if (_isLayingOut)
        {
            _nextRefresh = (true, _nextRefresh.Resets || resetPosition);
            return;
        }
        _floatedRow = null;
        if (resetPosition) WrapPosition(0);
        RefreshRowHeights();
        if (!HasView) return;
        mContent!.SetSize(ScrollAxis, mHeightSum);
        if (ScrollRange < mLastHeightSum) WrapPosition(0);
        mLastHeightSum = ScrollRange;
        WrapContent(remain: false);
    }

    /// <summary>Scrolls a row to the middle of the view.</summary>
    /// <param name="style">0 leaves the table as it is when the row is in view already.</param>
    public void FloatRow(int row, int style)
    {
        if (mHeights.Count == 0 || style == 0 && row >= mRangeStart && row < mRangeEnd || !HasView) return;
        var middle = GetCellOffset(Math.Clamp(row, 0, mHeights.Count - 1));
        WrapPosition(Maths.Clamp(middle - mPanelSize * 0.5f, 0, ScrollRange));
        _floatedRow = row;
    }

    /// <summary>Does nothing.</summary>
    public void SetHighlight(int row, string assetID) { }

    protected virtual void OnAwake() { }
    protected virtual void OnStart() { }

    protected virtual void OnUpdate(float deltaTime) => FirstRowPositionCallback?.Invoke(GetCurrentFirstRow());

    protected virtual void OnMove(Vector2 moveDelta) => WrapContent(remain: true);

    protected virtual void OnWrapStart()
    {
        WrapContent(remain: false);
        mFirstTime = false;
    }

    /// <summary>Moves the content. The scroll view then reports the change, and the rows are laid out.</summary>
    protected virtual void WrapPosition(float offset)
    {
        if (!HasView) return;
        _floatedRow = null;
        scrollView.StopMovement();
        mContent!.AnchoredPosition = mHorizontal ? new(-offset, 0) : new(0, offset);
    }

    protected bool ValidateScroll()
    {
        if (!scrollView) return false;
        mContent = scrollView.Content;
        scrollView.Changed.Remove(OnMove);
        scrollView.Changed.Add(OnMove);
        if (!mContent || !scrollView.Horizontal && !scrollView.Vertical) return false;
        mHorizontal = scrollView.Horizontal;
        return true;
    }

    protected override void CreateStep()
    {
        ValidateScroll();
        if (ScrollBar) ScrollBar.Changed.Add(OnScrollBar);
        OnAwake();
    }

    protected override void StartStep()
    {
        OnWrapStart();
        OnStart();
    }

    protected override void FrameStep()
    {
        if (_nextRefresh.Wanted)
        {
            var resets = _nextRefresh.Resets;
            _nextRefresh = default;
            Refresh(resets, showAnimation: false);
        }
        OnUpdate(Time.Delta);
    }

    /// <summary>
    /// Rows may have been laid out for a position that was left again in the same frame, or before the first layout gave the view its size.
    /// The scroll view reports neither.
    /// </summary>
    protected override void LateStep()
    {
        if (!HasView) return;
        if (_floatedRow is { } row)
        {
            Canvas.ForceUpdate();
            FloatRow(row, 1);
            _floatedRow = null;
        }
        if (_laidOut != (ScrollOffset, mPanelSize)) WrapContent(remain: true);
    }

    void OnScrollBar(float value)
    {
        if (HasView) WrapPosition(ScrollRange * value);
    }

    /// <summary>Doesn't raise the bar's event, which would move the content again.</summary>
    void UpdateScrollBar(float offset)
    {
        if (ScrollBar) ScrollBar.SetSilently(ScrollRange > float.Epsilon ? offset / ScrollRange : 1);
    }
}
