/*
 * Shows how the event types treat their listeners: which values arrive, what a change during a
 * raise does, how a listener is removed and where an exception goes. The listeners write to
 * _calls, and the tests compare that string with the expected calls.
 */
using System;
using Veltra.Framework.Events;
using Xunit;

namespace Tests.client.core.dormant;

public sealed class EventTests
{
    string _calls = "";

    [Fact]
    public void Each_shape_hands_over_its_values_in_order()
    {
        // The key of a set comes first, then the raised values, and last the extra, which is fixed
        // when the listener is added. An EventSetExtra raised with 7, 1 and 2 and holding the
        // extra 9 gives (7,1,2,9).
        Check(new Event(), e => e.AddListener(() => Note()), e => e.RaiseEvent(), "()");
        Check(new Event<int>(), e => e.AddListener(a => Note(a)), e => e.RaiseEvent(1), "(1)");
        Check(new Event<int, int>(), e => e.AddListener((a, b) => Note(a, b)), e => e.RaiseEvent(1, 2), "(1,2)");
        Check(new Event<int, int, int>(), e => e.AddListener((a, b, c) => Note(a, b, c)), e => e.RaiseEvent(1, 2, 3), "(1,2,3)");
        Check(new EventExtra<int>(), e => e.AddListener(x => Note(x), 9), e => e.RaiseEvent(), "(9)");
        Check(new EventExtra<int, int>(), e => e.AddListener((a, x) => Note(a, x), 9), e => e.RaiseEvent(1), "(1,9)");
        Check(new EventExtra<int, int, int>(), e => e.AddListener((a, b, x) => Note(a, b, x), 9), e => e.RaiseEvent(1, 2), "(1,2,9)");
        Check(new EventExtra<int, int, int, int>(), e => e.AddListener((a, b, c, x) => Note(a, b, c, x), 9), e => e.RaiseEvent(1, 2, 3),
            "(1,2,3,9)");
        Check(new EventSet<int>(), e => e.AddListener(7, k => Note(k)), e => e.RaiseEvent(7), "(7)");
        Check(new EventSet<int, int>(), e => e.AddListener(7, (k, a) => Note(k, a)), e => e.RaiseEvent(7, 1), "(7,1)");
        Check(new EventSet<int, int, int>(), e => e.AddListener(7, (k, a, b) => Note(k, a, b)), e => e.RaiseEvent(7, 1, 2), "(7,1,2)");
        Check(new EventSetExtra<int, int>(), e => e.AddListener(7, (k, x) => Note(k, x), 9), e => e.RaiseEvent(7), "(7,9)");
        Check(new EventSetExtra<int, int, int>(), e => e.AddListener(7, (k, a, x) => Note(k, a, x), 9), e => e.RaiseEvent(7, 1), "(7,1,9)");
        Check(new EventSetExtra<int, int, int, int>(), e => e.AddListener(7, (k, a, b, x) => Note(k, a, b, x), 9),
            e => e.RaiseEvent(7, 1, 2), "(7,1,2,9)");
    }

    [Fact]
    public void Listeners_come_and_go_during_a_raise()
    {
        var changed = new EventSet<int>();
        // The variable a starts as null because the body assigned to it below has to name it.
        Action<int> b = _ => _calls += "b", c = _ => _calls += "c", d = _ => _calls += "d", a = null!;
        a = key =>
        {
            _calls += "a";
            changed.RemoveListener(key, a);
            changed.AddListener(key, d);
        };
        foreach (var listener in new[] { a, b, c }) changed.AddListener(1, listener);
        changed.AddListener(2, _ => _calls += "other");

        // When a removes itself, b moves into its place and is passed over, c follows, and the
        // newly added d is still reached: acd. Key 3 has no listeners and adds nothing. The next
        // raise finds b, c and d.
        changed.RaiseEvent(1);
        changed.RaiseEvent(3);
        Assert.Equal("acd", _calls);
        changed.RaiseEvent(1);
        Assert.Equal("acdbcd", _calls);
    }

    [Fact]
    public void A_listener_is_removed_by_its_object_one_registration_at_a_time()
    {
        var changed = new Event();
        // Two delegates of one method are equal, but separate objects. That twin is refused shows
        // that the object itself counts, and the two dots show that a double registration calls
        // twice.
        Action listener = Count, twin = Count;
        changed.AddListener(listener);
        changed.AddListener(listener);
        Assert.False(changed.RemoveListener(twin));
        changed.RaiseEvent();
        Assert.Equal("..", _calls);
        Assert.True(changed.RemoveListener(listener));
        Assert.True(changed.RemoveListener(listener));
        Assert.False(changed.RemoveListener(listener));
    }

    [Fact]
    public void An_exception_ends_the_raise_and_reaches_the_caller()
    {
        var changed = new Event();
        changed.AddListener(Count);
        changed.AddListener(() => throw new TimeoutException());
        changed.AddListener(Count);
        // Throws accepts this exact type alone, so a wrapped exception would fail; the single dot
        // shows that the last listener was not reached.
        Assert.Throws<TimeoutException>(changed.RaiseEvent);
        Assert.Equal(".", _calls);
    }

    void Check<T>(T shape, Action<T> add, Action<T> raise, string expected)
    {
        // Emptied so that each shape is judged by its own raise.
        _calls = "";
        add(shape);
        raise(shape);
        Assert.Equal(expected, _calls);
    }

    /// <summary>
    /// Without arguments the array is empty, which gives the "()" of the plain event.
    /// </summary>
    void Note(params int[] values) => _calls += $"({string.Join(',', values)})";

    void Count() => _calls += ".";
}
