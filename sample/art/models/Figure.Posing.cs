using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;

namespace Modelling;

// From stances to poses. What no clip has to spell out happens here: loose parts trail behind, and nothing sinks into the ground.
abstract partial class Figure
{
    /// <summary>A bone that trails behind the movement. One that hangs is plumb when all is still.</summary>
    sealed record LooseBone(Bone Bone, Vector3 Direction, float Slack, bool Hangs);

    readonly List<LooseBone> _loose = [];
    readonly Dictionary<Bone, (Vector3 Place, Quaternion Turn)> _dropped = [];
    readonly Dictionary<Bone, Vertex[]> _parts = [];
    float? _lyingAngle;

    protected List<Bone> Props { get; } = [];

    /// <summary>How much flatter it is when it lies.</summary>
    protected virtual float Slump => 0.1f;

    /// <summary>By how many degrees it topples backwards: as far as brings its body lowest.</summary>
    protected virtual float LyingAngle => _lyingAngle ??= Enumerable.Range(70, 31).MinBy(HeightWhenLying);

    /// <summary>One pose for each frame, the last included.</summary>
    public Pose[] Sample(Clip clip)
    {
        var stances = Enumerable.Range(0, clip.Steps + 1).Select(frame => StanceAt(clip, (float)frame / Clip.FramesPerSecond)).ToArray();
        var poses = stances.Select(PoseOf).ToArray();
        foreach (var loose in _loose)
        {
            var path = poses.Select(pose => pose.Find(loose.Bone).Place).ToArray();
            for (var frame = 0; frame < poses.Length; frame++) Trail(poses[frame], loose, Drag(clip, path, frame, stances[frame]));
        }
        return poses;
    }

    protected virtual Stance StanceAt(Clip clip, float time) => clip.At(time);

    /// <summary>Poses the build's own bones. The root is still at rest.</summary>
    protected abstract void PoseBody(Pose pose, Stance stance);

    /// <summary>A pen whose shapes flutter, on a chain of bones through points relative to another pen's origin.</summary>
    protected Pen Loose(string name, Pen pen, float slack, params Vector3[] points)
    {
        List<Bone> chain = [BoneOf(pen)];
        for (var i = 0; i + 1 < points.Length; i++)
        {
            chain.Add(Bone(name + (i + 1), chain[^1], pen.Origin + points[i]));
            _loose.Add(new(chain[^1], Vector3.Normalize(points[i + 1] - points[i]), slack, Hangs: false));
        }
        return pen with { Hold = Holds.Along(Vector3.Distance(points[0], points[1]) / 2, [.. chain]) };
    }

    /// <summary>A pen for something that hangs from another pen's origin, and swings.</summary>
    protected Pen Hanging(string name, Pen hook)
    {
        var bone = Bone(name, BoneOf(hook), hook.Origin);
        _loose.Add(new(bone, -Vector3.UnitY, 1, Hangs: true));
        return From(bone);
    }

    /// <summary>Makes a bone come off in death and land on the ground, this far to the figure's left and front, turned like this.</summary>
    protected void Drops(Bone bone, float left, float ahead, Quaternion turn) => _dropped[bone] = (new(left, 0, ahead), turn);

    /// <summary>The height of the lowest vertex that moves with a bone. What is loose or can drop is measured by itself.</summary>
    protected float Lowest(Pose pose, Bone bone) => pose.Skin(PartAt(bone)).Select(at => at.Y).DefaultIfEmpty().Min();

    /// <summary>Puts a foot somewhere, and higher by as much as its heel or toes would be in the ground.</summary>
    protected void Plant(Pose pose, Limb leg, Vector3 ankle, Quaternion turn, Vector3 knee)
    {
        pose.Reach(leg, ankle, knee);
        pose.Set(leg.End, turn);
        pose.Reach(leg, ankle - Vector3.UnitY * MathF.Min(Lowest(pose, leg.End), 0), knee);
        pose.Set(leg.End, turn);
    }

