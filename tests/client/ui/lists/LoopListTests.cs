/*
 * Checks the recycling lists in a running game: which items have cells, where positions and bars
 * stand, and how drags, loading, hooks and faulty templates are handled. New builds a list with
 * its view, content, bar and pool, also for LoopListModel; Filled adds numbers and runs three
 * frames. The tests then call the list, advance _game, since part of the work happens in frames,
 * and read the cells through Shown or LongList.Seen. Many expected figures follow from rows of 50
 * in a view of 300, which make six to a view.
 */
using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.UI;
using KZ;
using Xunit;

namespace Tests;

public sealed class LoopListTests : IDisposable
{
    /// <summary>
    /// xUnit creates an instance for each test case, so no two cases share a game. The static
    /// Hooked.Recycled does outlive a case.
    /// </summary>
    readonly TestGame _game = LongList.NewGame();

    public void Dispose() => _game.Dispose();

    /// <summary>A list of rows with a height of 50 or of columns with a width of 100, or a grid with several cells in a line.</summary>
    public static T New<T>(int perLine = 1, bool reversed = false, bool isHidden = false) where T : UILoopScrollRect, new()
    {
        var upright = typeof(T) == typeof(UILoopVerticalScrollRect);
        var view = LongList.NewView();
        var content = perLine > 1 ? LongList.NewContent<GridLayout>(view, reversed)
            : upright ? LongList.NewContent<ColumnLayout>(view, reversed) : LongList.NewContent<RowLayout>(view, reversed);
        var (line, grid) = (content.Object.Get<LineLayout>(), content.Object.Get<GridLayout>());
        // The line layout must leave the sizes alone: cells keep the 100 x 50 of the prefab or the
        // height that Cell.UpdateView sets from a float.
        if (line) (line.ControlsWidth, line.ControlsHeight) = (false, false);
        if (grid)
        {
            grid.CellSize = new(100, 50);
            grid.Count = perLine;
            (grid.Limit, grid.StartAxis) = upright
                ? (GridLayout.Constraint.FixedColumns, GridLayout.Axis.Horizontal)
                : (GridLayout.Constraint.FixedRows, GridLayout.Axis.Vertical);
        }
        var bar = LongList.Below<ScrollBar>(view, "Bar", upright ? new(20, 300) : new(400, 20));
        bar.Runs = upright ? ScrollBar.Direction.TopToBottom : ScrollBar.Direction.LeftToRight;
        var list = view.Object.Add<T>();
        list.content = content;
        list.objectPool = LongList.NewPool(view, new(100, 50));
        list.reverseDirection = reversed;
        list.horizontal = !upright;
        list.vertical = upright;
        list.scrollSensitivity = 40;
        if (upright) list.verticalScrollbar = bar;
        else list.horizontalScrollbar = bar;
        view.Object.SetActive(!isHidden);
        return list;
    }

    /// <summary>
    /// The items are boxed ints, not floats, so Cell shows them without changing its height.
    /// Numbers(1, 20) gives just 20.
    /// </summary>
    public static object?[] Numbers(int count, int from = 0) => [.. Enumerable.Range(from, count).Cast<object>()];

    /// <summary>
    /// Lists the data of the active cells in the order of the content's children, including cells
    /// outside the view; hence seven for a filled list, although six rows of 50 fill its 300.
    /// </summary>
    static string Shown(UILoopScrollRect list) =>
        string.Join(' ', LongList.Cells(list.content!).Select(cell => $"{cell.data}"));

    UILoopVerticalScrollRect Filled(int count, int perLine = 1)
    {
        var list = New<UILoopVerticalScrollRect>(perLine);
        list.AppendData(new ArrayList(Numbers(count)), false);
        _game.Step(3);
        return list;
    }

