/*
 * Checks how PlayAsync queues notices: one starts at once when nothing is waiting, and otherwise
 * when the notice before it has played its part. Queue hands over two callbacks that write to a
 * shared list, "+a" when notice a is filled and "-a" when it makes way. StepUntil then runs frames
 * until that list grows and compares what was added, so the tests read as a sequence of events.
 * Notices that have made way stay on screen until their clip ends, which Shown reveals.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.UI;
using KZ;
using Xunit;
using static KZ.UILevelEffect;

namespace Tests;

/// <summary>The queue of the notices, with the sample's templates.</summary>
public sealed class LevelEffectTests(SamplePackage sample) : LevelViewGame(sample)
{
    readonly List<string> _told = [];

    static IEnumerable<string> Shown => SceneObject.FindAll<UILevelEffect>().Select(static notice => notice.GetBelow<Label>()!.Text);

    [Fact]
    public void A_notice_starts_when_the_one_before_has_played_its_part()
    {
        Queue("a", EffectType.Info);
        Queue("b", EffectType.ImageInfo);
        // With 1, this notice makes way only at the end of its clip, by which time the two before
        // it are gone as well.
        Queue("c", EffectType.Info, finishPercent: 1);
        Assert.Equal(["+a"], _told);
        StepUntil("-a", "+b");
        // The default share is about a quarter of the clip. The upper bound allows for the part of
        // a frame by which the clip overshoots.
        Assert.InRange(Progress("a"), 0.25f, 0.27f);
        StepUntil("-b", "+c");
        Assert.Equal(["a", "b", "c"], Shown);
        Queue("d", EffectType.Info);
        StepUntil("-c", "+d");
        StepUntil("-d");
        Assert.Equal(["d"], Shown);
        // Nothing is waiting or holding the queue now, so the notice is filled within the call,
        // before any frame.
        Queue("e", EffectType.Info);
        Assert.Equal("+e", _told[^1]);
        Game.Step(90);
        Assert.Empty(Shown);
        Assert.Empty(Game.Errors);
    }

    [Theory]
    [InlineData("destroyed")]
    [InlineData("without a player")]
    [InlineData("stopped")]
    [InlineData("filled by code that fails")]
    public void A_lost_notice_makes_room_for_the_next(string fault)
    {
        // Runs in place of the usual filling and spoils the notice, so that its clip can't reach
        // the point where it would make way.
        var fill = (UILevelEffect notice) =>
        {
            var player = notice.Get<ClipPlayer>()!;
            if (fault == "destroyed") SceneObject.Destroy(notice.Object);
            else if (fault == "stopped") player.Stop();
            else if (fault == "without a player") SceneObject.DestroyNow(player);
            else throw new InvalidOperationException(fault);
        };
        Queue("a", EffectType.Info);
        PlayAsync(EffectType.Info, fill);
        Queue("b", EffectType.Info);
        // Two calls, because StepUntil accepts just what one frame adds: the spoilt notice takes
        // its turn after "a", and "b" follows in a later frame.
        StepUntil("-a");
        StepUntil("+b");
    }

    void Queue(string text, EffectType type, float finishPercent = FinishPercent) => PlayAsync(type, notice =>
    {
        notice.SetText(text);
        _told.Add($"+{text}");
    }, _ => _told.Add($"-{text}"), finishPercent);

    /// <summary>Steps until something is told. It must be exactly this, all in one frame.</summary>
    void StepUntil(params string[] told)
    {
        // The loop gives up after 90 frames, so an event that doesn't come fails the comparison
        // instead of hanging the test.
        int before = _told.Count;
        for (var i = 0; i < 90 && _told.Count == before; i++) Game.Step();
        Assert.Equal(told, _told.Skip(before));
    }

    static float Progress(string text)
    {
        var notice = SceneObject.FindAll<UILevelEffect>().Single(notice => notice.GetBelow<Label>()!.Text == text);
        return notice.Get<ClipPlayer>()!.States[0].NormalizedTime;
    }
}
