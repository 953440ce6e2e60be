/*
 * Connects the list with its scroll bars. The saved settings go to the base class as one
 * ScrollBarRoom.Bar per axis, and UpdateScrollbars writes each bar's size and position. It reads
 * m_ViewBounds, so UpdateBounds has to measure the view first.
 */
using System;
using Engine;
using Engine.UI;
using static Engine.RectTransform;

namespace KZ;

public abstract partial class UILoopScrollRect
{
    [Saved] public ScrollBar? horizontalScrollbar { get; set => ChangeBar(ref field, value); }
    [Saved] public ScrollBar? verticalScrollbar { get; set => ChangeBar(ref field, value); }
    [Saved] public ScrollbarVisibility horizontalScrollbarVisibility { get; set => Change(ref field, value); }
    [Saved] public ScrollbarVisibility verticalScrollbarVisibility { get; set => Change(ref field, value); }

    /// <summary>The gap between the view and a bar.</summary>
    [Saved] public float horizontalScrollbarSpacing { get; set => Change(ref field, value); }
    [Saved] public float verticalScrollbarSpacing { get; set => Change(ref field, value); }

    /// <summary>
    /// The cast goes by number, so both visibility enums have to keep matching values.
    /// </summary>
    protected override ScrollBarRoom.Bar HorizontalSettings =>
        new(horizontalScrollbar, (ScrollView.BarVisibility)horizontalScrollbarVisibility, horizontalScrollbarSpacing);
    protected override ScrollBarRoom.Bar VerticalSettings =>
        new(verticalScrollbar, (ScrollView.BarVisibility)verticalScrollbarVisibility, verticalScrollbarSpacing);

    void UpdateScrollbars(Vector2 offset)
    {
        Write(horizontalScrollbar, Axis.Horizontal);
        Write(verticalScrollbar, Axis.Vertical);

        void Write(ScrollBar? bar, Axis axis)
        {
            var whole = (float)LengthOfAll(axis);
            // An offset of either sign shortens the bar: view 400, offset -100 and whole 1000 give
            // 0.3. A whole of 0 gives 1, without a division.
            var seen = whole > 0 ? (On(m_ViewBounds.Size, axis) - MathF.Abs(On(offset, axis))) / whole : 1;
            ScrollBarRoom.Write(bar, seen, PositionOn(axis));
        }
    }
}
