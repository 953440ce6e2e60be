using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using KZ;
using Xunit;

namespace Tests;

/// <summary>Random gestures and changes on long lists. Whatever has happened, a list that rests shows the right items everywhere.</summary>
public sealed class ListModelTests : IDisposable
{
    /// <summary>A list under test: its items as they should be, and what can be done to it besides gestures.</summary>
    public sealed record Subject(RectTransform View, RectTransform Content, List<object?> Items, Action<Random>[] Changes, int PerLine = 1, bool Upright = true)
    {
        /// <summary>The most cells that may live: the view has room for six lines.</summary>
        public int Most { get; init; } = 12 * PerLine;
    }

    static readonly Dictionary<string, Func<int, Subject>> s_lists = new()
    {
        ["rows"] = count => Loop<UILoopVerticalScrollRect>(count),
        ["columns"] = count => Loop<UILoopHorizontalScrollRect>(count),
        ["grid"] = count => Loop<UILoopVerticalScrollRect>(count, 3),
        ["sideways grid"] = count => Loop<UILoopHorizontalScrollRect>(count, 3),
        ["reversed"] = count => Loop<UILoopVerticalScrollRect>(count, reversed: true),
        ["super"] = count => Super(count),
        ["super grid"] = count => Super(count, 3),
        ["sideways super grid"] = count => Super(count, 2, upright: false),
    };

    readonly TestGame _game = LongList.NewGame();

    public static TheoryData<string, int> Lists
    {
        get
        {
            var cases = new TheoryData<string, int>();
            foreach (var name in s_lists.Keys)
                foreach (var count in (int[])[0, 5, 100_000]) cases.Add(name, count);
            return cases;
        }
    }

    public void Dispose() => _game.Dispose();

    [Theory]
    [MemberData(nameof(Lists))]
    public void A_list_that_rests_shows_the_right_items(string name, int count)
    {
        var list = s_lists[name](count);
        _game.Step(3);
        Check(list, "the start");
        var random = new Random(count);
        for (var round = 0; round < 40; round++)
        {
            var act = random.Next(4 + list.Changes.Length);
            switch (act)
            {
                case 0: Drag(list, random, frames: random.Next(2, 10)); break;
                case 1: Drag(list, random, frames: 1); break;
                case 2: Finger.Mouse(_game).Turn(LongList.View, new(0, random.Next(-30, 30))); break;
                case 3: new Finger(_game).Tap(Finger.On(LongList.Bar, random.NextSingle(), random.NextSingle())); break;
                default: list.Changes[act - 4](random); break;
            }
            _game.Step(75);
            Check(list, $"round {round}, act {act}");
        }
        Assert.Empty(_game.Complaints);
    }

    void Drag(Subject list, Random random, int frames)
    {
        Vector2 from = new(220 + random.Next(360), 170 + random.Next(260));
        new Finger(_game).Drag(from, from + new Vector2(random.Next(-200, 200), random.Next(-160, 160)), frames);
    }

    static void Check(Subject list, string when)
    {
        var upright = list.Upright;
        var view = list.View.Rect;
        var seen = LongList.Seen(list.View, list.Content).OrderBy(pair => pair.Cell.index).ToArray();
        var cells = LongList.Cells(list.Content).ToArray();
        var shown = string.Join(' ', seen.Select(pair => $"{pair.Cell.index}:{pair.Cell.data}"));
        Assert.True(cells.Length <= list.Most, $"{when}: {cells.Length} cells live");
        if (list.Items.Count == 0)
        {
            Assert.True(cells.Length == 0, $"{when}: {shown} of an empty list");
            return;
        }
        Assert.True(seen.Length > 0, $"{when}: nothing is seen");
        // Each place along and across the list follows from the index.
        var (first, last) = (seen[0], seen[^1]);
        var start = first.Cell.index / list.PerLine;
        for (var i = 0; i < seen.Length; i++)
        {
            var (cell, box) = seen[i];
            Assert.True(cell.index == first.Cell.index + i && Equals(cell.data, list.Items[cell.index]), $"{when}: {shown}");
            var (line, place) = (cell.index / list.PerLine - start, cell.index % list.PerLine);
            var expected = upright ? new Vector2(place * 100, -line * 50) : new Vector2(line * 100, -place * 50);
            var found = new Vector2(box.x - first.Box.x, box.YMax - first.Box.YMax);
            Assert.True(Vector2.Distance(expected, found) < 0.1f, $"{when}: {cell.index} stands at {found}, not at {expected}: {shown}");
        }
        var (before, behind) = upright
            ? (view.YMax - first.Box.YMax, last.Box.y - view.y) : (first.Box.x - view.x, view.XMax - last.Box.XMax);
        // A short list stands at the side where its content is anchored.
        var (near, far) = list.Content.Pivot.y == 0 ? (behind, before) : (before, behind);
        Assert.True(near < 0.6f && (far < 0.6f || seen.Length == list.Items.Count), $"{when}: {before} free before {shown}, {behind} behind");
    }

