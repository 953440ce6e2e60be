/*
 * Drives a recycling list with random steps and keeps the expected items beside it in Items. The
 * constructor builds the list with LoopListTests.New, varies its settings by chance and gives it
 * the first items. Moves and Changes hand the base class the actions that it can run; these note
 * what they do and keep Items in step with the list. Target names the item that a move should end
 * at, where that can be told beforehand.
 */
using System;
using System.Linq;
using Engine;
using Engine.UI;
using KZ;

namespace Tests.client.ui.lists;

sealed class LoopListModel : ListModel
{
    readonly UILoopScrollRect _list;

    /// <summary>True if the rows have different heights, which they get when they are drawn.</summary>
    readonly bool _isUneven;

    public LoopListModel(TestGame game, Random random, int count, int perLine = 1, bool upright = true, bool reversed = false)
        : base(game, random)
    {
        _list = upright
            ? LoopListTests.New<UILoopVerticalScrollRect>(perLine, reversed, isHidden: Happens(4))
            : LoopListTests.New<UILoopHorizontalScrollRect>(perLine, reversed, isHidden: Happens(4));
        PerLine = perLine;
        Upright = upright;
        Spacing = Pick(0, 8);
        _isUneven = upright && perLine == 1 && count < 1000 && Happens(2);
        var (line, grid) = (Content.Get<LineLayout>(), Content.Get<GridLayout>());
        if (line) line.Spacing = Spacing;
        if (grid) grid.Spacing = new(Spacing, Spacing);
        if (Happens(2)) _list.horizontal = _list.vertical = true;
        if (Happens(3)) _list.movementType = UILoopScrollRect.MovementType.Clamped;
        if (Happens(3))
        {
            _list.viewport = NewPort();
            _list.verticalScrollbarVisibility = UILoopScrollRect.ScrollbarVisibility.AutoHideAndExpandViewport;
            _list.horizontalScrollbarVisibility = UILoopScrollRect.ScrollbarVisibility.AutoHideAndExpandViewport;
        }
        Items.AddRange(NewItems(count));
        // The spread makes a new array, so later edits of Items don't reach the list by
        // themselves; a change has to be made on both sides.
        _list.AppendData([.. Items], false);
        var axes = _list.horizontal && _list.vertical ? "on both axes" : upright ? "upright" : "sideways";
        Begin($"{_list.movementType} loop list {axes}, {perLine} in a line{(reversed ? ", reversed" : "")}{(_isUneven ? ", uneven" : "")}");
    }

    /// <summary>
    /// The constructor below the base sets what these return, so they are of no use while the base
    /// constructor runs: _list is null then, PerLine 0 and Upright false.
    /// </summary>
    protected override RectTransform View => _list.RectTransform;
    protected override RectTransform Content => _list.content!;
    protected override bool Upright { get; }
    protected override int PerLine { get; }
    protected override float Spacing { get; }
    protected override ScriptComponent[] Components => [_list];
    protected override Action[] Moves => [Replace, Start, Refill, ReverseRefill, Jump, Jump, Fling];
    protected override Action[] Changes => [Append, Change];

    /// <summary>
    /// Uneven rows go down from 0, so a row's lower edge is minus the heights and gaps before it,
    /// minus its own height. With heights of 30 and 40 and a spacing of 8, item 1 starts at 38 and
    /// its box at y = -78. The casts need boxed floats, which NewItems makes for an uneven list.
    /// </summary>
    protected override Rect PlaceOf(int item)
    {
        if (!_isUneven) return base.PlaceOf(item);
        var start = Items.Take(item).Sum(other => (float)other! + Spacing);
        var height = (float)Items[item]!;
        return new(0, -start - height, 100, height);
    }

    /// <summary>New items. Those of an uneven list are the heights of their rows.</summary>
    object?[] NewItems(int count) =>
        _isUneven ? [.. New(count).Select(item => (object)(30 + (int)item! * 17 % 60 + (int)item / 10_000f))] : New(count);

    void Replace()
    {
        var others = NewItems(Happens(3) ? Random.Next(12) : Math.Max(Items.Count + Random.Next(-5, 5), 0));
        Note($"replace by {others.Length}");
        Items.Clear();
        Items.AddRange(others);
        _list.RefreshData(others);
    }

    void Start()
    {
        Items.Clear();
        Items.AddRange(NewItems(Random.Next(2) * 40 + Random.Next(10)));
        Note($"clear, {Items.Count} others");
        _list.ClearCells();
        _list.AppendData([.. Items], false);
        if (Happens(2)) _list.RefillBounds(_list.reverseDirection);
    }

    /// <summary>
    /// Picks the start of a line, which may lie past the end: 20 items in lines of 3 give Next(8) *
    /// 3, so 0 to 21. For a reversed list the index is turned round to count from the other end.
    /// </summary>
    void Refill()
    {
        var item = Random.Next(Items.Count / PerLine + 2) * PerLine;
        Note($"refill from {item}");
        _list.RefillCells(_list.reverseDirection ? Items.Count - item : item);
        // Near its end the list goes back until the view is full. Rows before the item that grow when they are drawn move it.
        if (item < Items.Count - 10 * PerLine && !_list.reverseDirection && !_isUneven) Target = item;
    }

    void ReverseRefill()
    {
        var index = Random.Next(Items.Count + 3);
        Note($"refill to {index} from the end");
        _list.ReverseRefillCells(index);
    }

    void Jump()
    {
        var (place, across) = (Pick(0, 0.2f, 0.5f, 1, 1.3f), Random.Next(2));
        Note($"go to {place}, across to {across}");
        _list.normalizedPosition = Upright ? new(across, place) : new(place, across);
        if (!LongList.Cells(Content).Any() || !_list.velocity.Equals(default)) return;
        if (place == 0) Target = 0;
        if (place >= 1) Target = Items.Count - 1;
    }

    void Fling()
    {
        var speed = Random.Next(-9000, 9000);
        Note($"fling with {speed}");
        _list.velocity = new(speed, speed);
    }

    /// <summary>
    /// The old target is dropped before Items grows, because the comparison needs the last index
    /// from before the append.
    /// </summary>
    void Append()
    {
        // A list that is still on its way may now go further.
        if (Target == Items.Count - 1 || !_list.velocity.Equals(default)) Target = null;
        var more = NewItems(Random.Next(1, 30));
        Note($"append {more.Length}");
        Items.AddRange(more);
        _list.AppendData(more, false);
    }

    /// <summary>
    /// An empty list has no index to change. The assignment passes on its value, so Items and the
    /// list get the same object.
    /// </summary>
    void Change()
    {
        if (Items.Count == 0) return;
        var i = Random.Next(Items.Count);
        Note($"change {i}");
        _list.RefreshOneData(i, Items[i] = NewItems(1)[0]);
    }
}
