/*
 * Checks pagers that turn whole pages by swipe, by call or by toggle. Pager builds one on an
 * inactive scroll list, sets it up, shows it and runs two frames; OnPageChange writes the page
 * numbers that it reports into _told. The tests then swipe or call the pager, give it frames to
 * settle, and compare the page index or the scroll position. Page p of n stands at p / (n - 1), so
 * three pages lie at 0, 0.5 and 1.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.UI;
using KZ;
using Xunit;

namespace Tests.client.ui.lists;

/// <summary>Pagers with pages of 400 by 300, which lie side by side or one below another.</summary>
public sealed class PagerTests : IDisposable
{
    readonly TestGame _game = new(options => options with { Width = 800, Height = 600 });
    readonly Canvas _canvas = new SceneObject("canvas").Add<Canvas>();
    readonly List<int> _told = [];

    public void Dispose() => _game.Dispose();

    T Pager<T>(int pages, bool upright = false, Action<T>? change = null) where T : UIScrollPage, new()
    {
        var view = upright ? ScreenParts.List<ColumnLayout>(_canvas, "pager", pages) : ScreenParts.List<RowLayout>(_canvas, "pager", pages);
        view.Object.SetActive(false);
        for (var i = 0; i < pages; i++) ((RectTransform)view.Content!.GetChild(i)).SizeDelta = new(400, 300);
        var pager = view.Object.Add<T>();
        pager.direction = upright ? UIScrollPage.Direction.Vertical : UIScrollPage.Direction.Horizontal;
        pager.pageScrollRect = view;
        pager.pageContent = view.Content!.Object;
        pager.OnPageChange = _told.Add;
        // Runs after the defaults, so it can override them, and before the view becomes active, so
        // the pager starts with its final values.
        change?.Invoke(pager);
        view.Object.SetActive(true);
        _game.Step(2);
        return pager;
    }

    /// <summary>
    /// The number of pages and the first one, a finger's swipe from there in pixels and seconds, and the page that it reaches.
    /// </summary>
    [Theory]
    [InlineData(false, 3, 1, 180, 0.4f, 0)]
    [InlineData(false, 3, 1, 180, 0.8f, 1)]
    [InlineData(false, 3, 1, -180, 0.4f, 2)]
    [InlineData(false, 3, 2, -180, 0.4f, 2)]
    [InlineData(false, 3, 0, 180, 0.4f, 0)]
    [InlineData(false, 1, 0, -180, 0.4f, 0)]
    [InlineData(true, 3, 1, 180, 0.4f, 0)]
    [InlineData(true, 3, 1, -180, 0.4f, 2)]
    public void A_quick_swipe_turns_a_page_and_a_slow_one_settles_back(bool upright, int pages, int from, float way, float seconds, int to)
    {
        var pager = Pager<UIScrollPage>(pages, upright);
        pager.SetPage(from);
        // Drops what SetPage may have told, so that the swipe alone counts.
        _told.Clear();
        Swipe(upright ? new(0, way) : new(way, 0), seconds);
        _game.Step(40);
        Assert.Equal(to == from ? [] : [to], _told);
        var axis = upright ? RectTransform.Axis.Vertical : RectTransform.Axis.Horizontal;
        // A single page is its own case, because 0 / (1 - 1f) is NaN and not 0.
        Assert.Equal((to, pages == 1 ? 0 : to / (pages - 1f)), (pager.currentPageIndex, pager.pageScrollRect.PositionOn(axis)));
    }

    [Fact]
    public void Pages_that_do_not_exist_are_ignored_and_a_delayed_turn_calls_back()
    {
        var pager = Pager<UIScrollPage>(3);
        var calls = 0;
        // Both lie just outside the pages 0 to 2. Their callbacks must not run either: calls is
        // later 1 and then 2, from the two valid turns.
        foreach (var index in (int[])[-1, 3])
        {
            pager.SetPage(index);
            pager.ScrollToPage(index, 0, () => calls++);
        }
        pager.ScrollToPage(1, 0, () => calls++);
        // The delayed turn doesn't cancel the immediate one: after 10 frames page 1 is reached and
        // the half second is still running.
        pager.ScrollToPage(2, 0.5f, () => calls++);
        _game.Step(10);
        Assert.Equal((1, 1), (pager.currentPageIndex, calls));
        _game.Step(50);
        Assert.Equal((2, 2, 1), (pager.currentPageIndex, calls, pager.pageScrollRect.HorizontalNormalizedPosition));
    }

    [Fact]
    public void A_pager_that_is_hidden_in_a_drag_settles_when_it_is_shown_again()
    {
        var pager = Pager<UIScrollPage>(3);
        var finger = new Finger(_game);
        finger.Press("pager");
        finger.Move(new Vector2(300, 300));
        finger.Move(new Vector2(200, 300));
        // The finger is let go while the pager is inactive, so settling can't rest on the end of
        // the drag; showing the pager again has to bring the content back to page 0.
        pager.Object.SetActive(false);
        finger.Release();
        pager.Object.SetActive(true);
        _game.Step(40);
        Assert.Equal(0, pager.pageScrollRect.Content!.AnchoredPosition.x, 0.01f);
    }

    [Fact]
    public void A_page_that_is_still_settling_can_be_swiped_on()
    {
        var pager = Pager<UIScrollPage>(3);
        // No frames are added between the swipes beyond those of the finger, so the second one
        // starts before the first has settled. It must count from page 1, which gives 2.
        Swipe(new(-180, 0), 0.2f);
        Swipe(new(-180, 0), 0.2f);
        _game.Step(40);
        Assert.Equal(2, pager.currentPageIndex);
    }

    [Fact]
    public void While_dragging_is_off_nothing_turns()
    {
        var pager = Pager<UIScrollPage>(3, change: made => made.dragScrollEnabled = false);
        Swipe(new(-300, 0), 0.1f);
        _game.Step(40);
        Assert.Equal((0, 0), (pager.currentPageIndex, pager.pageScrollRect.Content!.AnchoredPosition.x));
    }

    /// <summary>What is done, and the page that is shown then, whose toggle is the only one that is on.</summary>
    [Theory]
    [InlineData("tap 2", 2)]
    [InlineData("swipe", 1)]
    [InlineData("tap 2 swipe", 2)]
    [InlineData("set 1 set 0 set 3", 1)]
    [InlineData("scroll 2 scroll 0", 2)]
    [InlineData("later 1", 1)]
    public void A_tab_page_has_a_toggle_for_each_page(string steps, int page)
    {
        var pager = Pager<UITabPage>(3, change: made =>
        {
            var group = ScreenParts.Place<ToggleGroup>(_canvas, "tabs", 0, 0);
            // Toggle i belongs to page i, and the first is on to match page 0. They are 40 wide
            // and 50 apart, so they don't overlap when a finger taps one.
            made.toggles = [.. Enumerable.Range(0, 3).Select(i =>
            {
                var toggle = ScreenParts.Place<Image>(group, $"tab {i}", 40, 40).Object.Add<Toggle>();
                toggle.RectTransform.AnchoredPosition = new(50 * i, -200);
                toggle.Group = group;
                toggle.Value = i == 0;
                return toggle;
            })];
        });
        var words = steps.Split(' ');
        // Each step but "swipe" takes two words: words[i++] steps over the name to the number, and
        // the loop's own i++ goes on to the next step. In "tap 2 swipe" i is 0, then 1, then 2.
        for (var i = 0; i < words.Length; i++)
        {
            if (words[i] == "swipe") Swipe(new(-180, 0), 0.2f);
            else
            {
                var index = int.Parse(words[i + 1]);
                switch (words[i++])
                {
                    case "tap": new Finger(_game).Tap($"tab {index}"); break;
                    case "set": pager.SetTab(index); break;
                    case "scroll": pager.ScrollToTab(index); break;
                    case "later": pager.ScrollToTab(index, 0.2f, null); break;
                }
            }
            _game.Step(40);
        }
        Assert.Equal((page, page / 2f), (pager.currentPageIndex, pager.pageScrollRect.HorizontalNormalizedPosition));
        Assert.Equal([page], Enumerable.Range(0, 3).Where(i => pager.toggles[i].Value));
    }

    /// <summary>Drags from the middle, with the way's first part at the beginning.</summary>
    void Swipe(Vector2 way, float seconds)
    {
        // The wait lies between two halves of the way: -180 in 0.4 seconds moves 90, waits, and
        // moves 90 more just before the release.
        var finger = new Finger(_game);
        finger.Press("pager");
        finger.Move(finger.Position + way / 2);
        finger.Wait(seconds);
        finger.Move(finger.Position + way / 2);
        finger.Release();
    }
}
