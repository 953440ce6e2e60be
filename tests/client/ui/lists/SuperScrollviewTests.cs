/*
 * Checks which cells a SuperScrollview shows and where its content lies after jumps, glides and
 * changes of the data. New builds a list in a scroll view and is shared with SuperListModel;
 * Filled adds numbered items and plays three frames, so that a test begins with a settled list.
 * Shown turns the cells into a line of text, to be compared with the expected items. Frames pass
 * only when a test steps the game, so a check without a step before it demands an effect at once.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.UI;
using KZ;
using Xunit;

namespace Tests;

public sealed class SuperScrollviewTests : IDisposable
{
    readonly TestGame _game = LongList.NewGame();

    public void Dispose() => _game.Dispose();

    /// <summary>A list with twelve lines of cells of 100 x 50, in a view that shows six rows or four columns.</summary>
    public static SuperScrollview New(int perLine = 1, bool upright = true, bool isHidden = false)
    {
        var view = LongList.NewView();
        var content = LongList.NewContent<GridLayout>(view);
        var grid = content.Object.Get<GridLayout>()!;
        grid.CellSize = new(100, 50);
        // The number of columns when upright, and of rows when sideways, as the limit below
        // decides.
        grid.Count = perLine;
        (grid.Limit, grid.StartAxis) = upright
            ? (GridLayout.Constraint.FixedColumns, GridLayout.Axis.Horizontal)
            : (GridLayout.Constraint.FixedRows, GridLayout.Axis.Vertical);
        var scroll = view.Object.Add<ScrollView>();
        scroll.Content = content;
        scroll.Horizontal = !upright;
        scroll.Vertical = upright;
        scroll.ScrollSensitivity = 40;
        var bar = LongList.Below<ScrollBar>(view, "Bar", upright ? new(20, 300) : new(400, 20));
        bar.Runs = upright ? ScrollBar.Direction.BottomToTop : ScrollBar.Direction.LeftToRight;
        if (upright) scroll.VerticalBar = bar;
        else scroll.HorizontalBar = bar;
        var list = content.Object.Add<SuperScrollview>();
        list.objectPool = LongList.NewPool(view, new(100, 50));
        // Twelve lines of cells, while the view shows fewer, so some cells lie outside it.
        list.minAmount = 12 * perLine;
        // Set at the end, when the list has its pool and its number of cells.
        view.Object.SetActive(!isHidden);
        return list;
    }

    SuperScrollview Filled(int count, int perLine = 1)
    {
        var list = New(perLine);
        list.AppendData(LoopListTests.Numbers(count), true);
        _game.Step(3);
        return list;
    }

    /// <summary>
    /// Sorts by index, since the order of the children need not be that of the items.
    /// </summary>
    static string Shown(SuperScrollview list) =>
        string.Join(' ', LongList.Cells(list.RectTransform).OrderBy(cell => cell.index).Select(cell => $"{cell.data}"));

    /// <summary>
    /// A jump, or a glide of the given seconds, to an item; then the items that have cells, and the line at the top of the view.
    /// </summary>
    [Theory]
    [InlineData(20, 0, 0, "0 1 2 3 4 5 6 7 8 9 10 11", 0)]
    [InlineData(20, 5, 0, "4 5 6 7 8 9 10 11 12 13 14 15", 4)]
    [InlineData(20, 15, 0, "9 10 11 12 13 14 15 16 17 18 19", 11)]
    [InlineData(20, 99, 0, "9 10 11 12 13 14 15 16 17 18 19", 11)]
    [InlineData(20, 15, 0.2f, "8 9 10 11 12 13 14 15 16 17 18 19", 14)]
    [InlineData(20, 20, 0.2f, "8 9 10 11 12 13 14 15 16 17 18 19", 14)]
    [InlineData(8, 7, 0, "0 1 2 3 4 5 6 7", 2)]
    [InlineData(3, 2, 0.2f, "0 1 2", 0)]
    [InlineData(20, 5, float.NaN, "4 5 6 7 8 9 10 11 12 13 14 15", 4)]
    [InlineData(37, 2, 0, "0 1 2 3 4 5 6 7 8 9 10 11 12 13 14 15 16 17 18 19 20 21 22 23 24 25 26 27 28 29 30 31 32 33 34 35", 0, 3)]
    [InlineData(37, 37, 0.2f, "1 2 3 4 5 6 7 8 9 10 11 12 13 14 15 16 17 18 19 20 21 22 23 24 25 26 27 28 29 30 31 32 33 34 35 36", 7, 3)]
    public void A_jump_takes_an_item_to_the_top(int count, int index, float time, string shown, int top, int perLine = 1)
    {
        // Items are counted from 1 in a jump: 5 brings item 4 to the top, at 4 * 50 = 200. The
        // content's end limits this: 8 items are 400 long in a view of 300, so the top line is at
        // most 2. Three in a line make 13 lines of 37 items, 650 long, and the last top line is 7.
        var list = Filled(count, perLine);
        list.MoveToTargetIndex(index, time);
        // A glide needs frames to arrive, but a jump must show its cells at once. NaN is not above
        // 0, and its row expects the same as a jump.
        if (time > 0) _game.Step(15);
        Assert.Equal(shown, Shown(list));
        _game.Step(15);
        Assert.Equal(top * 50, MathF.Round(list.RectTransform.AnchoredPosition.y, 2));
    }

    [Fact]
    public void A_jump_ends_a_glide()
    {
        var list = Filled(100);
        list.MoveToTargetIndex(80, 0.5f);
        _game.Step(2);
        list.MoveToTargetIndex(1, 0);
        // Time in which a glide that was still running would carry the list away from the top.
        _game.Step(30);
        Assert.Equal(0, list.RectTransform.AnchoredPosition.y, 0.01f);
        Assert.Equal("0 1 2 3 4 5 6 7 8 9 10 11", Shown(list));
    }

    [Fact]
    public void The_content_is_as_long_as_all_items()
    {
        var list = Filled(20);
        var grid = list.Object.Get<GridLayout>()!;
        // Twenty cells of 100 x 50 give 2000 and 1000. With more items than cells the grid is off;
        // with five it is on again and the content is 5 * 50 = 250 long.
        Assert.Equal((new Vector2(2000, 1000), false), (list.RectTransform.SizeDelta, grid.Enabled));
        list.SetDataAuto(LoopListTests.Numbers(5));
        _game.Step(2);
        Assert.Equal((new Vector2(100, 250), true), (list.RectTransform.SizeDelta, grid.Enabled));
        Assert.Equal("0 1 2 3 4", Shown(list));
    }

    [Fact]
    public void Changes_of_the_data()
    {
        var list = Filled(14);
        list.SetDataAuto(LoopListTests.Numbers(14, 100));
        Assert.StartsWith("100 101", Shown(list));
        // Item 13 has no cell yet, so this alters only the data and is seen after the jump below.
        list.RefreshCell(13, "late");
        list.RefreshCell(1, "x");
        // Neither null nor an index past the end changes anything: 102 stays, and no error is
        // thrown.
        list.RefreshCell(2, null);
        list.RefreshCell(14, "nowhere");
        Assert.StartsWith("100 x 102", Shown(list));
        list.MoveToTargetIndex(13, 0);
        // The last cell has no item until there is one more.
        Assert.EndsWith("112 late", Shown(list));
        list.AppendData(LoopListTests.Numbers(2, 200), false);
        Assert.EndsWith("112 late 200", Shown(list));
        // An empty list given to SetData leaves the cells as they are; ClearCells is what empties
        // them.
        list.SetData(new List<object?>());
        Assert.EndsWith("112 late 200", Shown(list));
        list.ClearCells();
        _game.Step(2);
        Assert.Equal(("", 0), (Shown(list), list.RectTransform.SizeDelta.y));
        list.AppendData(LoopListTests.Numbers(3), false);
        // The first three items leave nine cells free, which the next ones fill without a rebuild.
        list.AppendData(LoopListTests.Numbers(30, 3), false);
        Assert.Equal("0 1 2 3 4 5 6 7 8 9 10 11", Shown(list));
    }

    /// <summary>Five items, to which each request adds five more.</summary>
    [Theory]
    [InlineData("append")]
    [InlineData("rebuild")]
    [InlineData("fail")]
    public void Nearing_the_end_asks_for_more(string act)
    {
        var list = New();
        var requests = 0;
        list.needRequestData = () =>
        {
            // Ends a list that never stops asking; the count below then fails the test.
            if (++requests > 50) return;
            if (act == "fail") throw new InvalidOperationException("on purpose");
            // The first request adds 5 to 9, the second 10 to 14. Fifteen items fill the twelve
            // cells, so there is no third.
            list.AppendData(LoopListTests.Numbers(5, requests * 5), act == "rebuild");
        };
        list.AppendData(LoopListTests.Numbers(5), true);
        _game.Step(5);
        // After a failed request the list keeps its five items, reports one error and does not ask
        // again.
        var (asked, shown, errors) = act == "fail" ? (1, 5, 1) : (2, 12, 0);
        Assert.Equal((asked, errors), (requests, _game.Errors.Length));
        Assert.Equal(string.Join(' ', Enumerable.Range(0, shown)), Shown(list));
    }

    [Fact]
    public void A_template_without_a_scroll_view_is_told_once()
    {
        var list = new SceneObject("Lonely").Add<SuperScrollview>();
        list.AppendData(LoopListTests.Numbers(5), true);
        list.MoveToTargetIndex(3, 0);
        list.ClearCells();
        _game.Step(3);
        // Three calls need the scroll view, yet only one error may come of them.
        Assert.Contains("scroll view", Assert.Single(_game.Errors));
    }
}
