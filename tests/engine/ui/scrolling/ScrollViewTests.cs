using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.Pointers;
using Engine.UI;
using Xunit;
using static Tests.ScreenParts;

namespace Tests.engine.ui.scrolling;

public sealed class ScrollViewTests : IDisposable
{
    readonly TestGame _game = new(options => options with { Width = 800, Height = 600 });
    readonly Canvas _canvas = new SceneObject("canvas").Add<Canvas>();
    readonly List<Vector2> _told = [];

    public void Dispose() => _game.Dispose();

    /// <summary>A list as in <see cref="ScreenParts"/>, whose scroll positions are collected in <see cref="_told"/>.</summary>
    ScrollView List<T>(string name, int count, Component? parent = null) where T : LineLayout, new()
    {
        var view = ScreenParts.List<T>(parent ? parent : _canvas, name, count);
        // Subscribed before the first step, so a report from the first layout would show up too.
        view.Changed.Add(_told.Add);
        return view;
    }

    [Theory]
    [InlineData(ScrollView.MovementType.Elastic, 1f / 30)]
    [InlineData(ScrollView.MovementType.Elastic, 1f / 120)]
    [InlineData(ScrollView.MovementType.Clamped, 1f / 30)]
    public void A_flung_list_rests_at_its_end_and_tells_nothing_more(ScrollView.MovementType movement, float seconds)
    {
        var view = List<ColumnLayout>("list", 20);
        view.Movement = movement;
        view.RectTransform.SizeDelta = new(400, 300.7f);
        _game.Step(2, seconds);
        // The first layout must not count as scrolling.
        Assert.Empty(_told);
        view.Velocity = new(0, 4000);
        for (var time = 0f; time < 6; time += seconds) _game.Step(1, seconds);
        // Twenty lines are 2,000 units high, and less the view's 300.7 that leaves 1,699.3.
        Assert.Equal(1699.3f, view.Content!.AnchoredPosition.y, 1e-3f);
        Assert.Equal(default, view.Velocity);
        // The elastic list shoots past its end, which gives positions below 0 on the way; the
        // clamped one must not.
        Assert.Equal(movement == ScrollView.MovementType.Elastic, _told.Any(place => place.y < -0.001f));
        Assert.Equal(0, _told[^1].y, 1e-5f);
        _told.Clear();
        _game.Step(10, seconds);
        Assert.Empty(_told);
    }

    /// <summary>At 11,000,000 units a float can only hold whole numbers.</summary>
    [Theory]
    [InlineData(1f / 30)]
    [InlineData(1f / 240)]
    public void The_end_of_a_huge_list_springs_back_and_rests(float seconds)
    {
        var view = List<ColumnLayout>("list", 1);
        // The fitter would set the height back to that of the one line.
        view.Content!.Object.Get<ContentFitter>()!.Enabled = false;
        view.Content.SizeDelta = new(400, 11_000_000);
        view.VerticalNormalizedPosition = 0;
        // The end is at 11,000,000 - 300 = 10,999,700, so this pulls the content 80 units beyond
        // it.
        view.Content.AnchoredPosition += new Vector2(0, 80);
        _game.Step(1, seconds);
        Assert.InRange(view.Content.AnchoredPosition.y, 10_999_750, 10_999_780);
        // At 240 steps a second a speed of 100 moves 0.42 units a step, which is lost when added
        // to a float of this size. The spring must still arrive exactly.
        for (var time = 0f; time < 3; time += seconds) _game.Step(1, seconds);
        Assert.Equal(10_999_700, view.Content.AnchoredPosition.y);
        Assert.Equal(default, view.Velocity);
    }

    [Fact]
    public void Content_that_is_moved_before_the_first_layout_is_reported()
    {
        var view = List<ColumnLayout>("list", 7);
        view.Content!.AnchoredPosition = new(0, 100);
        view.Enabled = false;
        view.Enabled = true;
        _game.Step(2);
        // Moving the content before the very first layout reports nothing, even when the view was
        // switched off and on meanwhile.
        Assert.Empty(_told);
        foreach (var place in (float[])[200, 300])
        {
            view.Object.SetActive(false);
            view.Object.SetActive(true);
            view.Content.AnchoredPosition = new(0, place);
            _game.Step(2);
        }
        view.Enabled = false;
        view.Enabled = true;
        _game.Step(2);
        // 200 and 300 of 400 units passed give 0.5 and 0.25. The last switching moves nothing and
        // so adds no report.
        Assert.Equal([0.5f, 0.25f], _told.Select(place => place.y));
    }

