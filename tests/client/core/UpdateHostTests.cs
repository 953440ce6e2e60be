/*
 * Pins down what happens when the update, late-update and quit lists of VeltraCore change or fail
 * during a pass. The actions add letters to _heard, with a bar between the two frames. In the
 * update list, removing an action at or before the running one costs the next its turn, as AB|AC
 * shows for -B, while an added action still runs in the same pass. The quit list skips nobody
 * after a removal. An exception ends the pass in both.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Veltra.Framework;
using Xunit;

namespace Tests;

public sealed class UpdateHostTests : IDisposable
{
    readonly TestGame _game = new();
    readonly Dictionary<char, Action> _actions = [];
    string _heard = "";

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// The actions A, B and C are registered. When B runs for the first time, it unregisters (-) or registers (+) an action, or throws (!).
    /// Expected are the actions that run in two frames.
    /// </summary>
    [Theory]
    [InlineData("frame", "-B", "AB|AC")]
    [InlineData("frame", "-A", "AB|BC")]
    [InlineData("frame", "-C", "AB|AB")]
    [InlineData("frame", "-D", "ABC|ABC")]
    [InlineData("frame", "+D", "ABCD|ABCD")]
    [InlineData("frame", "!", "AB|ABC")]
    [InlineData("late", "-B", "AB|AC")]
    [InlineData("late", "+D", "ABCD|ABCD")]
    [InlineData("quit", "-B", "|ABC")]
    [InlineData("quit", "-A", "|ABC")]
    [InlineData("quit", "!", "|AB")]
    public void A_list_that_changes_during_its_pass(string list, string deed, string expected)
    {
        var host = VeltraCore.Instance;
        (Action<Action> Add, Action<Action> Remove) calls = list switch
        {
            "frame" => (host.RegisterUpdate, host.UnRegisterUpdate),
            "late" => (host.RegisterLateUpdate, host.UnRegisterLateUpdate),
            _ => (host.RegisterOnApplicationQuit, host.UnRegisterOnApplicationQuit),
        };
        foreach (var name in "ABCD") _actions[name] = () => _heard += name;
        // Has to come before the registrations: += stores a new delegate, and a list would keep
        // the old one without the deed.
        _actions['B'] += () =>
        {
            // B has already added its letter, so the count is 1 on its first run.
            if (_heard.Count('B') > 1) return;
            if (deed == "!") throw new InvalidOperationException();
            var change = deed[0] == '+' ? calls.Add : calls.Remove;
            change(_actions[deed[1]]);
        };
        foreach (var name in "ABC") calls.Add(_actions[name]);
        _game.Step();
        _heard += "|";
        if (list == "quit") Application.Quit();
        _game.Step();
        Assert.Equal(expected, _heard);
        Assert.Equal(deed == "!" ? 1 : 0, _game.Log.Count);
    }

    [Fact]
    public void The_same_method_of_the_same_object_goes_into_each_list_once()
    {
        // Each mention of Hear makes a delegate that is equal in object and method, which is
        // enough for the second one to be refused; the first stays registered.
        VeltraCore.Instance.RegisterUpdate(Hear);
        VeltraCore.Instance.RegisterLateUpdate(Hear);
        Assert.Throws<RepeatedRegisterException>(() => VeltraCore.Instance.RegisterUpdate(Hear));
        _game.Step();
        Assert.Equal("xx", _heard);
    }

    void Hear() => _heard += "x";
}