    Vertex[] PartAt(Bone top)
    {
        if (_parts.TryGetValue(top, out var known)) return known;
        var separate = _loose.Select(loose => loose.Bone).Concat(_dropped.Keys).Where(bone => bone != top && bone.IsAtOrBelow(top));
        var bones = Bones.Where(bone => bone.IsAtOrBelow(top) && !separate.Any(bone.IsAtOrBelow)).ToHashSet();
        return _parts[top] = [.. Vertices.Where(vertex => bones.Contains(vertex.Weights.Main))];
    }

    Pose PoseOf(Stance stance)
    {
        var pose = new Pose(Bones);
        PoseBody(pose, stance);
        PoseFace(pose, stance);
        var thickness = 1 / MathF.Sqrt(1 + stance.Stretch);
        pose.Scale(Root, new Vector3(thickness, 1 + stance.Stretch, thickness * (1 - Slump * stance.Fall)) * (1 - stance.Shrink));
        pose.Scale(Ground, new(1 - stance.Shrink));
        Topple(pose, stance.Fall);
        pose.Move(Root, new(0, stance.Rise, stance.Ahead));
        pose.Move(Ground, new(0, 0, stance.Ahead));
        foreach (var (bone, target) in _dropped) Drop(pose, bone, target.Place, target.Turn, stance.Drop);
        return pose;
    }

    /// <summary>Tips the figure over backwards. Its feet slip forwards meanwhile, so that it comes to lie on its own spot.</summary>
    void Topple(Pose pose, float share)
    {
        var slip = (Skull.Middle.Y - Root.At.Y) * 0.55f * float.SinPi(LyingAngle * share / 180);
        pose.Turn(Root, Pose.Angles(-LyingAngle * share));
        pose.Move(Root, new(0, 0, slip));
        var lowest = Lowest(pose, Root);
        pose.Move(Root, new(0, lowest < 0 ? -lowest : -lowest * share, 0));
    }

    float HeightWhenLying(int angle)
    {
        var pose = new Pose(Bones);
        PoseBody(pose, Dead);
        pose.Turn(Root, Pose.Angles(-angle));
        return (pose.Find(Head).Place.Y + pose.Find(Root).Place.Y) / 2 - Lowest(pose, Root);
    }

    void Drop(Pose pose, Bone bone, Vector3 place, Quaternion turn, float share)
    {
        if (share <= 0) return;
        var held = pose.Find(bone);
        pose.Set(bone, Quaternion.Slerp(held.Turn, turn, share));
        var at = Vector3.Lerp(held.Place, place, share) + Vector3.UnitY * 0.25f * float.SinPi(share);
        pose.Set(bone, at);
        pose.Set(bone, at - Vector3.UnitY * MathF.Min(Lowest(pose, bone), 0));
    }

    /// <summary>The pull on a loose bone: against its movement of a moment ago, then swinging back, and with the wind.</summary>
    static Vector3 Drag(Clip clip, Vector3[] path, int frame, Stance stance)
    {
        var inertia = 2.2f * (Before(3) - Before(0)) - 1.2f * (Before(9) - Before(5));
        var settling = clip.Loops ? 1 : Ease.Smooth((clip.Steps - frame) / 5f);
        var gusts = 1 + 0.2f * Ease.Wave((float)frame / clip.Steps, 2);
        var drag = inertia * settling - Vector3.UnitZ * 0.55f * stance.Wind * gusts;
        return drag / (1 + 0.7f * drag.Length());

        Vector3 Before(int frames) => path[clip.Loops ? (frame - frames + clip.Steps) % clip.Steps : Math.Max(frame - frames, 0)];
    }

    void Trail(Pose pose, LooseBone loose, Vector3 drag)
    {
        var turn = loose.Hangs ? Quaternion.Identity : pose.Find(loose.Bone).Turn;
        var direction = Vector3.Transform(loose.Direction, turn);
        var pulled = direction + drag * loose.Slack;
        // What would be in the ground is bent away from it, step by step.
        var away = Vector3.Normalize(pose.Find(loose.Bone).Place with { Y = 0 } - Root.At with { Y = 0 } - Vector3.UnitZ * 0.01f);
        for (var bend = 0f; bend <= 1; bend += 0.02f)
        {
            pose.Set(loose.Bone, Pose.Between(direction, Vector3.Lerp(pulled, away + Vector3.UnitY, bend)) * turn);
            if (Lowest(pose, loose.Bone) >= 0) break;
        }
    }
}