    /// <summary>The number of items and of those in a line, the steps, where "|" is a frame, and the items that have cells then.</summary>
    [Theory]
    [InlineData(100, 1, "", "0 1 2 3 4 5 6")]
    [InlineData(100, 3, "", "0 1 2 3 4 5 6 7 8 9 10 11 12 13 14 15 16 17 18 19 20")]
    [InlineData(4, 1, "append:2", "0 1 2 3")]
    [InlineData(4, 1, "append:2 |", "0 1 2 3 0 1")]
    [InlineData(4, 3, "append:3 |", "0 1 2 3 0 1 2")]
    [InlineData(20, 1, "insert:2", "0 1 2 3 4 5 6")]
    [InlineData(20, 1, "insert:2 refresh", "0 1 0 1 2 3 4")]
    [InlineData(20, 1, "replace:0:x", "x 1 2 3 4 5 6")]
    [InlineData(20, 1, "replace:20:x replace:-1:x", "0 1 2 3 4 5 6")]
    [InlineData(6, 1, "leave:4 refresh", "0 1 2 3")]
    [InlineData(5, 1, "leave:3 reverse:0", "0 1 2")]
    [InlineData(20, 1, "reverse:5", "8 9 10 11 12 13 14")]
    [InlineData(40, 3, "reverse:0", "21 22 23 24 25 26 27 28 29 30 31 32 33 34 35 36 37 38 39")]
    [InlineData(20, 1, "refill:7", "7 8 9 10 11 12 13")]
    [InlineData(20, 1, "refill:18", "18 19")]
    [InlineData(20, 1, "refill:40", "13 14 15 16 17 18 19")]
    [InlineData(20, 1, "refill:-3", "0 1 2 3 4 5 6")]
    [InlineData(20, 1, "refill:13 leave:9 refresh", "2 3 4 5 6 7 8")]
    [InlineData(20, 3, "refill:2 |", "2 3 4 5 6 7 8 9 10 11 12 13 14 15 16 17 18 19")]
    [InlineData(20, 1, "clear", "")]
    [InlineData(20, 1, "clear append:9", "")]
    [InlineData(20, 1, "clear append:9 bounds", "0 1 2 3 4 5")]
    [InlineData(0, 3, "append:5 reverse:3 |", "0 1 2 3 4")]
    [InlineData(20, 1, "bounds bounds bounds |", "0 1 2 3 4 5 6 7 8 9")]
    public void Changes_of_the_cells(int count, int perLine, string steps, string shown)
    {
        var list = Filled(count, perLine);
        var data = new ArrayList(Numbers(count));
        // An untyped list isn't copied, so "leave" takes items away from the list on the screen too.
        list.RefreshData(data);
        // A frame runs only at "|", so the other cases show the cells straight after the calls.
        // Four items with "append:2" still show four; the two new ones get cells in the next
        // frame. Likewise "insert:2" leaves the old cells as they are until "refresh" draws them
        // again with 0 1 in front.
        foreach (var step in steps.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            var words = step.Split(':');
            var number = words.Length > 1 ? int.Parse(words[1]) : 0;
            switch (words[0])
            {
                case "append": list.AppendData(Numbers(number), false); break;
                case "insert": list.InsertDataAtStart(Numbers(number), false); break;
                case "replace": list.RefreshOneData(number, words[2]); break;
                // Cuts data down to its first items, so "leave:4" keeps 4 of 6. The number must
                // not exceed the count, because RemoveRange throws on a negative length.
                case "leave": data.RemoveRange(number, data.Count - number); break;
                case "refresh": list.RefreshCells(); break;
                case "refill": list.RefillCells(number); break;
                // Counts from the end: 5 of 20 items leaves out 15 to 19 and ends at 14. In lines
                // of three, 40 items end with a line that holds 39 alone.
                case "reverse": list.ReverseRefillCells(number); break;
                case "clear": list.ClearCells(); break;
                case "bounds": list.RefillBounds(false); break;
                case "|": _game.Step(); break;
            }
        }
        Assert.Equal(shown, Shown(list));
        Assert.Empty(_game.Complaints);
    }

