/*
 * Checks where lists derived from UIGlidingList come to rest after calls, drags and changes of
 * their scroll view. ListOf builds a list in a column or row layout, fills it and lets two frames
 * pass. The tests then read the content's AnchoredPosition: y grows as a column scrolls on, and x
 * falls as a row does. Because an item measures 100, a position divided by 100 tells which item
 * comes first in the view.
 */
using System;
using System.Linq;
using Engine;
using Engine.UI;
using KZ;
using Xunit;

namespace Tests.client.ui.lists;

/// <summary>Lists of items of 100 by 100 in a view that shows four across or three down.</summary>
public sealed class GlidingListTests : IDisposable
{
    /// <summary>
    /// Field initializers run from top to bottom, so the game is there before the canvas is made in
    /// its scene.
    /// </summary>
    readonly TestGame _game = new(options => options with { Width = 800, Height = 600 });
    readonly Canvas _canvas = new SceneObject("canvas").Add<Canvas>();

    public void Dispose() => _game.Dispose();

    T ListOf<T, TLayout>(int items, Action<T>? change = null) where T : UIGlidingList, new() where TLayout : LineLayout, new()
    {
        var view = ScreenParts.List<TLayout>(_canvas, "list", 0);
        view.Object.SetActive(false);
        var list = view.Object.Add<T>();
        list.scroll = view;
        list.visibleCount = typeof(TLayout) == typeof(RowLayout) ? 4 : 3;
        list.contentPanel = view.Content!;
        list.objectPool = ScreenParts.Place<UISimpleObjectPool>(view, "pool", 0, 0);
        list.objectPool.prefab = new SceneObject("cell");
        list.objectPool.prefab.Add<Image>();
        // The change comes last but before the list is switched on, so it can override the set-up,
        // even by taking the scroll view away, and the list starts with the result.
        change?.Invoke(list);
        view.Object.SetActive(true);
        list.SetData(new object?[items]);
        _game.Step(2);
        return list;
    }

    /// <summary>The requested index, and how far the first item then lies above the view.</summary>
    [Theory]
    [InlineData(10, true, 3, 300)]
    [InlineData(10, true, 9, 700)]
    [InlineData(10, true, 8, 700)]
    [InlineData(10, true, -1, 0)]
    [InlineData(10, false, 7, 700)]
    [InlineData(2, true, 1, 0)]
    [InlineData(0, true, 5, 0)]
    public void An_item_comes_to_the_start_at_once_or_smoothly(int items, bool limited, int index, float scrolled)
    {
        var list = ListOf<UIScrollList, ColumnLayout>(items, made => made.scrollLimit = limited);
        list.ScrollToIndex(index, immediate: true);
        // Ten items are 1000 high and the view shows 300, so the end is at 700: index 3 gives 300,
        // but 8 and 9 both stop at 700. Two items fit into the view and stay at 0.
        Assert.Equal(scrolled, list.scroll.Content!.AnchoredPosition.y, 0.01f);
        list.ScrollToTopImmediate();
        list.ScrollToIndex(index, immediate: false);
        _game.Step();
        // After one frame at most half of the way may be done, which tells a smooth scroll from a
        // jump.
        Assert.InRange(list.scroll.Content.AnchoredPosition.y, 0, scrolled * 0.5f);
        _game.Step(40);
        Assert.Equal(scrolled, list.scroll.Content.AnchoredPosition.y, 0.01f);
        Assert.Empty(_game.Complaints);
    }

    [Fact]
    public void A_list_that_has_arrived_lets_itself_be_dragged_even_when_little_is_hidden()
    {
        var list = ListOf<UIScrollList, ColumnLayout>(3);
        list.scroll.RectTransform.SizeDelta = new(400, 280);
        list.ScrollToBottomSmooth();
        for (var i = 0; i < 1000; i++) _game.Step(1, 0.002f);
        Assert.Equal(20, list.scroll.Content!.AnchoredPosition.y, 0.1f);
        // The items are 300 high in a view of 280, so 20 is the end and half of it is 10. A list
        // that was still gliding to its end would pull the content back towards 20.
        list.scroll.VerticalNormalizedPosition = 0.5f;
        _game.Step();
        Assert.Equal(10, list.scroll.Content.AnchoredPosition.y, 0.1f);
    }

    [Fact]
    public void A_list_without_manual_scrolling_moves_only_by_its_operations()
    {
        var list = ListOf<UIScrollList, RowLayout>(10, made => made.canManualScroll = false);
        new Finger(_game).Drag("list", new Vector2(100, 300));
        Assert.Equal(0, list.scroll.Content!.AnchoredPosition.x);
        list.ScrollToBottomImmediate();
        // Ten items are 1000 wide and the view 400, so the far end is at -600.
        Assert.Equal(-600, list.scroll.Content.AnchoredPosition.x, 0.01f);
    }

    /// <summary>The distances of several drags, in pixels, and the item that is the first one in the view then.</summary>
    [Theory]
    [InlineData(10, "-20", 1)]
    [InlineData(10, "-300 -20 -20 40", 2)]
    [InlineData(10, "40", 0)]
    [InlineData(6, "-20 -20 -20 -20", 2)]
    [InlineData(3, "-20 -20", 0)]
    public void A_drag_makes_one_step(int items, string drags, int first)
    {
        var list = ListOf<UIScrollStepList, RowLayout>(items);
        _game.Step(2);
        var finger = new Finger(_game);
        foreach (var drag in drags.Split(' ').Select(float.Parse))
        {
            finger.Drag("list", new Vector2(400 + drag, 300), frames: 2);
            _game.Step(40);
        }
        // The length of a drag doesn't matter: -300, -20, -20 and 40 lead to the items 1, 2, 3 and
        // 2. Six items stop at 2, because four are in view, and three items can't move at all.
        Assert.Equal(-100 * first, list.scroll.Content!.AnchoredPosition.x, 0.01f);
    }

    [Fact]
    public void A_list_without_its_scroll_view_says_so_once()
    {
        var list = ListOf<UIScrollList, ColumnLayout>(3, made => made.scroll = null!);
        list.ScrollToBottomSmooth();
        list.ScrollToTopImmediate();
        _game.Step(3);
        Assert.Contains("canvas/list: UIScrollList needs its scroll", Assert.Single(_game.Complaints));
    }
}
