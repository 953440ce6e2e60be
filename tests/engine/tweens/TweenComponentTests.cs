/*
 * Checks TweenComponent, the tween that is set up as a component and can be played, rewound,
 * completed and killed. Add puts a disabled one with a straight curve on _object, so that the
 * tests start it by hand and progress is simply time over duration. Most then step in quarters of
 * a second and compare the transform or alpha with values worked out from that. The last test also
 * covers the static calls on Tweens and how they tell components from timeouts.
 */
using System;
using System.Collections.Generic;
using Engine;
using Engine.UI;
using Xunit;

namespace Tests.engine.tweens;

public sealed class TweenComponentTests : IDisposable
{
    /// <summary>
    /// Starting at 0.8 rather than 1 shows whether a fade returns to the value it found or just to
    /// full.
    /// </summary>
    sealed class Picture : Component, IFading
    {
        public float Alpha { get; set; } = 0.8f;
    }

    readonly TestGame _game = new();
    readonly SceneObject _object = new("panel");
    readonly List<string> _calls = [];

    public void Dispose() => _game.Dispose();

    Action Note(string call) => () => _calls.Add(call);

    TweenComponent Add(TweenKind kind, float number = 0, Vector3 vector = default, float duration = 1, bool from = false)
    {
        var tween = _object.Add<TweenComponent>();
        // Play works on a disabled component too, as the tests that use this helper show.
        tween.Enabled = false;
        tween.Kind = kind;
        tween.Number = number;
        tween.Vector = vector;
        tween.Duration = duration;
        tween.From = from;
        tween.Ease = Ease.Linear;
        return tween;
    }

    [Fact]
    public void A_tween_to_a_value_waits_out_its_delay_and_can_be_repeated_rewound_and_completed()
    {
        var tween = Add(TweenKind.Move, vector: new(8, 0, 0));
        tween.Delay = 0.5f;
        tween.OnEnd.Add(() => _calls.Add("end"));
        tween.Tween.Rewound += Note("rewound");
        float Place() => _object.Transform.LocalPosition.x;
        tween.Play();
        _game.Step(1, 0.25f);
        // A move before the tween's first frame is treated as its start.
        _object.Transform.LocalPosition = new(4, 0, 0);
        // One second has passed, half of it delay, so the tween is half way from 4 to 8.
        _game.Step(3, 0.25f);
        Assert.Equal(6, Place());
        // Restarting goes back to the recorded start of 4 at once and waits out the delay again,
        // but doesn't raise Rewound.
        tween.Restart();
        Assert.Equal(4, Place());
        _game.Step(2, 0.25f);
        Assert.Equal(4, Place());
        _game.Step(20, 0.25f);
        Assert.Equal((8, "end"), (Place(), string.Join(' ', _calls)));
        // Rewinding also stops the tween: five more steps leave it at 4.
        tween.Rewind();
        _game.Step(5, 0.25f);
        Assert.Equal((4, "end rewound"), (Place(), string.Join(' ', _calls)));
        tween.Complete();
        // Completing a tween that has already ended must not call OnEnd a second time.
        tween.Complete();
        Assert.Equal((8, "end rewound end"), (Place(), string.Join(' ', _calls)));
        tween.Restart();
        _game.Step(4, 0.25f);
        // Killed half way, it stays at 6, with neither an end nor a return to the start.
        tween.Kill();
        _game.Step(20, 0.25f);
        Assert.Equal((6, 3), (Place(), _calls.Count));
    }

    [Fact]
    public void A_tween_from_a_value_shows_it_at_once_and_returns_to_what_it_found()
    {
        var picture = _object.Add<Picture>();
        var tween = Add(TweenKind.Fade, 0, from: true);
        Assert.Equal(0.8f, picture.Alpha);
        // The given value becomes the start and the present one the goal, but only when it is
        // played; adding the component changes nothing.
        tween.Play();
        Assert.Equal(0, picture.Alpha);
        _game.Step(10, 0.25f);
        Assert.Equal(0.8f, picture.Alpha);
    }

    [Fact]
    public void A_fade_takes_the_canvas_group_before_the_picture()
    {
        // The image is added first, so the order of the components can't be what makes the group
        // win.
        var image = _object.Add<Image>();
        var group = _object.Add<CanvasGroup>();
        Add(TweenKind.Fade, 0).Play();
        _game.Step(10, 0.25f);
        Assert.Equal((1, 0), (image.Alpha, group.Alpha));
    }

    /// <summary>
    /// From 30, Fast takes the short way to 330, which is 60 back, and passes 0. FastBeyond360
    /// turns the full 360 to 390 and passes 210; it ends where it began, so only the half-way value
    /// shows that it turned. The two adding modes take their degrees as a change: 30 + 60 = 90 in
    /// one, 30 - 60 = 330 in the other.
    /// </summary>
    public static TheoryData<RotationMode, Vector3, Vector3, Vector3> Turns => new()
    {
        // mode, degrees, half way, at the end; the object starts turned by 30 about z, its parent by 90 about x
        { RotationMode.Fast, new(0, 0, 330), new(0, 0, 0), new(0, 0, 330) },
        { RotationMode.FastBeyond360, new(0, 0, 390), new(0, 0, 210), new(0, 0, 30) },
        { RotationMode.LocalAxisAdd, new(0, 0, 60), new(0, 0, 60), new(0, 0, 90) },
        // Turning about the scene's y is turning about the parent's -z.
        { RotationMode.WorldAxisAdd, new(0, 60, 0), new(0, 0, 0), new(0, 0, 330) },
    };