    /// <summary>
    /// A hundred rows of 50 make 5000, of which the view shows 300, so the bar's size is 300 / 5000
    /// = 0.06 and the list can move by 4700. Position 0.5 is 2350, the upper edge of row 47; 0.505
    /// is 2373.5, which still shows the lower part of that row; 1 is 4700, where row 94 begins.
    /// </summary>
    [Fact]
    public void Positions_and_bars_count_all_items()
    {
        var list = Filled(100);
        var bar = list.verticalScrollbar!;
        Assert.Equal((0, 0, 0.06f), (list.verticalNormalizedPosition, bar.Value, bar.Size));
        var told = new List<float>();
        list.onValueChanged.Add(place => told.Add(place.y));
        (float Position, string First)[] steps = [(0.5f, "47"), (0.505f, "47 48"), (1, "94"), (0, "0"), (float.NaN, "0"), (7, "94")];
        foreach (var (position, first) in steps)
        {
            list.verticalNormalizedPosition = position;
            var seen = LongList.Seen(list.RectTransform, list.content!).Select(pair => $"{pair.Cell.data}");
            Assert.StartsWith(first, string.Join(' ', seen));
            _game.Step(2);
        }
        // Six positions give five calls: NaN leaves the list where it is, and 7 counts as 1.
        Assert.Equal([0.5f, 0.505f, 1, 0, 1], told.Select(place => MathF.Round(place, 5)));
        Assert.Equal((1, 0.06f), (bar.Value, bar.Size));
        list.ScrollToTopImmediate();
        list.RefreshData(Numbers(10));
        _game.Step();
        Assert.Equal(0.6f, bar.Size, 1e-5f);
        list.movementType = UILoopScrollRect.MovementType.Clamped;
        list.ScrollToBottomImmediate();
        _game.Step(5);
        // With 8 rows the content is 400 high and the bar 300 / 400 = 0.75; the list has to follow
        // its end, which has moved up. With 3 rows the content is shorter than the view, so the
        // bar is full and the position 0.
        list.RefreshData(Numbers(8));
        _game.Step(3);
        Assert.Equal((1, 0.75f), (bar.Value, bar.Size));
        list.RefreshData(Numbers(3));
        _game.Step(90);
        Assert.Equal((0, 1), (list.verticalNormalizedPosition, bar.Size));
        list.ClearCells();
        Assert.Equal(0.5f, list.verticalNormalizedPosition);
    }

    /// <summary>The rows get their heights when they are drawn, a frame after they were needed.</summary>
    [Fact]
    public void The_ends_are_exact_with_rows_of_different_heights()
    {
        var list = New<UILoopVerticalScrollRect>();
        ((RectTransform)list.objectPool!.prefab.Transform).SizeDelta = new(100, 150);
        list.objectPool.prefab.Add<Hooked>();
        // Both branches of the conditional become float, since 400f is one; Cell would ignore an
        // int and keep the prefab's height. Heights run from 30 to 34, but each seventh row has
        // 400, more than the whole view.
        list.AppendData([.. Enumerable.Range(0, 5000).Select(i => (object)(i % 7 == 0 ? 400f : 30 + i % 5))], false);
        list.RefillBounds(false);
        Assert.Equal(165, list.threshold, 1e-3f);
        _game.Step(10);
        foreach (var last in (bool[])[true, false, true])
        {
            if (last) list.ScrollToBottomImmediate();
            else list.ScrollToTopImmediate();
            _game.Step(10);
            // The view reaches from -150 to 150, so the last row's lower edge must lie on -150 and
            // the first row's upper edge on 150.
            var (cell, box) = LongList.Seen(list.RectTransform, list.content!).OrderBy(pair => pair.Cell.index).ElementAt(last ? ^1 : 0);
            Assert.Equal((last ? 4999 : 0, last ? -150 : 150), (cell.index, MathF.Round(last ? box.y : box.YMax, 1)));
            // A list at rest doesn't recycle cells.
            var returned = 0;
            Hooked.Recycled = () => returned++;
            _game.Step(5);
            Hooked.Recycled = null;
            Assert.Equal(0, returned);
        }
    }

    /// <summary>The distance to the end of the list, and how far it moves in the first frame.</summary>
    [Theory]
    [InlineData(50, 55)]
    [InlineData(100, 50)]
    public void The_automatic_scroll_reaches_the_last_item(float below, float step)
    {
        var list = Filled(40);
        // After Filled, seven rows of 50 reach 50 below the view of 300. RefillBounds adds an
        // eighth, which makes it 100.
        if (below > 50) list.RefillBounds(false);
        list.ScrollToBottomTest();
        _game.Step();
        Assert.Equal(step, list.content!.AnchoredPosition.y, 0.01f);
        _game.Step(200);
        Assert.Equal(1, list.verticalNormalizedPosition);
    }

