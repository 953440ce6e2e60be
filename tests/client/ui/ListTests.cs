/*
 * Checks how a UIBaseList turns data into cells and how its object pool lends and takes back their
 * objects. ListBuilder makes the list and its pool, with Letter as the template for cells. Letter
 * writes each draw and recycle into s_calls, and Do runs changes written as short words, so that a
 * row of the theory reads as a little script. Changes made between two frames may be merged, which
 * is why the frames are part of the script.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using KZ;
using Xunit;

namespace Tests;

public sealed class ListTests : IDisposable
{
    /// <summary>
    /// A cell that records what it draws and recycles. It requests another redraw while it draws, which the list must ignore.
    /// </summary>
    sealed class Letter : UIBaseCell
    {
        /// <summary>
        /// Uses the name from the last draw, so the record tells which item the cell had shown.
        /// </summary>
        public override void OnRecycle() => s_calls.Add($"-{Name}");

        protected override void UpdateView()
        {
            s_calls.Add(Name = $"{data}{index}");
            InvalidView();
        }
    }

    /// <summary>
    /// Static because the cells are copies made by the pool and hold no reference to the test. The
    /// theory clears it once a and b are shown, so that only the calls of its own steps remain.
    /// </summary>
    static readonly List<string> s_calls = [];

    readonly TestGame _game = new();
    readonly UIBaseList _list = ListBuilder.Around(ListBuilder.Cell<Letter>());

    UISimpleObjectPool Pool => _list.objectPool;

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// The list shows the items a and b. The steps, with "|" for a frame and two more frames at the end; the items that cells then draw and
    /// recycle (-), each with its index; those that are shown; and the number of cells in the pool.
    /// </summary>
    [Theory]
    [InlineData("", "", "a0 b1", 0)]
    [InlineData("array:xy array:c", "-a0 -b1 c0", "c0", 1)]
    [InlineData("array:", "-a0 -b1", "", 2)]
    [InlineData("list:", "", "a0 b1", 0)]
    [InlineData("list:c", "-a0 -b1 c0", "c0", 1)]
    [InlineData("clear refresh", "-a0 -b1", "", 2)]
    [InlineData("pushCell:c push:de", "c2 d3 e4", "a0 b1 c2 d3 e4", 0)]
    [InlineData("push:cde | clear", "c2 d3 e4 -a0 -b1 -c2 -d3 -e4", "", 3)]
    [InlineData("clear | pushCell:c", "-a0 -b1 c0", "c0", 1)]
    [InlineData("array:c pushCell:d", "-a0 -b1 d1 c0", "c0 d1", 0)]
    [InlineData("refresh", "a0 b1", "a0 b1", 0)]
    [InlineData("cell:1 cell:2 cell:-1", "b1", "a0 b1", 0)]
    [InlineData("cell:1:x cell:2:y", "x1", "a0 x1", 0)]
    [InlineData("cell:0:", "-a0", "a0 b1", 0)]
    [InlineData("array:c force cell:0:x", "-a0 -b1 x0", "x0", 1)]
    [InlineData("remove refresh", "-a0 -b1", "", 2)]
    public void Changes_of_a_list(string steps, string calls, string shown, int kept)
    {
        // Some rules the rows hold: an empty array empties the list, but an empty List leaves it
        // as it was. Of two arrays in one frame only the last is drawn. Indexes outside the list
        // are passed over. After "cell:0:" the item is null, so the cell is recycled but stays in
        // its row under its old name. "force" creates the cells at once, so "cell:0:x" finds one
        // and c is never drawn.
        Do("array:ab |");
        s_calls.Clear();
        Do(steps + " | |");
        // The heading is a fixed child and survives every change. When five cells are recycled the
        // pool still holds 3, its maxCount.
        Assert.Equal((calls, $"Heading {shown}".Trim(), kept),
            (string.Join(' ', s_calls), string.Join(' ', _list.Rows().Select(row => row.Name)), Pool.Transform.ChildCount));
        Assert.Empty(_game.Log);
    }

    [Fact]
    public void Objects_that_are_no_cells_are_placed_and_passed_over()
    {
        Pool.prefab = new SceneObject("Star");
        Do("array:ab | refresh cell:0:x pushCell:c");
        Assert.Equal("Heading Star Star Star", string.Join(' ', _list.Rows().Select(row => row.Name)));
        Assert.Empty(_game.Log);
    }

    [Fact]
    public void The_pool_keeps_only_its_own_and_hands_out_the_last_one_that_still_lives()
    {
        // The argument decides whether the object is handed out active. All three are out before
        // any is returned, so they are three different objects.
        var (first, second, third) = (Pool.GetObject(true), Pool.GetObject(false), Pool.GetObject(true));
        Assert.Equal((true, false), (first.Active, second.Active));
        SceneObject[] strangers = [new(), ListBuilder.Around(Pool.prefab).objectPool.GetObject(true)];
        foreach (var returned in strangers.Concat([first, second, third])) Pool.ReturnObject(returned);
        // Both strangers are destroyed when returned, even the one copied from the same prefab by
        // another pool. A destroyed object counts as false.
        Assert.DoesNotContain(strangers, stranger => stranger);
        Assert.False(first.Active);
        SceneObject.DestroyNow(third);
        // The last one returned comes out first. The third was destroyed while it lay in the pool,
        // so it is skipped and the second follows, then the first.
        Assert.Equal([second, first], [Pool.GetObject(true), Pool.GetObject(true)]);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(3)]
    public void A_copy_that_is_returned_twice_is_kept_once(int maxCount)
    {
        Pool.maxCount = maxCount;
        var copy = Pool.GetObject(true);
        Pool.ReturnObject(copy);
        // Moving the returned copy back among the rows makes RemoveCells return it a second time.
        // With a maxCount of 1 the pool is already full then, and the copy must not be destroyed
        // as surplus; with 3 there is room, and it must not be stored again.
        copy.Transform.Parent = _list.contentPanel;
        _list.RemoveCells();
        Assert.Contains("twice", Assert.Single(_game.Log).Text);
        Assert.Same(copy, Pool.GetObject(true));
        Assert.NotSame(copy, Pool.GetObject(true));
    }

    void Do(string steps)
    {
        foreach (var step in steps.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            var words = step.Split(':');
            // Each character after the last colon is one item: "push:de" gives d and e. A step
            // without a colon yields the letters of its own word, which its case does not use.
            object?[] letters = [.. words[^1].Cast<object>()];
            switch (words[0])
            {
                case "array": _list.SetData(letters); break;
                case "list": _list.SetData(letters.ToList()); break;
                case "clear": _list.Clear(); break;
                case "push": _list.PushData(letters.ToList()); break;
                case "pushCell": _list.PushCell(letters[0]); break;
                case "refresh": _list.Refresh(); break;
                // Must stand before the general "cell" case. "cell:1" only redraws, while
                // "cell:1:x" also sets the item, and "cell:0:" sets null because no letter is
                // left.
                case "cell" when words.Length == 2: _list.RefreshCell(int.Parse(words[1])); break;
                case "cell": _list.RefreshCell(int.Parse(words[1]), letters.FirstOrDefault()); break;
                case "force": _list.ForceUpdateView(); break;
                case "remove": _list.RemoveCells(); break;
                case "|": _game.Step(); break;
                default: throw new ArgumentException(step);
            }
        }
    }
}
