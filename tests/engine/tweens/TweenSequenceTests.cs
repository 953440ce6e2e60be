/*
 * Checks how a TweenSequence runs its parts, with a TestGame whose frames are stepped by hand.
 * Part makes a tween on a child of _panel, and Sequence puts such tweens into a sequence and plays
 * it. The handlers write names into _calls, so its content shows which events came and in what
 * order. Step takes a number of frames and the seconds of each, so Step(4, 0.25f) lets one second
 * pass.
 */
using System;
using System.Collections.Generic;
using Engine;
using Xunit;

namespace Tests.engine.tweens;

public sealed class TweenSequenceTests : IDisposable
{
    readonly TestGame _game = new();
    readonly SceneObject _panel = new("panel");
    readonly List<string> _calls = [];

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// Inserts each part at 0, so they start together and differ only by their own Delay. The
    /// sequence is already playing when it is returned, so a caller's settings take effect on a
    /// running one.
    /// </summary>
    TweenSequence Sequence(string name, params TweenComponent[] parts)
    {
        var sequence = new TweenSequence(_panel);
        sequence.Completed += () => _calls.Add(name);
        sequence.Rewound += () => _calls.Add(name + " rewound");
        foreach (var part in parts) sequence.Insert(0, part.Tween);
        sequence.Play();
        return sequence;
    }

    /// <summary>
    /// With linear easing, x can be worked out by hand: a part going to 4 in one second stands at 3
    /// after three steps of 0.25.
    /// </summary>
    TweenComponent Part(float to, float duration, float delay = 0)
    {
        var o = new SceneObject("part");
        o.Transform.SetParent(_panel.Transform);
        var tween = o.Add<TweenComponent>();
        tween.Kind = TweenKind.Move;
        tween.Vector = new(to, 0, 0);
        tween.Duration = duration;
        tween.Delay = delay;
        tween.Ease = Ease.Linear;
        return tween;
    }

    static float Place(TweenComponent part) => part.Transform.LocalPosition.x;

    [Fact]
    public void An_empty_sequence_completes_in_the_frame_of_its_start_but_not_inside_the_call()
    {
        var sequence = new TweenSequence(_panel);
        sequence.Completed += () => _calls.Add("empty");
        sequence.Play();
        Assert.Empty(_calls);
        _game.Step(2);
        Assert.Equal(["empty"], _calls);
    }

    [Fact]
    public void Parts_run_together_and_the_longest_decides()
    {
        var quick = Part(1, 0.5f);
        var slow = Part(8, 1, 0.5f);
        quick.OnEnd.Add(() => _calls.Add("quick"));
        slow.OnEnd.Add(() => _calls.Add("slow"));
        var sequence = Sequence("all", quick, slow);
        _game.Step(4, 0.25f);
        // After one second quick has ended, and slow, which waited 0.5, is halfway to 8.
        Assert.Equal((1, 4, "quick"), (Place(quick), Place(slow), string.Join(' ', _calls)));
        _game.Step(5, 0.25f);
        Assert.Equal("quick slow all", string.Join(' ', _calls));
        sequence.Rewind();
        Assert.Equal((0, 0, "all rewound"), (Place(quick), Place(slow), _calls[^1]));
        // A part played by itself leaves the other parts of the sequence at their start.
        quick.Play();
        _game.Step(5, 0.25f);
        Assert.Equal((1, 0), (Place(quick), Place(slow)));
    }

    [Fact]
    public void A_killed_sequence_says_nothing_and_its_parts_can_run_in_the_next()
    {
        var part = Part(4, 1);
        var first = Sequence("first", part);
        _game.Step(3, 0.25f);
        first.Kill();
        Sequence("second", part);
        // The part stood at 3 when the first sequence was killed, and must be back at its start
        // before the next frame.
        Assert.Equal(0, Place(part));
        _game.Step(10, 0.25f);
        Assert.Equal((4, "second"), (Place(part), string.Join(' ', _calls)));
    }

    [Fact]
    public void It_can_be_completed_from_its_own_step_call()
    {
        var part = Part(4, 100);
        // The part can't end by itself here, so both names in _calls come from Complete, the
        // part's before the sequence's.
        part.Loops = -1;
        part.OnEnd.Add(() => _calls.Add("part"));
        var sequence = Sequence("forced", part);
        sequence.Stepped += () => { if (Time.Now > 2) sequence.Complete(); };
        _game.Step(20, 0.25f);
        Assert.Equal((4, "part forced"), (Place(part), string.Join(' ', _calls)));
    }

    [Fact]
    public void On_real_time_it_runs_while_the_game_stands_still()
    {
        Time.Scale = 0;
        var part = Part(4, 1);
        Sequence("real", part).RealTime = true;
        Sequence("game", Part(4, 1));
        _game.Step(5, 0.25f);
        // Five steps of 0.25 are enough for a part of one second, but with a scale of 0 only the
        // sequence on real time gets there.
        Assert.Equal((4, "real"), (Place(part), string.Join(' ', _calls)));
    }
}