    [Fact]
    public void What_has_changed_while_the_view_was_hidden_is_reported()
    {
        var view = List<ColumnLayout>("list", 7);
        _game.Step(2);
        view.Object.SetActive(false);
        view.Content!.AnchoredPosition = new(0, 200);
        view.Object.SetActive(true);
        _game.Step(2);
        view.Object.SetActive(false);
        // The view grows to 400, so the range shrinks to 300 while the content stays at 200: 1 -
        // 200 / 300 is a third. The position changes although the content hasn't moved.
        view.RectTransform.SizeDelta = new(400, 400);
        view.Object.SetActive(true);
        _game.Step(2);
        Assert.Equal([0.5f, 1 / 3f], _told.Select(place => place.y));
    }

    [Fact]
    public void A_scrolling_list_needs_no_memory()
    {
        var view = List<ColumnLayout>("list", 200);
        view.Object.Add<RectMask>();
        // A fresh event drops the collector, whose list would need memory when it grows.
        view.Changed = new();
        // The mouse rests while the buttons move below it, so they get enter and leave events.
        Finger.Mouse(_game).Move(new Vector2(250, 300));
        for (var round = 0; round < 2; round++)
        {
            view.VerticalNormalizedPosition = 1;
            view.Velocity = new(0, 9000);
            var before = GC.GetAllocatedBytesForCurrentThread();
            _game.Step(60);
            // The first round may still allocate while code and buffers are used for the first
            // time; the second repeats the same way from the top and must not.
            if (round == 1) Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        }
    }

    [Fact]
    public void The_position_counts_from_the_bottom_and_is_told_whoever_moves_the_content()
    {
        var view = List<ColumnLayout>("list", 7);
        _game.Step();
        Assert.Equal(1, view.VerticalNormalizedPosition);
        view.Velocity = new(0, 100);
        view.VerticalNormalizedPosition = 0.25f;
        // 0.25 from the bottom is 0.75 * 400 = 300 from the top. Setting the position also stops
        // the motion.
        Assert.Equal((300, default), (view.Content!.AnchoredPosition.y, view.Velocity));
        _game.Step();
        view.Content.AnchoredPosition = new(0, 100);
        _game.Step(3);
        Assert.Equal([0.25f, 0.75f], _told.Select(place => place.y));
        // This is 0.005 units away from the present place, too little to move the content at all.
        view.VerticalNormalizedPosition = 0.75f + 0.005f / 400;
        Assert.Equal(100, view.Content.AnchoredPosition.y);
        // Content that fits into the view has no range to scroll in: the position is 0 or 1.
        view.Content.Object.Get<ColumnLayout>()!.Enabled = view.Content.Object.Get<ContentFitter>()!.Enabled = false;
        // Layout and fitter are off by now, so this size stays.
        view.Content.SizeDelta = new(100, 100);
        view.Content.AnchoredPosition = new(0, 40);
        Assert.Equal(0, view.VerticalNormalizedPosition);
        view.Content.AnchoredPosition = new(0, -40);
        Assert.Equal(1, view.VerticalNormalizedPosition);
    }

