using System;
using System.Collections.Generic;
using System.Numerics;

namespace Modelling;

/// <summary>A figure that hovers on two wings, and darts at its foe. Its tail is a loose chain.</summary>
abstract class Flier : Figure
{
    readonly Bone _wing, _wingTip;
    readonly float _beatsPerSecond;

    /// <param name="middle">Where its body hovers. The skull and the left wing's two joints are relative to it.</param>
    protected Flier(Vector3 middle, Oval skull, Vector3 shoulder, Vector3 wrist, float beatsPerSecond)
        : base(middle, skull with { Middle = middle + skull.Middle })
    {
        _beatsPerSecond = beatsPerSecond;
        Trunk = Bone("Trunk", Root, middle);
        Head = Bone("Head", Trunk, Skull.Middle);
        _wing = Pair("Wing", Trunk, middle + shoulder);
        _wingTip = Pair("WingTip", _wing, middle + wrist);
    }

    protected Bone Trunk { get; }
    protected override Bone Head { get; }

    /// <summary>For the left wing; positions are relative to the body's middle.</summary>
    protected Pen Wing => On(Holds.Along(_wingTip.Place.Length() / 2, _wing, _wingTip)).At(Trunk.At);

    /// <summary>It has no legs: this is how far it sinks where others crouch.</summary>
    protected override float LegLength => 0.6f;

    /// <summary>The degrees that a wing goes up and down.</summary>
    protected virtual float WingSweep => 18;

    protected override Gait Gait => new(0, 24, 0.5f, 0);

    protected override IEnumerable<Node> BodyNodes =>
    [
        new("chest", Trunk, Trunk.At),
        new("weapon", Head, Skull.Middle + Skull.On(0, -20)),
        new("hand_l", _wingTip, _wingTip.At),
        new("hand_r", _wingTip.Twin, _wingTip.Twin!.At),
    ];

    protected override Stance Ready => new() { Turn = HeadTurn, Look = HeadTurn };

    protected override Blow Strike => Dart(new() { Ahead = -0.25f, Rise = 0.12f }, new() { Ahead = 0.9f, Rise = -0.05f });

    protected override Blow Backhand => Dart(new() { Rise = -0.25f, Tilt = 20 }, new() { Ahead = 0.9f, Rise = 0.12f, Tilt = -15 });

    protected override Blow Smash =>
        Dart(new() { Ahead = -0.2f, Rise = 0.7f, Shrink = -0.25f }, new() { Ahead = 1, Rise = -0.15f, Shrink = -0.2f });

    /// <summary>Draws itself together, and bursts open.</summary>
    protected override Blow Spell => new(
        Ready + new Stance { Rise = 0.15f, Shrink = 0.15f, Stretch = -0.2f, Lean = -14, Squint = 1, Flare = 0.6f, Left = new(0, -0.6f, 0) },
        Ready + new Stance { Rise = 0.1f, Ahead = 0.15f, Shrink = -0.2f, Stretch = 0.15f, Lean = 14, Gape = 1, Flare = 1.4f },
        Ready + new Stance { Rise = 0.05f, Ahead = -0.08f, Shrink = -0.05f, Gape = 0.7f, Flare = 0.3f, Left = new(0, 0.3f, 0) });

    protected override Stance Cheering =>
        Ready + new Stance { Rise = 0.1f, Nod = -12, Tilt = 10, Gape = 1, Flare = 0.6f, Left = new(0, 0.6f, 0) };

    protected override Stance Limp => new() { Turn = 60, Look = 60, Shrink = 0.1f };

    Blow Dart(Stance from, Stance to)
    {
        var hit = Ready + to + new Stance { Lean = 24, Turn = -15, Look = -15, Stretch = -0.15f, Gape = 1, Flare = 0.9f, Wind = 1 };
        return new(
            Ready + from + new Stance { Lean = -20, Stretch = 0.1f, Squint = 0.5f, Left = new(0, 0.7f, 0) },
            hit,
            hit + new Stance { Ahead = 0.06f, Lean = -24, Stretch = 0.35f, Squint = 1, Gape = -1, Flare = -0.7f, Wind = -1 });
    }

    protected override Stance Walk(float share, float stride) =>
        Ready + new Stance { Lean = 20 * stride, Wind = stride, Crouch = 0.06f * Ease.Wave(share) };

    /// <summary>Adds the wing beat, a whole number of them in each clip, and the bobbing that comes of it.</summary>
    protected override Stance StanceAt(Clip clip, float time)
    {
        var stance = clip.At(time);
        var (share, beats) = (time / clip.Length, MathF.Max(MathF.Round(clip.Length * _beatsPerSecond), 1));
        var alive = 1 - stance.Fall;
        var beat = new Vector3(0, Ease.Wave(share, beats, -0.25f), Ease.Wave(share, beats, -0.05f)) * alive;
        return stance with { Right = beat, Crouch = stance.Crouch * 2 + 0.03f * beat.Y };
    }

    /// <summary>Both wings are raised by the stance's left hand, and beat by its right one.</summary>
    protected override void PoseBody(Pose pose, Stance stance)
    {
        pose.Move(Trunk, new Vector3(0, -stance.Crouch, stance.Shift) * LegLength * 0.6f);
        pose.Set(Trunk, Pose.Facing(stance.Lean, stance.Turn, stance.Sway));
        pose.Set(Head, Pose.Angles(stance.Lean * 0.7f) * Pose.Angles(stance.Nod, -stance.Look, stance.Tilt));
        foreach (var tip in (Bone[])[_wingTip, _wingTip.Twin!])
        {
            var side = float.Sign(tip.At.X - Trunk.At.X);
            pose.Turn(tip.Parent!, Pose.Angles(0, 0, side * WingSweep * (stance.Left.Y + stance.Right.Y)));
            pose.Scale(tip.Parent!, new(1 - 0.8f * stance.Fall));
            pose.Turn(tip, Pose.Angles(0, 0, side * WingSweep * 0.7f * stance.Right.Z));
        }
    }
}
