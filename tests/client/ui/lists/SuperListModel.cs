/*
 * Drives a SuperScrollview through random moves and data changes, and keeps beside it what the
 * list should hold. The constructor sets up a list and gives the same items to it and to Items,
 * then calls Begin. The overrides hand ListModel the measures of the view and the actions in Moves
 * and Changes. An action that alters the list's data must alter Items in the same way and order.
 * Target is the zero-based item to which a jump, a glide or a rebuild leads.
 */
using System;
using Engine;
using Engine.UI;
using KZ;

namespace Tests.client.ui.lists;

sealed class SuperListModel : ListModel
{
    readonly SuperScrollview _list;
    readonly ScrollView _scroll;

    public SuperListModel(TestGame game, Random random, int count, int perLine = 1, bool upright = true) : base(game, random)
    {
        _list = SuperScrollviewTests.New(perLine, upright, isHidden: Happens(4));
        _scroll = _list.Transform.Parent!.Get<ScrollView>()!;
        PerLine = perLine;
        Upright = upright;
        Spacing = Pick(0, 8);
        Content.Get<GridLayout>()!.Spacing = new(Spacing, Spacing);
        if (Happens(3)) _scroll.Movement = ScrollView.MovementType.Clamped;
        if (Happens(3))
        {
            _scroll.Viewport = NewPort();
            _scroll.VerticalBarVisibility = _scroll.HorizontalBarVisibility = ScrollView.BarVisibility.AutoHideAndExpandViewport;
        }
        Items.AddRange(New(count));
        _list.AppendData([.. Items], true);
        // Comes last, as the text names the movement chosen above and the list is filled by then.
        Begin($"{_scroll.Movement} super view {(upright ? "upright" : "sideways")}, {perLine} in a line");
    }

    protected override RectTransform View => _scroll.RectTransform;
    protected override RectTransform Content => _list.RectTransform;
    protected override bool Upright { get; }
    protected override int PerLine { get; }
    protected override float Spacing { get; }
    protected override int MostCells => _list.minAmount;
    protected override ScriptComponent[] Components => [_list, _scroll];
    protected override Action[] Moves => [Replace, Rebuild, Jump, Jump, Glide, Move, Fling];
    protected override Action[] Changes => [Append, Change];

    void Replace()
    {
        // Either 0 to 11 items, or one fewer, as many or one more than now, but not below zero.
        var others = New(Happens(3) ? Random.Next(12) : Math.Max(Items.Count + Random.Next(-1, 2), 0));
        Note($"replace by {others.Length}");
        Items.Clear();
        Items.AddRange(others);
        _list.SetDataAuto(others);
    }

    void Rebuild()
    {
        Append(rebuild: true);
        Target = 0;
    }

    void Jump() => GoTo(0);
    void Glide() => GoTo(Random.NextSingle());

    void GoTo(float seconds)
    {
        // The list counts from 1 here, so 0 and Count + 1 are numbers without an item.
        var item = Random.Next(Items.Count + 2);
        Note($"{(seconds > 0 ? "glide" : "jump")} to the {item}th");
        _list.MoveToTargetIndex(item, seconds);
        if (item == 0 || Items.Count == 0) return;
        // A jump to one of the last items stops earlier, where the last cells fill the view.
        var last = Items.Count - _list.minAmount + 1;
        // With 20 items and 12 cells, last is 9: a jump to 9 sets Target to 8, a jump to 15 leaves
        // it alone, and a glide to 21 sets it to 19.
        if (seconds > 0 || last <= 0 || item <= last) Target = Math.Min(item, Items.Count) - 1;
    }

    void Move()
    {
        var place = Pick(0, 1, Random.NextSingle());
        Note($"go to {place}");
        if (Upright) _scroll.VerticalNormalizedPosition = place;
        else _scroll.HorizontalNormalizedPosition = place;
    }

    void Fling()
    {
        var speed = Random.Next(-9000, 9000);
        Note($"fling with {speed}");
        _scroll.Velocity = new(speed, speed);
    }

    void Append() => Append(rebuild: false);

    void Append(bool rebuild)
    {
        var more = New(Random.Next(1, 30));
        Note($"append {more.Length}{(rebuild ? " and show the first" : "")}");
        Items.AddRange(more);
        _list.AppendData(more, rebuild);
    }

    void Change()
    {
        // Without items there is no index to draw, and Items[0] would throw.
        if (Items.Count == 0) return;
        var i = Random.Next(Items.Count);
        Note($"change {i}");
        // The assignment puts the new item into the model and passes the same one to the list.
        _list.RefreshCell(i, Items[i] = New(1)[0]);
    }
}