    [Fact]
    public void Pulling_past_the_end_asks_for_more()
    {
        var list = Filled(20);
        var loads = 0;
        list.loadingObject = LongList.Below<Image>(list, "Loading", new(100, 80)).Object;
        list.loadingObject.SetActive(false);
        list.startLoadingAction = () => loads++;
        list.ScrollToBottomImmediate();
        void Pull(float way)
        {
            var finger = new Finger(_game);
            finger.Press(new Vector2(400, 300));
            for (var i = 1; i <= 5; i++) finger.Move(new Vector2(400, 300 + way * i / 5));
            finger.Wait(1);
            finger.Release();
            _game.Step(60);
        }

        // The first pull is long enough, but autoLoading is off; the second has it on, but is too
        // short. The two long pulls after that ask just once between them.
        Pull(140);
        Assert.Equal(0, loads);
        list.autoLoading = true;
        Pull(30);
        Assert.Equal(0, loads);
        Pull(140);
        // The loading object fills the gap that the pull has opened, so the list stays where the finger let it go.
        Assert.InRange(ScrollMotion.BoxOf(list.loadingObject.Get<RectTransform>()!, list.RectTransform).YMax, -110, -85);
        Pull(140);
        Assert.Equal(1, loads);
        // The loading object isn't a cell: it gets no item, and stays behind the last one.
        list.RefreshCells();
        list.AppendData(Numbers(1, 20), false);
        _game.Step(60);
        Assert.EndsWith("18 19 20", Shown(list));
        Assert.Same(list.loadingObject.Transform, list.content!.GetChild(list.content.ChildCount - 1));
        list.RefillCells(3);
        // RefillCells and ClearCells take the cells away but must leave the loading object in the
        // content; FinishLoading takes it out and makes it inactive.
        list.ClearCells();
        Assert.True(list.loadingObject && list.content.ChildCount == 1);
        list.FinishLoading();
        Assert.Equal((0, false), (list.content.ChildCount, list.loadingObject.Active));
    }

    [Fact]
    public void A_drag_belongs_to_the_primary_button_and_ends_when_the_list_is_disabled()
    {
        var (list, ended) = (Filled(100), 0);
        list.onEndDrag = () => ended++;
        var mouse = Finger.Mouse(_game);
        // The right button doesn't move the content, yet onEndDrag is called once for it, which
        // makes the count 1 for the rest of the test.
        mouse.Press(new Vector2(400, 300), KeyCode.MouseRight);
        mouse.Move(new Vector2(400, 400));
        mouse.Release(KeyCode.MouseRight);
        Assert.Equal((0, 1), (list.content!.AnchoredPosition.y, ended));
        var finger = new Finger(_game);
        finger.Press(new Vector2(400, 300));
        finger.Move(new Vector2(400, 280));
        finger.Move(new Vector2(400, 180));
        Assert.InRange(list.content.AnchoredPosition.y, -50, -40);
        // The bar shrinks by as much as the list is pulled past its start.
        Assert.Equal((300 + list.content.AnchoredPosition.y) / 5000, list.verticalScrollbar!.Size, 1e-4f);
        // The finger is still down here. Disabling drops the drag without a call to onEndDrag, so
        // the list goes back to 0 and the count stays 1.
        list.Enabled = false;
        list.Enabled = true;
        _game.Step(60);
        Assert.Equal(0, list.content.AnchoredPosition.y, 0.01f);
        Assert.Equal(1, ended);
    }

    [Fact]
    public void A_flung_list_needs_no_memory()
    {
        var list = Filled(2000);
        // The first round may still make cells and compile code, which allocates; the count is
        // checked in the second, when both are there already.
        for (var round = 0; round < 2; round++)
        {
            list.ScrollToTopImmediate();
            list.velocity = new(0, 9000);
            var before = GC.GetAllocatedBytesForCurrentThread();
            _game.Step(60);
            if (round == 1) Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        }
    }

