/*
 * Drives an animation group and its one card through the in-, loop and out-phases and compares the
 * card's size and angle at known times. The constructor builds the panel switched off; each test
 * adjusts the card's settings, activates the panel and starts a phase, either by auto-play or
 * through StartTween. Time moves on just when a test steps the game, mostly through Pass in steps
 * of 0.1 seconds, so the expected values follow from the durations. Count serves as the callback
 * that tells that a phase is over.
 */
using System;
using System.Linq;
using Engine;
using Engine.UI;
using Xunit;

namespace Tests;

/// <summary>A panel with one card, which grows in 1 second, shrinks in 1 second and turns by 90 degrees a second in between.</summary>
public sealed class TweenGroupTests : IDisposable
{
    readonly TestGame _game = new();
    readonly UITweenAnimationGroup _group;
    readonly UITweenAnimation _card;
    int _calls;

    public TweenGroupTests()
    {
        var panel = new SceneObject("Panel");
        // The panel stays off while it is built, so the card's settings are in place, and can
        // still be changed by a test, before the components wake up.
        panel.SetActive(false);
        _group = panel.Add<UITweenAnimationGroup>();
        var card = new SceneObject("Card");
        card.Transform.Parent = panel.Transform;
        _card = card.Add<UITweenAnimation>();
        _card.HaveInAnim = _card.HaveOutAnim = _card.HaveLoopAnim = true;
        _card.InAnim = new() { ScaleAnim = { Enabled = true, IsFrom = true, Duration = 1, EaseType = Ease.Linear } };
        _card.OutAnim = new() { ScaleAnim = { Enabled = true, Duration = 1, EaseType = Ease.Linear } };
        _card.LoopAnim = new() { RotateAnim = { Enabled = true, Rotation = new(0, 0, 90), Duration = 1, EaseType = Ease.Linear } };
    }

    float Size => _card.Transform.LocalScale.x;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_panel_comes_moves_goes_and_comes_again()
    {
        _group.isAutoPlay = true;
        _group.Object.SetActive(true);
        Check(size: 0, angle: 0);
        Pass(0.5f);
        Check(size: 0.5f, angle: 0);
        // 1.5 seconds have now passed: 1 for growing and 0.5 for turning, which makes 45 degrees.
        Pass(1);
        Check(size: 1, angle: 45);

        // Starting a phase ends the loop and sets its turn back to 0, while the size starts from
        // 1.
        _group.StartTween(false, Count);
        Check(size: 1, angle: 0);
        Pass(0.5f);
        Check(size: 0.5f, angle: 0);
        Assert.Equal(0, _calls);
        // The out-phase ends after 1 second and the loop takes over for the remaining 0.5, so the
        // card turns even at size 0.
        Pass(1);
        Check(size: 0, angle: 45);
        Assert.Equal(1, _calls);

        _group.StartTween(true, Count);
        Pass(1.5f);
        Check(size: 1, angle: 45);
        Assert.Equal(2, _calls);

        // Switching the panel off undoes the loop's turn but keeps the size that the in-phase
        // reached.
        _group.Object.SetActive(false);
        Check(size: 1, angle: 0);
    }

    [Fact]
    public void A_panel_that_is_closed_while_it_first_comes_is_whole_the_next_time()
    {
        _card.LoopAnim = new() { ScaleAnim = { Enabled = true, Scale = 2, Duration = 1, EaseType = Ease.Linear } };
        _group.isAutoPlay = true;
        _group.Object.SetActive(true);
        Pass(0.5f);
        // The in-phase is cut off at half size. That size must not become the card's normal one:
        // the later in-phase has to reach 1, and the loop, halfway from 1 to 2 after 0.5 seconds,
        // then gives 1.5.
        _group.StartTween(false, null);
        Pass(1.5f);
        Check(size: 0, angle: 0);
        _group.StartTween(true, null);
        Pass(1.5f);
        Check(size: 1.5f, angle: 0);
    }