    static Subject Loop<T>(int count, int perLine = 1, bool reversed = false) where T : UILoopScrollRect, new()
    {
        var list = LoopListTests.New<T>(perLine, reversed);
        var next = 0;
        var items = New(count);
        list.AppendData([.. items], false);
        return new(list.RectTransform, list.content!, items, [Append, Replace, Change, Refill, Start, Jump, Jump], perLine, list.vertical);

        List<object?> New(int count) => [.. LoopListTests.Numbers(count, next += count)];

        void Append(Random random)
        {
            var more = New(random.Next(1, 30));
            items.AddRange(more);
            list.AppendData(more, false);
        }

        void Replace(Random random)
        {
            var other = New(random.Next(3) == 0 ? random.Next(12) : Math.Max(items.Count + random.Next(-5, 5), 0));
            items.Clear();
            items.AddRange(other);
            list.RefreshData([.. other]);
        }

        void Change(Random random)
        {
            if (items.Count == 0) return;
            var i = random.Next(items.Count);
            list.RefreshOneData(i, items[i] = New(1)[0]);
        }

        void Refill(Random random)
        {
            var index = random.Next(items.Count / perLine + 2) * perLine;
            if (random.Next(2) == 0) list.RefillCells(index);
            else list.ReverseRefillCells(index);
        }

        void Start(Random random)
        {
            list.ClearCells();
            items.Clear();
            items.AddRange(New(random.Next(2) * 40 + random.Next(10)));
            list.AppendData([.. items], false);
            list.RefillBounds(reversed);
        }

        void Jump(Random random) => list.normalizedPosition = new Vector2(1, 1) * (random.Next(3) / 2f + random.Next(2) * 0.3f);
    }

    static Subject Super(int count, int perLine = 1, bool upright = true)
    {
        var list = SuperScrollviewTests.New(perLine, upright);
        var next = 0;
        var items = New(count);
        list.AppendData([.. items], true);
        var view = list.Transform.Parent!.Get<RectTransform>()!;
        return new(view, list.RectTransform, items, [Append, Replace, Change, Jump, Jump, Glide], perLine, upright);

        List<object?> New(int count) => [.. LoopListTests.Numbers(count, next += count)];

        void Append(Random random)
        {
            var more = New(random.Next(1, 30));
            items.AddRange(more);
            list.AppendData(more, random.Next(2) == 0);
        }

        void Replace(Random random)
        {
            var other = New(random.Next(3) == 0 ? random.Next(12) : Math.Max(items.Count + random.Next(-1, 2), 0));
            items.Clear();
            items.AddRange(other);
            list.SetDataAuto([.. other]);
        }

        void Change(Random random)
        {
            if (items.Count == 0) return;
            var i = random.Next(items.Count);
            list.RefreshCell(i, items[i] = New(1)[0]);
        }

        void Jump(Random random) => list.MoveToTargetIndex(random.Next(items.Count + 2), 0);
        void Glide(Random random) => list.MoveToTargetIndex(random.Next(items.Count + 2), 0.5f);
    }
}