    /// <summary>The hook of every cell acts on the list each time that an item is taken from it.</summary>
    [Theory]
    [InlineData("refill")]
    [InlineData("clear")]
    [InlineData("jump")]
    [InlineData("fail")]
    public void A_hook_that_calls_its_list_lets_it_end(string act)
    {
        var list = Filled(100);
        var left = 200;
        // Recycling calls the hook, and the hook can make the list recycle again, so left caps the
        // acts at 200. It drops below 200 as soon as the hook is called, which shows later that
        // the hook ran at all.
        Hooked.Recycled = () =>
        {
            if (left-- <= 0) return;
            switch (act)
            {
                case "refill": list.RefillCells(20); break;
                case "clear": list.ClearCells(); list.AppendData(Numbers(50), false); list.RefillBounds(false); break;
                case "jump": list.ScrollToBottomImmediate(); break;
                case "fail": throw new InvalidOperationException("on purpose");
            }
        };
        list.objectPool!.prefab.Add<Hooked>();
        list.objectPool.maxCount = 0;
        // Filled made its cells before the prefab had the hook, so the list is emptied and filled
        // again to get cells with it.
        list.ClearCells();
        list.AppendData(Numbers(60), false);
        _game.Step(3);
        list.ScrollToBottomImmediate();
        list.velocity = new(0, -2000);
        _game.Step(300);
        Assert.True(left < 200);
        Hooked.Recycled = null;
        var cells = LongList.Seen(list.RectTransform, list.content!).OrderBy(pair => pair.Cell.index);
        var seen = cells.Select(pair => (int)pair.Cell.data!).ToArray();
        // The seen items must be consecutive, without gaps or repeats, wherever the list has come
        // to rest. Six rows fill the view exactly, and seven are seen when the first is partly
        // hidden.
        Assert.Equal(Enumerable.Range(seen[0], seen.Length), seen);
        Assert.InRange(seen.Length, 6, 7);
        Assert.Equal(act == "fail", _game.Errors.Length > 0);
    }

    /// <summary>Calls back when its cell returns to the pool.</summary>
    sealed class Hooked : ScriptComponent
    {
        /// <summary>
        /// Shared by the hooks of all cells. A test that sets it puts it back to null, or it would
        /// act in a later one.
        /// </summary>
        public static Action? Recycled;

        [Message] void ScrollCellReturn() => Recycled?.Invoke();
    }

    [Theory]
    [InlineData("no fitter", "doesn't grow")]
    [InlineData("no layout", "doesn't grow")]
    [InlineData("no height", "doesn't grow")]
    [InlineData("no pool", "objectPool is missing")]
    [InlineData("no cell", "prefab is missing")]
    [InlineData("no content", "content is missing")]
    [InlineData("two axes", null)]
    public void A_faulty_template_is_told_once_and_makes_few_cells(string fault, string? told)
    {
        var list = New<UILoopVerticalScrollRect>();
        // Kept apart, because one fault sets list.content to null and the children are still
        // counted at the end.
        var content = list.content!;
        switch (fault)
        {
            case "no fitter": content.Get<ContentFitter>()!.Enabled = false; break;
            case "no layout": content.Get<ColumnLayout>()!.Enabled = false; break;
            case "no height": ((RectTransform)list.objectPool!.prefab.Transform).SizeDelta = default; break;
            case "no pool": list.objectPool = null; break;
            case "no cell": list.objectPool!.prefab = null!; break;
            case "no content": list.content = null; break;
            case "two axes": list.horizontal = true; break;
        }
        list.AppendData(Numbers(1000), false);
        list.RefillBounds(false);
        _game.Step(5);
        list.ScrollToBottomImmediate();
        new Finger(_game).Drag(new Vector2(400, 300), new Vector2(420, 400));
        _game.Step(60);
        // Of 1000 items at most eight may have cells, even if rows have no height or the content
        // doesn't grow, so that the view never gets full. Assert.Single then demands that the
        // calls, the drag and the frames together give one complaint, not one each.
        Assert.InRange(content.ChildCount, 0, 8);
        if (told is null) Assert.Empty(_game.Complaints);
        else Assert.Contains(told, Assert.Single(_game.Complaints));
        if (told is null) Assert.Equal(6, LongList.Seen(list.RectTransform, content).Count());
    }
}
