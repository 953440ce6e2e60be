/*
 * Checks the containers against plain models, or against text that their callbacks write. The
 * better list runs beside a List through random steps, while the observable list, queue, pool and
 * cache append each callback to a string that is compared at the end. The last two tests cover
 * dictionaries that are stored as lists of keys and values: how a copy gets its own keys, and what
 * happens to pairs that don't fit.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using KZ;
using Veltra;
using Veltra.Collections;
using Veltra.Core;
using Veltra.Framework;
using Xunit;

namespace Tests;

public sealed class ContainerTests
{
    public sealed class Levels : ScriptComponent
    {
        public DictionaryOfTransformAndInt levels = [];
    }

    [Fact]
    public void A_better_list_does_what_a_list_does_and_forgives_wrong_positions()
    {
        var list = new BetterList<string?>();
        var model = new List<string?>();
        // The fixed seed repeats the same steps in each run, so a failure can be reproduced.
        var dice = new System.Random(1);
        for (var step = 0; step < 3000; step++)
        {
            // A roll of 0 gives null, the others "1" to "19". So few values make duplicates
            // common, which Remove and IndexOf need to be tested for the first match.
            var item = dice.Next(20) is > 0 and var number ? number.ToString() : null;
            // Goes one below the list and one past its end: with 3 items, from -1 to 4, of which 0
            // to 2 hold an item.
            var at = dice.Next(-1, model.Count + 2);
            var holds = at >= 0 && at < model.Count;
            switch (dice.Next(7))
            {
                case 0 or 1:
                    list.Add(item);
                    model.Add(item);
                    break;
                case 2 or 3:
                    list.Insert(at, item);
                    // A wrong position appends. With 3 items, -1, 3 and 4 all put the new one
                    // last.
                    model.Insert(holds ? at : model.Count, item);
                    break;
                case 4:
                    list.RemoveAt(at);
                    if (holds) model.RemoveAt(at);
                    break;
                case 5: Assert.Equal(model.Remove(item), list.Remove(item)); break;
                default:
                    // An empty list pops null, as LastOrDefault gives it, and stays empty.
                    Assert.Equal(model.LastOrDefault(), list.Pop());
                    model = [.. model.SkipLast(1)];
                    break;
            }
            Assert.Equal(model.IndexOf(item), list.IndexOf(item));
            // Compares the whole storage and not just the items: the slots behind the last item
            // must be null, so removed items aren't kept alive. Before the first item there may be
            // no buffer, which counts as empty.
            Assert.Equal(model.Concat(new string?[(list.buffer?.Length ?? 0) - model.Count]), list.buffer ?? []);
        }
        list.Sort((a, b) => (a ?? "").Length - (b ?? "").Length);
        // OrderBy is stable, so the list's sort also has to keep items of equal length in their
        // order.
        Assert.Equal(model.OrderBy(item => (item ?? "").Length), list.ToArray()!);
    }

    [Fact]
    public void A_better_list_shares_and_keeps_its_storage()
    {
        var list = new BetterList<int>();
        Assert.Throws<IndexOutOfRangeException>(() => list[0]);
        list.Add(1);
        Assert.Equal(32, list.buffer!.Length);
        // The list grows while it is walked, and the walk sees the new items: 1 adds 2, and so on
        // until 32 adds 33. The 33rd item no longer fits into 32 slots, so the storage doubles to
        // 64.
        foreach (var item in list)
            if (item < 33) list.Add(item + 1);
        Assert.Equal((33, 64), (list.size, list.buffer.Length));
        // ToArray runs before buffer is read, so the array it hands out is the list's own storage.
        // Writing to it changes the list.
        Assert.Same(list.ToArray(), list.buffer);
        list.Clear();
        // Clear only resets the size: slot 32 still holds 33 and can be read, but Contains no
        // longer finds the 1.
        Assert.Equal((33, false), (list[32], list.Contains(1)));
        Assert.Null(list.ToArray());
    }

    /// <summary>
    /// What is done to the list a, b, and its events: "+c", "-a", "1=c" for a replaced item, or "cleared". After each comes the whole list.
    /// </summary>
    public static TheoryData<Action<ObservableList<string>>, string> Changes => new()
    {
        { list => list.Insert(0, "c"), "+c cab " },
        { list => { list.Remove("x"); list.Remove("a"); }, "-a b " },
        { list => { list.RemoveAt(2); list.RemoveAt(1); }, "-b a " },
        { list => { list[0] = "a"; list[1] = "c"; }, "1=c ac " },
        { list => { list.Clear(); list.Clear(); }, "cleared  " },
    };

    [Theory]
    [MemberData(nameof(Changes))]
    public void An_observable_list_tells_of_real_changes_only(Action<ObservableList<string>> change, string expected)
    {
        ObservableList<string> list = ["a", "b"];
        var heard = "";
        // Writes the whole list after each change, so the text also proves that the specific event
        // comes first. Setting an equal item, removing a missing one or clearing an empty list
        // must add nothing.
        list.onChanged += () => heard += string.Concat(list) + " ";
        list.onAdded += item => heard += $"+{item} ";
        list.onRemoved += item => heard += $"-{item} ";
        list.onReplaced += (index, item) => heard += $"{index}={item} ";
        list.onCleared += () => heard += "cleared ";
        change(list);
        Assert.Equal(expected, heard);
    }

    [Fact]
    public void Queue_and_pool_give_the_oldest_and_then_nothing()
    {
        var queue = new QueueBlockable<string>();
        string heard = "";
        var pool = new ObjectPool<string>(item => heard += $"get {item} ", item => heard += $"release {item} ");
        queue.Initialize(true);
        foreach (var item in new[] { "a", "b" })
        {
            queue.Enqueue(item);
            pool.Release(item);
        }
        // Both give their items in the order they came in, and null once they are empty.
        foreach (var expected in new[] { "a", "b", null }) Assert.Equal((expected, expected), (queue.Dequeue(), pool.Get()));
        // There is no third get, as the pool doesn't call back when it has nothing to give.
        Assert.Equal("release a release b get a get b ", heard);
    }

    /// <summary>
    /// A step is a key that is set, looked up (?), tested for (=) or removed (-), or a number to which the cache is trimmed. The callback
    /// refuses to let r go, throws for t and removes s itself. Expected are the keys that are left, and those for which it was called.
    /// </summary>
    [Theory]
    [InlineData(2, "a b ?a c", "ac", "b")]
    [InlineData(2, "a b =a c", "bc", "a")]
    [InlineData(2, "a b a c", "ac", "b")]
    [InlineData(3, "a b c -a d e", "cde", "b")]
    [InlineData(3, "a b c 0 d", "d", "abc")]
    [InlineData(2, "r b c", "cr", "rb")]
    [InlineData(2, "t b c", "ct", "ttb")]
    [InlineData(3, "a s b 0", "b", "as")]
    public void The_cache_lets_go_of_what_was_used_longest_ago(int capacity, string steps, string left, string asked)
    {
        using var game = new TestGame();
        var cache = new LRU<char, char>(capacity);
        string heard = "";
        // Called for entries that the cache wants to drop, not for those that Remove takes. In "r
        // b c" with room for 2, r refuses and b goes instead. In "t b c", t is asked twice, and
        // each throw leaves a line in the log.
        cache.onRemoveEntry = (key, _) =>
        {
            heard += key;
            return key switch
            {
                'r' => false,
                't' => throw new FormatException(),
                's' => cache.Remove(key),
                _ => true,
            };
        };
        foreach (var step in steps.Split())
        {
            // A look-up counts as use and a test with ContainsKey doesn't: after "a b ?a c" b is
            // gone, after "a b =a c" it is a.
            if (step is ['?', var used]) cache.TryGetValue(used, out _);
            else if (step is ['=', var sought]) cache.ContainsKey(sought);
            else if (step is ['-', var gone]) cache.Remove(gone);
            else if (int.TryParse(step, out var reserve)) cache.ClearOverflow(reserve);
            else cache.Set(step[0], step[0]);
        }
        Assert.Equal((left, asked, asked.Count('t')), (string.Concat(cache.GetValues().Order()), heard, game.Log.Count));
    }

    [Fact]
    public void A_copy_takes_a_dictionary_over_with_its_own_objects_as_keys_and_without_those_that_are_gone()
    {
        using var game = new TestGame();
        var original = new SceneObject().Add<Levels>();
        var gone = new SceneObject();
        original.levels[gone.Transform] = 1;
        original.levels[original.Transform] = 2;
        // The dictionary keeps its entry for the destroyed object, so the copy meets a key that is
        // gone. It must leave that pair out with one log line, and replace the original's own
        // Transform by the copy's.
        SceneObject.DestroyNow(gone);
        var copy = SceneObject.Copy(original);
        Assert.Equal(new(copy.Transform, 2), Assert.Single(copy.levels));
        Assert.Equal("LODPrefab Transform is null ", Assert.Single(game.Log).Text);
    }

    [Fact]
    public void Stored_pairs_that_do_not_fit()
    {
        var forgiving = new DictionaryOfStringAndInt { _keys = ["k", "k"], _values = [1, 2] };
        forgiving.AfterLoad();
        Assert.Equal(2, forgiving["k"]);
        // The two dictionaries differ on purpose in what they expect: the first lets the last of
        // two equal keys win, so k is 2, and this one throws.
        Assert.Throws<ArgumentException>(new Orv.DictionaryOfStringAndInt { _keys = ["k", "k"], _values = [1, 2] }.AfterLoad);
        forgiving._keys.Add("l");
        Assert.StartsWith("there are 3 keys and 2 values", Assert.Throws<Exception>(forgiving.AfterLoad).Message);
        // The k from the first load is gone too, so a failed load doesn't leave old entries
        // behind.
        Assert.Empty(forgiving);
    }
}
