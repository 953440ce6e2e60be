using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.UI;
using Veltra.Framework;
using Xunit;

namespace Tests.client.ui.dormant;

public sealed class TableViewTests : IDisposable
{
    readonly TestGame _game = new(options => options with { Width = 800, Height = 600 });
    readonly Canvas _canvas = new SceneObject("canvas").Add<Canvas>();
    readonly List<string> _calls = [];

    public void Dispose() => _game.Dispose();

    (ScrollView View, SceneObject Cell) Place<T>(bool upright, float size) where T : Component, new()
    {
        var view = ScreenParts.Place<Image>(_canvas, "view", 300, 300).Object;
        var made = view.Add<T>();
        var scroll = made is ScrollView own ? own : view.Add<ScrollView>();
        scroll.Viewport = ScreenParts.Place<RectTransform>(scroll, "port", 300, 300);
        scroll.Content = ScreenParts.Place<RectTransform>(scroll.Viewport, "content", 0, 0);
        (scroll.Horizontal, scroll.Vertical) = (!upright, upright);
        var cell = ScreenParts.Place<RectTransform>(scroll.Content, "cell", size, size);
        cell.AnchorMin = new(0, 1);
        cell.AnchorMax = new(0, 1);
        cell.Pivot = new(0, 1);
        return (scroll, cell.Object);
    }

    (UITableView Table, List<string> Items) Table(bool upright, uint cache, int count, float size = 100)
    {
        var (view, cell) = Place<UITableView>(upright, size);
        var table = (UITableView)view;
        var items = Enumerable.Range(0, count).Select(i => $"{i}").ToList();
        table.m_Cell = cell;
        table.m_Cache = cache;
        table.SetNumOfCellDelegate(() => items.Count);
        table.SetOnShowCellDelegate((index, o) => o.Name = items[index]);
        table.SetOnHideCellDelegate((index, o) => _calls.Add($"-{index}"));
        table.Init();
        return (table, items);
    }

    string Shown(UITableView table) => string.Join(' ', table.Content!.GetAllBelow<RectTransform>().Skip(1)
        .Select(cell => (cell.Name, Start: table.Vertical ? -cell.LocalPosition.y : cell.LocalPosition.x))
        .OrderBy(cell => cell.Start)
        .Select(cell => $"{cell.Name}:{cell.Start}"));

    [Theory]
    [InlineData(true, 0, "0:10 1:120 2:230", 340)]
    [InlineData(true, 5, "0:10 1:120 2:230 3:340 4:450", 560)]
    [InlineData(false, 0, "0:10 1:120 2:230", 340)]
    public void Its_cells_follow_the_view(bool upright, uint cache, string first, float length)
    {
        var (table, items) = Table(upright, cache, 10);
        Assert.Equal((first, length), (Shown(table), upright ? table.Content!.Rect.height : table.Content!.Rect.width));
        _game.Step();
        Assert.Equal((first, ScrollView.MovementType.Unrestricted), (Shown(table), table.Movement));

        // Through to the end and back, with an item removed and one put in on the way.
        for (var i = 0; i < 60; i++) Scroll(table, upright, 20);
        Assert.EndsWith("9:1000", Shown(table));
        Assert.Equal(ScrollView.MovementType.Elastic, table.Movement);
        _game.Step(60);
        Assert.Equal(810, upright ? table.Content.AnchoredPosition.y : -table.Content.AnchoredPosition.x, 0.1f);
        items.RemoveAt(0);
        table.RemoveAt(0);
        items.Insert(0, "new");
        table.Insert(0);
        for (var i = 0; i < 60; i++) Scroll(table, upright, -20);
        Assert.StartsWith("new:10 1:120", Shown(table));
        Assert.Contains("-0", _calls);
        _game.Step(60);
        Assert.Equal(0, Vector2.Distance(default, table.Content.AnchoredPosition), 0.1f);

        items.Insert(1, "second");
        table.Insert(1);
        Assert.StartsWith("new:10 second:120 1:230", Shown(table));
        table.Clear();
        Assert.Empty(Shown(table));
        Assert.Empty(_game.Complaints);
    }

    /// <summary>Only the way back to the first item gets longer.</summary>
    [Fact]
    public void An_item_that_is_put_in_above_moves_nothing_in_the_view()
    {
        var (table, items) = Table(true, 0, 10);
        for (var i = 0; i < 10; i++) Scroll(table, true, 20);
        items.Insert(0, "new");
        table.Insert(0);
        while (!Shown(table).StartsWith("new")) Scroll(table, true, -20);
        Assert.StartsWith("new:10 0:120", Shown(table));
        Assert.InRange(table.Content!.AnchoredPosition.y, 100, 120);
    }

    /// <summary>The first item in view, all items above it, the last item, and the only one in view.</summary>
    [Theory]
    [InlineData(100, 12, new[] { 2 }, "3:230 4:340 5:450")]
    [InlineData(100, 12, new[] { 0, 0 }, "2:10 3:120 4:230")]
    [InlineData(100, 40, new[] { 9 }, "6:670 7:780 8:890")]
    [InlineData(300, 16, new[] { 1 }, "2:320")]
    public void Removed_items_leave_no_gap(float size, int scrolls, int[] removed, string shown)
    {
        var (table, items) = Table(true, 0, 10, size);
        for (var i = 0; i < scrolls; i++) Scroll(table, true, 20);
        foreach (var index in removed)
        {
            items.RemoveAt(index);
            table.RemoveAt(index);
        }
        _game.Step(60);
        Assert.Equal(shown, Shown(table));
    }

    [Fact]
    public void What_is_missing_is_logged()
    {
        var (table, _) = Table(true, 0, 3);
        table.Viewport = null;
        table.ResetTableView();
        table.m_Cell = null;
        table.Init();
        Assert.Equal(["should set content and viewport ,and viewport is content parent", "cell is null"], _game.Errors);
    }

    [Fact]
    public void The_older_pager_makes_only_the_pages_in_view()
    {
        var (view, page) = Place<UIScrollPage>(false, 300);
        var pager = view.Get<UIScrollPage>()!;
        pager.m_PageItem = page;
        pager.PageNum = 5;
        pager.SetOnShowDelegate((index, o) => o.Name = $"{index}");
        pager.Reset();
        _game.Step(5);
        var seen = new List<string>();
        foreach (var way in (int[])[-100, -100, -100, -100, -100, 100])
        {
            new Finger(_game).Drag("view", new Vector2(400 + way, 300));
            _game.Step(60);
            var pages = view.Content!.GetAllBelow<RectTransform>().Skip(1).ToList();
            Assert.InRange(pages.Count, 1, 2);
            seen.Add(pages.Single(one => MathF.Abs(one.LocalPosition.x + view.Content.AnchoredPosition.x) < 1).Name);
        }
        Assert.Equal(["1", "2", "3", "4", "4", "3"], seen);
    }

    void Scroll(UITableView table, bool upright, float way)
    {
        table.StopMovement();
        table.Content!.AnchoredPosition += upright ? new(0, way) : new Vector2(-way, 0);
        _game.Step();
    }
}
