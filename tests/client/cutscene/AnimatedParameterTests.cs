/*
 * Checks clips that drive members of an object by curves. The constructor puts a lamp below the
 * actor, and Animate adds a clip with a single curve for one member, found by component, path and
 * name. The tests sample the cutscene and compare the member with the curve's value at that time,
 * blended by the clip's weight. They also check that the old value returns on a rewind or when the
 * parameter is switched off.
 */
using System;
using Engine;
using Reel;
using Reel.ActionClips;
using Xunit;

namespace Tests.client.cutscene;

public sealed class AnimatedParameterTests : IDisposable
{
    readonly ClipStage _stage = new();
    readonly Light _lamp;

    public AnimatedParameterTests()
    {
        _lamp = ClipStage.Below(_stage.Body, "Lamp").Add<Light>();
        // The value that the clips blend from and have to give back. It lies far from the values
        // of the curves, so a mixture can be told from either.
        _lamp.Range = 100;
    }

    /// <summary>
    /// The path counts from the actor, and an empty one means the actor itself. Only x gets a
    /// curve, which for a vector leaves y and z without one.
    /// </summary>
    AnimateProperties Animate(string component, string path, string name, Curve curve, float blendIn = 0) =>
        _stage.Add<AnimateProperties>(clip =>
        {
            clip.length = 2;
            clip.blendIn = blendIn;
            clip.animationData.animatedParameters =
                [new() { declaringTypeName = component, transformHierarchyPath = path, parameterName = name, x = curve }];
        });

    [Fact]
    public void A_member_of_the_actor_follows_its_curve_by_the_clip_s_weight_and_comes_back_when_rewound()
    {
        Animate("Light", "Lamp", "range", Curve.Linear(0, 0, 2, 10), blendIn: 1);
        // After half of the blend the weight is 0.5 and the curve is at 2.5, so the lamp gets 100
        // · 0.5 + 2.5 · 0.5 = 51.25. At 1 the weight is full and the curve's 5 stands alone.
        _stage.At(0.5f);
        Assert.Equal(51.25f, _lamp.Range);
        _stage.At(1);
        Assert.Equal(5, _lamp.Range);
        _stage.Cutscene.Rewind();
        Assert.Equal(100, _lamp.Range);
    }

    [Fact]
    public void A_flag_is_set_from_1_on_and_a_part_without_a_curve_stays()
    {
        _stage.Body.Position = new(0, 7, 0);
        _stage.Cutscene.Transform.Position = new(1, 1, 0);
        // The curve runs just below 1 until its end, so a flag that was rounded would be on too
        // early.
        Animate("Light", "Lamp", "enabled", Curve.Linear(0, 0.999f, 2, 1));
        Animate("Transform", "", "localPosition", Curve.Linear(0, 0, 2, 4));
        _stage.At(1);
        Assert.False(_lamp.Enabled);
        // The x is the curve's 2 plus the cutscene's 1. The y has no curve and keeps its 7,
        // without the cutscene's 1 being added.
        Assert.Equal(new(3, 7, 0), _stage.Body.Position);
        _stage.At(2);
        Assert.True(_lamp.Enabled);
    }

    [Fact]
    public void The_angles_of_an_object_without_a_parent_count_from_those_of_the_cutscene()
    {
        _stage.Cutscene.Transform.EulerAngles = new(20, 0, 0);
        Animate("Transform", "", "localEulerAngles", Curve.Constant(10));
        _stage.At(1);
        Assert.Equal(30, _stage.Body.EulerAngles.x, 0.001f);
    }

    [Fact]
    public void A_parameter_that_is_switched_off_gives_its_value_back_and_takes_it_again()
    {
        var clip = Animate("Light", "Lamp", "range", Curve.Linear(0, 0, 2, 10));
        _stage.At(1);
        clip.SetParameterEnabled("range", false);
        Assert.Equal(100, _lamp.Range);
        _stage.At(1.5f);
        Assert.Equal(100, _lamp.Range);
        clip.SetParameterEnabled("range", true);
        // Switching it on again takes effect at once, without a new sample: at 1.5 the curve from
        // 0 to 10 over 2 seconds stands at 7.5.
        Assert.Equal(7.5f, _lamp.Range);
    }

    [Fact]
    public void A_clip_without_its_member_or_actor_does_nothing()
    {
        // The first clip names a member that doesn't exist and the second an object that doesn't.
        // Each gives one complaint and neither keeps the third from working. The number must still
        // be 2 after the actor is gone.
        Animate("Light", "Lamp", "rage", Curve.Constant(1));
        Animate("Light", "Lantern", "range", Curve.Constant(1));
        Animate("Light", "Lamp", "range", Curve.Constant(1));
        _stage.At(0.5f);
        Assert.Equal(1, _lamp.Range);
        Assert.Equal(2, _stage.Game.Complaints.Length);
        SceneObject.DestroyNow(_stage.Actor);
        _stage.At(1);
        _stage.At(5);
        _stage.Cutscene.Rewind();
        Assert.Equal(2, _stage.Game.Complaints.Length);
    }

    [Fact]
    public void A_rotation_travels_with_its_point_which_stays_where_its_curve_has_it()
    {
        var clip = _stage.Add<CRotateAround>(clip =>
        {
            clip.length = 2;
            clip.animationData.animatedParameters = [new() { parameterName = "targetPositionVector", x = Curve.Linear(0, 1, 2, 5) }];
        });
        _stage.At(1);
        // Halfway from 1 to 5 the point is at x 3, and the body, which began at the origin, has
        // gone there with it.
        Assert.Equal((new(3, 0, 0), new(3, 0, 0)), (clip.targetPositionVector, _stage.Body.Position));
        _stage.Cutscene.Rewind();
        // The rewind puts the body back where it stood, but leaves the point at 1, the curve's
        // value at its start.
        Assert.Equal((new(1, 0, 0), Vector3.Zero), (clip.targetPositionVector, _stage.Body.Position));
    }

    public void Dispose() => _stage.Dispose();
}