    /// <summary>How long the in-phase is, whether it runs on real time while the game's stands still, and when it is over.</summary>
    [Theory]
    [InlineData(1, false, 1)]
    [InlineData(2, false, 2)]
    [InlineData(5, false, 2.1f)]
    [InlineData(1, true, 1)]
    [InlineData(5, true, 2.1f)]
    [InlineData(0, false, 0)]
    public void An_in_phase_ends_by_itself_or_is_forced_to_its_end(float duration, bool onRealTime, float end)
    {
        _card.InAnim!.ScaleAnim.Duration = duration;
        _card.HaveInAnim = duration > 0;
        _group.Object.SetActive(true);
        _group.isIndependentUpdate = onRealTime;
        // With the game's time at a standstill, the phase can move on by real time alone, which is
        // why the end is measured with RealNow.
        if (onRealTime) Time.Scale = 0;
        _group.StartTween(true, Count);
        var start = Time.RealNow;
        while (_calls == 0 && Time.RealNow < 10) _game.Step(seconds: 0.1f);
        // The tolerance is a little more than one step of 0.1 seconds. A phase of 5 seconds is cut
        // off at about 2.1, whereas one of 2 seconds still ends by itself.
        Assert.Equal(end, Time.RealNow - start, 0.11f);
        Assert.Equal((1, 1), (Size, _calls));
        Assert.Equal(duration > 2, _game.Log.Any(line => line.Text.StartsWith("UI animation group in Panel force close")));
    }

    [Fact]
    public void A_second_start_drops_the_first_callback_and_a_hidden_card_is_left_out()
    {
        _group.Object.SetActive(true);
        _group.StartTween(false, () => Assert.Fail("The first phase was stopped"));
        Pass(0.5f);
        // The hidden card keeps the 0.5 it had shrunk to, and the new phase, with no card to wait
        // for, calls back within one step.
        _card.Object.SetActive(false);
        _group.StartTween(false, Count);
        Pass(0.1f);
        Assert.Equal(0.5f, Size, 0.001f);
        Assert.Equal(1, _calls);
        Assert.Empty(_game.Errors);
    }

    [Fact]
    public void A_relative_move_starts_after_its_delay()
    {
        var rect = _card.Object.Add<Image>().RectTransform;
        rect.AnchoredPosition = new(10, 0);
        _card.OutAnim = new()
        {
            MoveAnim =
            {
                Enabled = true, IsRelative = true, Position = new(100, 0, 0), Delay = 0.5f, Duration = 1, EaseType = Ease.Linear,
            },
        };
        _group.Object.SetActive(true);
        _group.StartTween(false, null);
        // After 0.5 seconds the delay has just ended, so x is still 10; half of the move adds 50
        // and the whole of it 100.
        foreach (var x in (float[])[10, 60, 110])
        {
            Pass(0.5f);
            Assert.Equal(x, rect.AnchoredPosition.x, 0.1f);
        }
    }

    /// <summary>The components beside the card, and the one that fades: a group if there is one, otherwise an image.</summary>
    [Theory]
    [InlineData("CanvasGroup Image", "CanvasGroup")]
    [InlineData("RawImage Image", "Image")]
    [InlineData("RawImage", "")]
    public void A_fade_takes_the_group_or_else_the_image(string parts, string faded)
    {
        foreach (var part in parts.Split())
            _card.Object.Add(part switch { "Image" => typeof(Image), "RawImage" => typeof(RawImage), _ => typeof(CanvasGroup) });
        // The target of -1 has to end as an alpha of exactly 0. A RawImage alone has nothing that
        // fades, yet the phase still calls back once without a complaint.
        _card.OutAnim = new() { FadeAnim = { Enabled = true, Alpha = -1 } };
        _group.Object.SetActive(true);
        _group.StartTween(false, Count);
        Pass(1);
        Assert.Equal(faded, string.Join(' ', _card.GetAll<IFading>().Where(part => part.Alpha == 0).Select(part => part.GetType().Name)));
        Assert.Equal(1, _calls);
        Assert.Empty(_game.Complaints);
    }

    [Fact]
    public void A_copy_of_a_live_panel_has_its_own_tweens_once()
    {
        _group.Object.SetActive(true);
        var copy = SceneObject.Copy(_group.Object).GetBelow<UITweenAnimation>()!;
        // The live card already carries tween components when it is copied. The copy must end with
        // three, one each for in, out and loop, and its settings must point to its own object.
        Assert.Equal(3, copy.GetAll<TweenComponent>().Length);
        Assert.Equal(copy.Object, copy.InAnim!.scaleTween!.Object);
    }

    void Check(float size, float angle)
    {
        Assert.Equal(size, Size, 0.001f);
        Assert.Equal(angle, _card.Transform.LocalEulerAngles.z, 0.1f);
    }

    void Count() => _calls++;

    /// <summary>
    /// Rounding keeps a quotient just below a whole number from losing a step: 0.5 seconds are 5
    /// steps.
    /// </summary>
    void Pass(float seconds) => _game.Step((int)MathF.Round(seconds / 0.1f), 0.1f);
}
