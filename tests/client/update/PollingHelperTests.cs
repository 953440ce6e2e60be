/*
 * Checks that PollingHelper hands out the entries of a list in turn, and when it forgets how far a
 * list has come. Every call moves the turn on, so the order of calls decides each result.
 */
using System;
using System.Linq;
using Nimbo;
using Xunit;

namespace Tests;

public sealed class PollingHelperTests : IDisposable
{
    readonly TestGame _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Entries_take_turns_and_equal_lists_share_theirs()
    {
        Assert.Equal("abca", string.Concat(Enumerable.Range(0, 4).Select(_ => PollingHelper.PollingGet("a|b|c", '|'))));
        Assert.Equal(("alone", 0), (PollingHelper.PollingGet("alone", '|'), PollingHelper.GetIndex("alone")));

        string[] list = ["a", "b"];
        Assert.Equal("a", PollingHelper.PollingGet(list));
        // The turn belongs to the contents, not to the array: "x", "b" is a new list and starts at
        // its first entry, while a fresh "a", "b" goes on with "b".
        list[0] = "x";
        Assert.Equal(("x", "b"), (PollingHelper.PollingGet(list), PollingHelper.PollingGet(["a", "b"])));
    }

    [Theory]
    [InlineData(500, 1)]
    [InlineData(501, 0)]
    public void Too_many_lists_start_over(int lists, int next)
    {
        for (var i = 0; i < lists; i++) PollingHelper.GetIndex($"{i}");
        // The loop asked for "0" once, so its next index is 1. With 501 lists the turns have been
        // dropped, and it is 0 again.
        Assert.Equal(next, PollingHelper.GetIndex("0"));
    }
}
