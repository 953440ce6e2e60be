/*
 * Checks the order in which a state machine calls its states, by letting test states write their
 * callbacks into one shared string. The states append short marks to _calls, such as "+1" on
 * entering and "-1" on leaving, and Expect empties it, runs one step and compares the marks and
 * the last state id. The steps of the long test build on each other, so moving one changes what
 * the later ones must expect.
 */
using System;
using System.Linq;
using Veltra.Framework;
using Xunit;

namespace Tests.client.core.dormant;

public sealed class StateMachineTests
{
    string _calls = "";

    sealed class State(int id, FSMControl control, StateMachineTests test) : FSMState(id, control)
    {
        public int Wanted = id;

        public override int CheckNewStateId() => Wanted;
        public override void EnterState() => test._calls += $"+{mStateId}";
        public override void EnterState(object?[]? args) => test._calls += $"[{string.Join(',', args ?? [])}]";
        public override void PreExitState() => test._calls += "!";
        public override void ExitState() => test._calls += $"-{mStateId}";
        public override void Update(float elapsedTime) => test._calls += $" {elapsedTime} ";
    }

    [Fact]
    public void Order_of_the_calls()
    {
        using var game = new TestGame();
        var machine = new FSMControl(this) { onEnterState = id => _calls += $"={id}" };
        machine.Update(1);
        State one = new(1, machine, this), two = new(2, machine, this);
        machine.AddState(one);
        machine.AddState(two);
        machine.PreExitState();
        machine.Update(1);
        // Two updates and a PreExitState without a default state leave just this one log line.
        Assert.Equal("Miss the default state setting!", Assert.Single(game.Log).Text);

        machine.SetDefaultState(1);
        Expect("+1[-1000] 2 ", 0, () => machine.Update(2));
        Expect("", 0, () => machine.ForceToStateId(2, ["a", 5]));
        // A forced change waits for the next Update, which leaves 1, enters 2 with the kept
        // arguments and only then updates the new state.
        Expect("-1+2[a,5]=2 3 ", 1, () => machine.Update(3));
        two.Wanted = 1;
        // CheckNewStateId asks for this change, yet the arguments of the earlier forced one are
        // passed again.
        Expect("-2+1[a,5]=1 4 ", 2, () => machine.Update(4));
        Expect("!", 2, machine.PreExitState);
        Expect("", 2, () => machine.ForceToStateIdImmdiate(1, null));
        Expect("-1+2[]=2", 1, () => machine.ForceToStateIdImmdiate(2, null));
        // No state 3 exists, so no callback runs, but the last id still moves from 1 to the
        // current 2.
        Expect("", 2, () => machine.ForceToStateIdImmdiate(3, null));
        Assert.Equal("Cann't find the instance of FMSState: 3", game.Log.Last().Text);
        machine.Clear();
        Expect("", 2, () => machine.Update(5));

        void Expect(string calls, int last, Action action)
        {
            _calls = "";
            action();
            Assert.Equal((calls, last), (_calls, machine.GetLastStateId()));
        }
    }

    [Fact]
    public void A_state_can_be_entered_before_the_first_update()
    {
        var machine = new FSMControl();
        machine.AddState(new State(0, machine, this));
        machine.ForceToStateIdImmdiate(0, [7]);
        machine.Update(1);
        Assert.Equal("+0[7] 1 ", _calls);
    }
}
