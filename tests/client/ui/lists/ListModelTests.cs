/*
 * Plays random acts on several kinds of long lists and lets each ListModel compare the cells with
 * the items it should have. The table of makers turns a name into a model. One test checks the
 * list after each act, and the other piles up acts with random waits between them and checks once
 * at the end.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Xunit;

namespace Tests.client.ui.lists;

/// <summary>Random gestures and changes on long lists.</summary>
public sealed class ListModelTests(FlowPackage package) : IClassFixture<FlowPackage>
{
    /// <summary>
    /// The seeded test picks an entry by its position, so adding, removing or moving one changes
    /// what a given seed plays.
    /// </summary>
    static readonly Dictionary<string, Func<TestGame, Random, int, ListModel>> s_lists = new()
    {
        ["rows"] = (game, random, count) => new LoopListModel(game, random, count),
        ["columns"] = (game, random, count) => new LoopListModel(game, random, count, upright: false),
        ["grid"] = (game, random, count) => new LoopListModel(game, random, count, perLine: 3),
        ["sideways grid"] = (game, random, count) => new LoopListModel(game, random, count, perLine: 3, upright: false),
        ["reversed"] = (game, random, count) => new LoopListModel(game, random, count, perLine: random.Next(1, 3), reversed: true),
        ["super"] = (game, random, count) => new SuperListModel(game, random, count),
        ["super grid"] = (game, random, count) => new SuperListModel(game, random, count, perLine: 3),
        ["sideways super grid"] = (game, random, count) => new SuperListModel(game, random, count, perLine: 2, upright: false),
        ["chat"] = (game, random, count) => new ChatModel(game, random, count),
    };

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

    [Theory]
    [MemberData(nameof(Lists))]
    public void A_list_that_rests_shows_the_right_items(string name, int count)
    {
        using var game = package.Start();
        // Disposal runs in reverse order, so the list removes its objects and clears the log while
        // the game still exists.
        using var list = s_lists[name](game, new(count), count);
        list.Check();
        for (var round = 0; round < 40; round++)
        {
            list.Act();
            list.Check();
        }
    }

    /// <summary>
    /// Many more are played manually when a list changes: RANDOM_LISTS=20000 ./test ListModel.
    /// One is repeated with RANDOM_LIST_SEED=7 RANDOM_LISTS=1 ./test ListModel.
    /// </summary>
    [Fact]
    public void Whatever_happens_while_it_is_hidden_or_moves_a_list_shows_the_right_items()
    {
        using var game = package.Start();
        SeededRuns.Play("RANDOM_LIST", seed =>
        {
            var random = new Random(seed);
            var make = s_lists.Values.ElementAt(random.Next(s_lists.Count));
            // About one list in three is empty, and the longest has 2 * 79 = 158 items.
            using var list = make(game, random, random.Next(3) * random.Next(80));
            for (var acts = random.Next(2, 8); acts > 0; acts--)
            {
                // Without a check in between, what an act switched off or took hold of can stay so
                // during the next ones.
                list.Act();
                list.Wait();
            }
            list.Check();
        });
    }
}
