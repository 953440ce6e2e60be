/*
 * Drives the widgets that start clips on a ClipPlayer and checks when they start, report and stop.
 * The test game advances in steps; a clip of one second is still running after 20 and over after
 * 40. Most tests share the player on "Door", whose x position tells how far "Open" has come.
 * Widgets that act on being enabled are built with Dormant and switched on once their fields are
 * set.
 */
using System;
using System.Collections.Generic;
using Engine;
using Engine.UI;
using KZ;
using Xunit;

namespace Tests;

/// <summary>The widgets that play clips, each with a clip "Open" of one second that moves its object from 0 to 1.</summary>
public sealed class ClipWidgetTests : IDisposable
{
    readonly TestGame _game = new();
    readonly AnimationClip _open = Clip("Open"), _other = Clip("Other");
    readonly ClipPlayer _player = new SceneObject("Door").Add<ClipPlayer>();

    /// <summary>
    /// Nothing but the widget under test may start the player.
    /// </summary>
    public ClipWidgetTests() => _player.PlayAutomatically = false;

    /// <summary>
    /// "Open" moves x and "Other" moves y, so this stays put while the wrong clip plays.
    /// </summary>
    float Place => _player.Transform.LocalPosition.x;

    public void Dispose() => _game.Dispose();

    /// <summary>Where the clip is when the callback is called.</summary>
    [Theory]
    [InlineData(false, 0.9f)]
    [InlineData(true, 0.1f)]
    public void The_binder_plays_the_named_clip_and_calls_back_shortly_before_its_end(bool reverse, float at)
    {
        var binder = Binder();
        var calls = new List<float>();
        binder.PlayActivedAnimation("Open", () => calls.Add(Place), reverse);
        // While the first callback is outstanding, a second request is ignored along with its
        // callback.
        binder.PlayActivedAnimation("Open", () => Assert.Fail("A call is still to come"), reverse);
        _game.Step(60);
        // The call comes about a tenth of a second before the end: near 0.9 forwards, near 0.1 in
        // reverse. The clip itself still runs to its end, as the next check shows.
        Assert.Equal(at, Assert.Single(calls), 0.05f);
        Assert.Equal(reverse ? 0 : 1, Place, 0.001f);
        // An unknown clip has nothing to wait for, so the callback runs at once, without a step.
        binder.PlayActivedAnimation("None", () => calls.Add(2), false);
        Assert.Equal(2, calls.Count);
    }

    /// <summary>What breaks the clip off. Either way the binder calls back and can play again.</summary>
    [Theory]
    [InlineData("hidden")]
    [InlineData("hidden above")]
    [InlineData("stopped")]
    [InlineData("replaced")]
    [InlineData("destroyed")]
    public void The_binder_calls_back_when_its_clip_is_broken_off(string how)
    {
        var binder = Binder();
        int calls = 0;
        var house = new SceneObject("House");
        // The parent lets the player be hidden from above while it stays active itself.
        _player.Transform.Parent = house.Transform;
        binder.PlayActivedAnimation("Open", () => calls++, false);
        _game.Step(3);
        Assert.Equal(0, calls);
        if (how == "hidden") _player.Object.SetActive(false);
        else if (how == "hidden above") house.SetActive(false);
        else if (how == "stopped") _player.Stop();
        else if (how == "replaced") _player.Play("Other");
        else SceneObject.DestroyNow(_player.Object);
        // A single step must be enough for the binder to notice that the clip was broken off.
        _game.Step();
        Assert.Equal(1, calls);
        // In some cases the player is now hidden or destroyed and can't play, yet this callback
        // must come too.
        binder.PlayActivedAnimation("Open", () => calls++, false);
        _game.Step(60);
        Assert.Equal(2, calls);
        Assert.Empty(_game.Errors);
    }

    [Fact]
    public void The_controller_plays_by_number()
    {
        _player.Add(_open, "Open");
        _player.Clip = _open;
        _player.Add(_other, "Other");
        var controller = _player.Object.Add<UIAnimationPlayController>();
        // Numbers follow the order of adding, so 0 is "Open" and 1 is "Other"; numbers outside
        // that range return false.
        Assert.Equal((false, false, false), (controller.Play(-1), controller.Play(2), controller.IsPlaying()));
        Assert.True(controller.Play(1));
        Assert.Equal((true, true), (controller.IsPlaying(), _player["Other"]!.IsPlaying));
        Assert.False(new SceneObject().Add<UIAnimationPlayController>().Play(0));
    }

    [Fact]
    public void An_object_is_shown_for_as_long_as_its_clip_plays()
    {
        var shown = new SceneObject();
        shown.SetActive(false);
        var widget = Dormant<UIAnimationComponentHideObjectWhenFinish>();
        widget.animationRunner = _player;
        widget.clip = _open;
        widget.attach = shown;
        widget.Object.SetActive(true);
        _game.Step(20);
        Assert.True(shown.Active);
        _game.Step(20);
        // When the clip is over, the widget hides the attached object and disables itself.
        Assert.Equal((false, false, 1), (shown.Active, widget.Enabled, Place));
    }

    [Fact]
    public void A_clip_plays_when_its_object_is_enabled_and_not_while_it_goes()
    {
        var widget = Dormant<UIPlayAnimation>();
        widget.clip = _open;
        widget.playPhase = UIPlayAnimation.PlayAnimationPhase.Enable;
        widget.Object.SetActive(true);
        _game.Step(40);
        Assert.Equal(1, widget.Transform.LocalPosition.x);
        var closing = new SceneObject().Add<UIPlayAnimation>();
        closing.clip = _open;
        closing.playPhase = UIPlayAnimation.PlayAnimationPhase.Disable;
        // Destroying the object also disables it, which is the phase this widget waits for. It
        // must not start a clip on an object that is going.
        SceneObject.DestroyNow(closing.Object);
        Assert.Empty(_game.Errors);
    }

    [Fact]
    public void A_clip_plays_at_a_click()
    {
        var widget = ScreenParts.Place<Image>(new SceneObject().Add<Canvas>(), "Card", 100, 100).Object.Add<UIPlayAnimation>();
        widget.clip = _open;
        _game.Step();
        // The widget adds a ClipPlayer when it first has to play, not before.
        Assert.False(widget.Get<ClipPlayer>());
        new Finger(_game).Tap("Card");
        Assert.True(widget.Get<ClipPlayer>()!.IsPlaying);
    }

    KZAnimationBinder Binder()
    {
        _player.Clip = _other;
        _player.Add(_other, "Other");
        _player.Add(_open, "Open");
        var hidden = new SceneObject().Add<ClipPlayer>();
        hidden.Object.SetActive(false);
        var binder = new SceneObject("Binder").Add<KZAnimationBinder>();
        // The empty entry and the hidden player come first, so the binder has to pass over both to
        // reach the usable one.
        binder.animations = [null, hidden, _player];
        return binder;
    }

    /// <summary>
    /// On an inactive object the component isn't enabled yet, so its fields can be set before
    /// SetActive(true) makes it act.
    /// </summary>
    static T Dormant<T>() where T : Component, new()
    {
        var o = new SceneObject();
        o.SetActive(false);
        return o.Add<T>();
    }

    static AnimationClip Clip(string name)
    {
        // The line from 0 to 1 within one second makes the position equal to the seconds played.
        var way = Curve.Linear(0, 0, 1, 1);
        return new()
        {
            Name = name,
            Tracks = [name == "Open" ? new() { member = "position", x = way } : new() { member = "position", y = way }],
        };
    }
}