    [Theory]
    [MemberData(nameof(Turns))]
    public void Rotation_modes_read_their_degrees_differently(RotationMode mode, Vector3 degrees, Vector3 half, Vector3 end)
    {
        var parent = new SceneObject();
        parent.Transform.LocalEulerAngles = new(90, 0, 0);
        _object.Transform.SetParent(parent.Transform, false);
        _object.Transform.LocalEulerAngles = new(0, 0, 30);
        var tween = Add(TweenKind.Rotate, vector: degrees);
        tween.RotationMode = mode;
        tween.Play();
        _game.Step(2, 0.25f);
        // Comparing rotations by the angle between them makes 330 and -30 the same, which Euler
        // angles would not.
        Assert.True(Quaternion.Angle(Quaternion.Euler(half), _object.Transform.LocalRotation) < 0.1f,
            _object.Transform.LocalEulerAngles.ToString());
        _game.Step(3, 0.25f);
        Assert.True(Quaternion.Angle(Quaternion.Euler(end), _object.Transform.LocalRotation) < 0.1f,
            _object.Transform.LocalEulerAngles.ToString());
    }

    [Fact]
    public void An_endless_tween_begins_anew_each_time_until_it_is_completed()
    {
        // Relative adds the 2 to the scale of 1, so a round ends at 3 and is at 2 half way.
        var tween = Add(TweenKind.Scale, 2);
        tween.Loops = -1;
        tween.Relative = true;
        tween.Play();
        _game.Step(2, 0.25f);
        Assert.Equal(new(2, 2, 2), _object.Transform.LocalScale);
        // At 1.5 seconds the second round is half done. Had it gone on from 3, the scale would be
        // 4.
        _game.Step(4, 0.25f);
        Assert.Equal(new(2, 2, 2), _object.Transform.LocalScale);
        tween.Complete();
        Assert.Equal(new(3, 3, 3), _object.Transform.LocalScale);
        // Playing after completion starts from the first scale of 1 again, not from 3: 1 + 2 *
        // 0.25 = 1.5.
        tween.Play();
        _game.Step(1, 0.25f);
        Assert.Equal(new(1.5f, 1.5f, 1.5f), _object.Transform.LocalScale);
    }

    [Fact]
    public void Two_tweens_wired_to_each_other_go_on_for_ever()
    {
        var up = Add(TweenKind.Move, vector: new(0, 4, 0), duration: 0.5f);
        var down = Add(TweenKind.Move, vector: new(0, 0, 0), duration: 0.5f);
        // Each end calls the other's Restart by its name. The two must be wired after both exist.
        up.OnEnd.Calls = [new() { Target = down, Method = "Restart" }];
        down.OnEnd.Calls = [new() { Target = up, Method = "Restart" }];
        up.Play();
        var places = new List<float>();
        for (var i = 0; i < 6; i++)
        {
            _game.Step(1, 0.25f);
            places.Add(_object.Transform.LocalPosition.y);
        }
        // The partner's first progress comes in the frame after the end, so 4 and 0 are each seen
        // once and no frame is lost.
        Assert.Equal([2, 4, 2, 0, 2, 4], places);
    }

    [Fact]
    public void A_template_tween_starts_by_itself_once()
    {
        var template = new SceneObject("template");
        // Activation is what starts the tween, so everything has to be set while the object is
        // inactive.
        template.SetActive(false);
        var tween = template.Add<TweenComponent>();
        tween.Kind = TweenKind.Move;
        tween.Vector = new(4, 0, 0);
        tween.Duration = 1;
        tween.Ease = Ease.Linear;
        tween.AutoPlay = true;
        template.SetActive(true);
        _game.Step(2, 0.25f);
        template.SetActive(false);
        _game.Step(5, 0.25f);
        template.SetActive(true);
        // Being inactive held the tween at half way; it neither ran on nor began anew.
        Assert.Equal(2, template.Transform.LocalPosition.x);
        _game.Step(5, 0.25f);
        tween.Rewind();
        template.SetActive(false);
        // It has started by itself once already, so this second activation leaves it rewound at 0.
        template.SetActive(true);
        _game.Step(5, 0.25f);
        Assert.Equal(0, template.Transform.LocalPosition.x);
    }

    [Fact]
    public void Tweens_are_found_by_target_and_id_and_neither_family_touches_the_other()
    {
        // The component sits on another object, so it can be found only by its Target, not by
        // where it is.
        var far = new SceneObject("far").Add<TweenComponent>();
        far.Target = _object;
        far.Id = "open";
        far.Kind = TweenKind.Move;
        far.Vector = new(2, 0, 0);
        far.Duration = 1;
        far.Ease = Ease.Linear;
        var other = Add(TweenKind.Scale, 5);
        other.Id = "close";
        // Only the tween with this id plays, so the scale is still 1 when the move is half way.
        Tweens.Restart(_object, "open");
        Tweens.After(_object, 1, Note("timeout"));
        _game.Step(2, 0.25f);
        Assert.Equal((1, 1), (_object.Transform.LocalPosition.x, _object.Transform.LocalScale.x));
        // This takes the move back and stops it, while the timeout on the same object still comes
        // due.
        Tweens.Rewind(_object);
        Assert.Equal(0, _object.Transform.LocalPosition.x);
        _game.Step(4, 0.25f);
        Assert.Equal(["timeout"], _calls);
        Tweens.Restart(_object, "open");
        // StopAll ends timeouts and their kind but not components, so the move still arrives at 2.
        Tweens.StopAll();
        _game.Step(4, 0.25f);
        Assert.Equal(2, _object.Transform.LocalPosition.x);
    }
}