    [Fact]
    public void Dragging_a_button_scrolls_the_nearest_list_and_clicks_nothing()
    {
        var outer = List<ColumnLayout>("outer", 5);
        var inner = List<RowLayout>("inner", 9, outer.Content);
        inner.Transform.SiblingIndex = 0;
        var clicks = 0;
        // Counts the clicks, so that a drag which starts on the button can be told from a tap.
        SceneObject.Find("inner 1")!.Get<Button>()!.Clicked.Add(() => clicks++);
        var finger = new Finger(_game);
        _game.Step(2);
        finger.Tap("inner 1");
        Assert.Equal(1, clicks);
        finger.Press("inner 1");
        for (var i = 1; i <= 5; i++) finger.Move(finger.Position - new Vector2(20, 0));
        Assert.Equal(1, clicks);
        // Five moves make 100 units, but the first 20 go into starting the drag. The outer list
        // stays where it is, because the inner one takes the drag.
        Assert.Equal((-80, 0), (inner.Content!.AnchoredPosition.x, outer.Content!.AnchoredPosition.y));
        finger.Release();
        // The list keeps the speed of the finger when it is let go.
        Assert.True(inner.Velocity.x < -300);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void A_drag_can_be_handed_over_and_survives_being_switched_off()
    {
        var view = List<ColumnLayout>("list", 20);
        _game.Step();
        Vector2 start = new(400, 300);
        PointerData first = new() { Id = 0, Position = start }, second = new() { Id = 1, Position = start };
        void Drag(PointerData data, float up)
        {
            data.Position += new Vector2(0, up);
            view.OnDrag(data);
        }

        // Without a begin, the first event just sets the starting point, so its 200 units move
        // nothing and the following 50 do.
        Drag(first, 200);
        Drag(first, 50);
        Assert.Equal(50, view.Content!.AnchoredPosition.y);
        // From here on the second pointer leads: the 50 of the first are ignored and 10 more make
        // 60.
        view.OnBeginDrag(second);
        Drag(first, 50);
        Drag(second, 10);
        Assert.Equal(60, view.Content.AnchoredPosition.y);
        view.Enabled = false;
        Drag(second, 100);
        Assert.Equal(60, view.Content.AnchoredPosition.y);
        view.Enabled = true;
        // Being switched off has ended the drag, so this event sets a new start, and just the 5
        // units after it count.
        Drag(second, 100);
        Drag(second, 5);
        Assert.Equal(65, view.Content.AnchoredPosition.y);
        // A drag with the right mouse button must not scroll.
        view.OnDrag(new() { Id = -2, Button = KeyCode.MouseRight, Position = start });
        Assert.Equal(65, view.Content.AnchoredPosition.y);
    }

    [Fact]
    public void Bars_show_the_place_and_move_it_but_leave_a_pull_alone()
    {
        var view = List<ColumnLayout>("list", 6);
        var bar = view.VerticalBar = Place<ScrollBar>(view, "bar", 20, 300);
        // In this direction the bar's value of 1 is at the top, like the view's own position.
        bar.Runs = ScrollBar.Direction.BottomToTop;
        _game.Step(2);
        // Six lines are 600 high, so the view shows half of them.
        Assert.Equal((0.5f, 1), (bar.Size, bar.Value));
        bar.Value = 0.5f;
        Assert.Equal(150, view.Content!.AnchoredPosition.y);
        view.VerticalNormalizedPosition = 1;
        var finger = new Finger(_game);
        finger.Press(new Vector2(400, 300));
        finger.Move(new Vector2(400, 280));
        finger.Move(new Vector2(400, 100));
        var pulled = view.Content.AnchoredPosition.y;
        Assert.InRange(pulled, -200, -50);
        // The bar's value stays at 1 during the pull. Showing it must not push the content back to
        // the limit.
        _game.Step(2);
        Assert.Equal(pulled, view.Content.AnchoredPosition.y);
        // The bar shrinks by the pulled distance: at -120 it would be 180 / 600 = 0.3.
        Assert.Equal((1, (300 + pulled) / 600), (bar.Value, bar.Size));
        finger.Release();
        view.Movement = ScrollView.MovementType.Clamped;
        view.VerticalNormalizedPosition = 0;
        _game.Step();
        // One line fewer leaves 500 units, and the view has to stay at the new end.
        SceneObject.Destroy(SceneObject.Find("list 1")!);
        _game.Step(3);
        Assert.Equal((0, 300f / 500), (bar.Value, bar.Size));
    }

    [Fact]
    public void Hidden_bars_leave_their_room_to_the_view()
    {
        var view = List<ColumnLayout>("list", 2);
        // The size of 10 by 10 is overwritten, since the view sets its port itself.
        view.Viewport = Place<RectTransform>(view, "port", 10, 10);
        view.Viewport.Pivot = new(0, 1);
        view.Content!.SetParent(view.Viewport, false);
        (view.HorizontalBar, view.VerticalBar) = (Place<ScrollBar>(view, "row", 400, 20), Place<ScrollBar>(view, "column", 30, 300));
        view.HorizontalBarVisibility = view.VerticalBarVisibility = ScrollView.BarVisibility.AutoHideAndExpandViewport;
        view.VerticalBarSpacing = 5;
        void Check(float width, float height, bool horizontal, bool vertical)
        {
            _game.Step(2);
            Assert.Equal((new Vector2(width, height), horizontal, vertical),
                (view.Viewport!.Rect.Size, view.HorizontalBar!.Object.Active, view.VerticalBar!.Object.Active));
        }

        Check(400, 300, false, false);
        var row = Place<LayoutElement>(view.Content, "row", 100, 90);
        Check(400, 300, false, false);
        // The row is too wide. The horizontal bar takes so much height that the vertical one is needed too.
        row.RectTransform.SizeDelta = new(500, 90);
        // The port loses 30 for the vertical bar and 5 for its spacing, and 20 in height. The
        // content is 2 * 100 + 90 = 290 high, which fits into 300 but not into 280.
        Check(365, 280, true, true);
        Assert.Equal(365, view.HorizontalBar.RectTransform.Rect.width);
        // The row fits the view without bars, but not beside the vertical one.
        row.RectTransform.SizeDelta = new(390, 90);
        // 390 fits into 400 but not into 365, so whether bars are needed must be judged from the
        // full size, not from what the present bars leave.
        Check(400, 300, false, false);
    }
}
