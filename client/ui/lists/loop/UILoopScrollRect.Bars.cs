using System;
using Engine;
using Engine.Events;
using Engine.UI;
using static Engine.RectTransform;

namespace KZ;

public abstract partial class UILoopScrollRect
{
    readonly ScrollBarRoom _bars = new();

    [Saved] public ScrollBar? horizontalScrollbar { get; set => ChangeBar(ref field, value); }
    [Saved] public ScrollBar? verticalScrollbar { get; set => ChangeBar(ref field, value); }
    [Saved] public ScrollbarVisibility horizontalScrollbarVisibility { get; set => Change(ref field, value); }
    [Saved] public ScrollbarVisibility verticalScrollbarVisibility { get; set => Change(ref field, value); }

    /// <summary>The gap between the view and a bar.</summary>
    [Saved] public float horizontalScrollbarSpacing { get; set => Change(ref field, value); }
    [Saved] public float verticalScrollbarSpacing { get; set => Change(ref field, value); }

    ScrollBarRoom.Bar HorizontalBar =>
        new(horizontalScrollbar, (ScrollView.BarVisibility)horizontalScrollbarVisibility, horizontalScrollbarSpacing);
    ScrollBarRoom.Bar VerticalBar =>
        new(verticalScrollbar, (ScrollView.BarVisibility)verticalScrollbarVisibility, verticalScrollbarSpacing);

    public virtual void SetWidths() => _bars.SetWidths(content);
    public virtual void SetHeights() => _bars.SetHeights(content);

    void ShowBars()
    {
        ScrollBarRoom.Show(VerticalBar, ScrollBarRoom.IsNeeded(m_ViewBounds, m_ContentBounds, Axis.Vertical));
        ScrollBarRoom.Show(HorizontalBar, ScrollBarRoom.IsNeeded(m_ViewBounds, m_ContentBounds, Axis.Horizontal));
    }

    void UpdateScrollbars(Vector2 offset)
    {
        Write(horizontalScrollbar, Axis.Horizontal);
        Write(verticalScrollbar, Axis.Vertical);

        void Write(ScrollBar? bar, Axis axis)
        {
            var whole = (float)LengthOfAll(axis);
            var seen = whole > 0 ? (On(m_ViewBounds.Size, axis) - MathF.Abs(On(offset, axis))) / whole : 1;
            ScrollBarRoom.Write(bar, seen, PositionOn(axis));
        }
    }

    void ChangeBar(ref ScrollBar? bar, ScrollBar? value)
    {
        if (ActiveAndEnabled) ListenToBars(false);
        Change(ref bar, value);
        if (ActiveAndEnabled) ListenToBars(true);
    }

    void ListenToBars(bool listens)
    {
        Listen(horizontalScrollbar, SetHorizontalNormalizedPosition);
        Listen(verticalScrollbar, SetVerticalNormalizedPosition);

        void Listen(ScrollBar? bar, EventAction<float> listener)
        {
            if (!bar) return;
            if (listens) bar.Changed.Add(listener);
            else bar.Changed.Remove(listener);
        }
    }
}
