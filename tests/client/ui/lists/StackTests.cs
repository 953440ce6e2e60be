using System;
using System.Linq;
using Engine;
using Engine.UI;
using KZ;
using Xunit;

namespace Tests.client.ui.lists;

/// <summary>Lists whose items pile up, scroll views in one another, and one that only scrolls when it must.</summary>
public sealed class StackTests : IDisposable
{
    readonly TestGame _game = new(options => options with { Width = 800, Height = 600 });
    readonly Canvas _canvas = new SceneObject("canvas").Add<Canvas>();

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// The positions to which the content is moved, one after another, with "+" for another item, and where the items are then. They pile
    /// up at 0 and at 400.
    /// </summary>
    [Theory]
    [InlineData("", "0 100 200 300 380 390 400 400 400 400")]
    [InlineData("50", "0 100 200 300 380 390 400 400 400 400")]
    [InlineData("-250", "0 10 20 50 150 250 350 380 390 400")]
    [InlineData("-250 -490", "0 0 0 0 10 20 110 210 310 400")]
    [InlineData("-250 -490 -600", "0 0 0 0 10 20 110 210 310 400")]
    [InlineData("-490 -250", "0 10 20 50 150 250 350 380 390 400")]
    [InlineData("-490 +", "0 0 0 0 10 20 110 210 310 390 400")]
    public void Items_pile_up_at_both_edges(string moves, string places)
    {
        var root = ScreenParts.Place<RectTransform>(_canvas, "list", 400, 300);
        root.Object.SetActive(false);
        var list = root.Object.Add<UIStackSlidingList>();
        list.contentPanel = ScreenParts.Place<RectTransform>(root, "items", 0, 0);
        list.objectPool = ScreenParts.Place<UISimpleObjectPool>(root, "pool", 0, 0);
        list.objectPool.prefab = ListBuilder.Cell<UIBaseCell>();
        list.ContentTrans = ScreenParts.Place<RectTransform>(root, "content", 0, 0).Object;
        list.ItemLen = 90;
        list.ItemSpace = 10;
        list.minValue = 0;
        list.maxValue = 400;
        list.spaceValue = 10;
        ScreenParts.Place<Image>(list.contentPanel, "heading", 10, 10);
        list.fixedChildCount = 1;
        root.Object.SetActive(true);
        list.datas = [.. Enumerable.Range(0, 10).Cast<object>()];
        _game.Step(2);
        foreach (var move in moves.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (move == "+") list.PushCell(10);
            else list.ContentTrans.Transform.LocalPosition = new(float.Parse(move), 0, 0);
            _game.Step();
        }
        // The rows are drawn in this order, the last one in front.
        var drawn = list.Rows().Skip(1).Select(row => row.Get<UIBaseCell>()!).ToList();
        Assert.Equal(places, string.Join(' ', drawn.OrderBy(cell => cell.index).Select(cell => cell.Transform.LocalPosition.x)));
        Assert.True(drawn.FindIndex(cell => cell.index == 8) > drawn.FindIndex(cell => cell.index == 9));
        // The heading is still the first child, and so it survives.
        list.Clear();
        _game.Step();
        Assert.Equal("heading", Assert.Single(list.Rows()).Name);
    }

    /// <summary>
    /// A finger drags a horizontal list that lies in a vertical one. Expected is which of them moves: the inner (i) or the outer one (o).
    /// </summary>
    [Theory]
    [InlineData(-60, 5, "i")]
    [InlineData(5, 60, "o")]
    public void The_direction_of_a_drag_decides_which_view_it_moves(float x, float y, string moved)
    {
        var (outer, inner) = Nested();
        foreach (var _ in (int[])[1, 2])
        {
            var before = (inner.Content!.AnchoredPosition.x, outer.Content!.AnchoredPosition.y);
            new Finger(_game).Drag("inner", new Vector2(400 + 5 * x / 2, 300 + 5 * y / 2), frames: 20);
            var (across, up) = (inner.Content.AnchoredPosition.x - before.x, outer.Content.AnchoredPosition.y - before.y);
            Assert.Equal(moved, MathF.Abs(across) > 50 ? "i" : MathF.Abs(up) > 50 ? "o" : "");
            Assert.Equal(moved == "i", inner.Enabled);
            outer.StopMovement();
            outer.VerticalNormalizedPosition = 1;
            _game.Step(2);
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_outer_view_is_let_go_when_the_inner_one_takes_over_or_is_hidden(bool hides)
    {
        var (outer, inner) = Nested();
        var finger = new Finger(_game);
        finger.Drag("inner", new Vector2(400, 400), frames: 10);
        outer.StopMovement();
        outer.VerticalNormalizedPosition = 1;
        _game.Step();
        finger.Press("inner");
        for (var i = 0; i < 6; i++) finger.Move(finger.Position + (hides ? new(0, -20) : new Vector2(-20, 0)));
        Assert.Equal(!hides, inner.Enabled);
        if (hides) inner.Object.SetActive(false);
        // Beyond its limit, a view springs back when no finger holds it.
        outer.Content!.AnchoredPosition = new(0, -80);
        _game.Step(60);
        Assert.Equal(0, outer.Content.AnchoredPosition.y, 0.01f);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_view_scrolls_only_while_its_content_is_larger(bool upright)
    {
        var view = ScreenParts.Place<Image>(_canvas, "view", 400, 400).Object.Add<ScrollView>();
        view.Content = ScreenParts.Place<RectTransform>(view, "content", 100, 100);
        (view.Horizontal, view.Vertical) = (!upright, upright);
        view.Content.Object.Add<UIScrollRectAutoSwitch>().scrollrect = view;
        foreach (var size in (int[])[900, 300, 401])
        {
            view.Content.SizeDelta = new(size, size);
            _game.Step(2);
            Assert.Equal(size > 400, view.Enabled);
            // Content that was scrolled to its end comes back into sight when it fits.
            if (size > 400) view.NormalizedPosition = new(1, 0);
            else Assert.InRange(view.Content.AnchoredPosition.Length, 0, 50);
        }
    }

    (ScrollView Outer, ScrollView Inner) Nested()
    {
        var outer = ScreenParts.List<ColumnLayout>(_canvas, "outer", 12);
        var inner = ScreenParts.List<RowLayout>(outer.Content!, "inner", 12);
        inner.Transform.SiblingIndex = 0;
        inner.Object.Add<UIScrollViewLayers>().parentScrollRect = outer;
        _game.Step(2);
        return (outer, inner);
    }
}
