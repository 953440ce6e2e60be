/*
 * Converts a model's animations into clips of sampled frames, and into a controller that has a
 * state for each. Follow turns a channel into a Moved, which joins its key times with a function
 * for the converted value at any time. DescribeClip then merges the times of the channels and asks
 * every channel for its value at each of them, so the frames form a full table. The paths come
 * from _paths and _places, which the constructor has to fill first.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Xml.Linq;
using Engine;
using SharpGLTF.Schema2;

namespace Packer;

sealed partial class Model
{
    /// <summary>The seconds between the samples that replace a cubic curve.</summary>
    const float CurveStep = 1 / 60f;

    /// <summary>One state for each clip, under its name.</summary>
    XElement DescribeController()
    {
        var states = _source.LogicalAnimations
            .Select(clip => new XElement("i", new XAttribute("name", NameOf(clip)), new XAttribute("clip", _paths[clip])));
        return new("AnimatorController", new XElement("layers", new XElement("i", new XElement("states", states))));
    }

    DraftRecord DescribeClip(Animation clip)
    {
        // Channels of other kinds, such as shape weights, aren't supported and are dropped.
        var moved = clip.Channels.Where(channel => channel.TargetNode is not null).Select(Follow).OfType<Moved>().ToArray();
        // Keys at 0 and 1 in one channel and at 0 and 0.5 in another give the times 0, 0.5 and 1;
        // the first channel is then interpolated at 0.5.
        float[] times = [.. moved.SelectMany(m => m.Times).Distinct().Order()];
        var values = new DraftList();
        // Values lie row by row, one row for each time, with the members in the order of the
        // "members" list. A position and a rotation make rows of 3 + 4 = 7 numbers, which can be
        // split again only by the members' widths.
        foreach (var time in times)
            foreach (var m in moved) values.AddRange(m.At(time).Cast<object?>());
        var frames = new DraftRecord(typeof(ClipFrames))
        {
            Values =
            {
                ["times"] = ListOf(times),
                ["members"] = ListOf(moved.Select(DescribeMember)),
                ["values"] = values,
            },
        };
        // A clip without any supported channel gets an empty list of frames, not a record without
        // members.
        return new(typeof(AnimationClip))
        {
            Values =
            {
                ["loop"] = _notes.Loops.Contains(NameOf(clip)),
                ["frames"] = ListOf(moved.Length > 0 ? [frames] : Array.Empty<DraftRecord>()),
            },
        };
    }

    /// <summary>A member that a clip moves, its key times, and its value at any time.</summary>
    sealed record Moved(string Path, string Member, IEnumerable<float> Times, Func<float, float[]> At);

    /// <summary>
    /// The width is measured on a sample at time 0: 3 for a position or scale, 4 for a rotation.
    /// </summary>
    static DraftRecord DescribeMember(Moved moved) =>
        new(typeof(FrameMember)) { Values = { ["path"] = moved.Path, ["member"] = moved.Member, ["width"] = moved.At(0).Length } };

    static float[] Floats(Vector3 v) => [v.x, v.y, v.z];

    static float[] Floats(Quaternion q) => [q.x, q.y, q.z, q.w];

    /// <summary>
    /// Positions and rotations are converted by ModelSpace, while scales are taken over as they
    /// are. The null for other kinds is filtered out by OfType in DescribeClip.
    /// </summary>
    Moved? Follow(AnimationChannel channel) => channel.TargetNodePath switch
    {
        PropertyPath.translation => Follow(channel, "position", channel.GetTranslationSampler(), v => Floats(_space.Place(v))),
        PropertyPath.rotation => Follow(channel, "rotation", channel.GetRotationSampler(), v => Floats(ModelSpace.Rotation(v))),
        PropertyPath.scale => Follow(channel, "scale", channel.GetScaleSampler(), v => [v.X, v.Y, v.Z]),
        _ => null,
    };

    Moved Follow<T>(AnimationChannel channel, string member, IAnimationSampler<T> values, Func<T, float[]> convert)
    {
        var curve = values.CreateCurveSampler();
        return new(_places[channel.TargetNode], member, TimesOf(values), time => convert(curve.GetPoint(time)));
    }

    /// <summary>
    /// Linear curves need only their keys. A step key at 1 gives two times, the last float below 1
    /// with the old value and 1 with the new one, so that blending between frames can't smear the
    /// jump. For a key at 0 the earlier time would be negative and is left out.
    /// </summary>
    static IEnumerable<float> TimesOf<T>(IAnimationSampler<T> values) => values.InterpolationMode switch
    {
        AnimationInterpolationMode.LINEAR => values.GetLinearKeys().Select(key => key.Item1),
        // Each value holds until right before the next one.
        AnimationInterpolationMode.STEP => values.GetLinearKeys()
            .SelectMany(key => new[] { MathF.BitDecrement(key.Item1), key.Item1 })
            .Where(time => time >= 0),
        _ => SampleTimes([.. values.GetCubicKeys().Select(key => key.Item1)]),
    };

    /// <summary>
    /// Between leaves out its end, so neighbouring pairs don't double a key, and the last key has
    /// to be appended. A single key forms no pair and gives just itself.
    /// </summary>
    static IEnumerable<float> SampleTimes(float[] keys) =>
        keys.Zip(keys.Skip(1)).SelectMany(pair => Between(pair.First, pair.Second)).Append(keys[^1]);

    /// <summary>
    /// Steps start afresh at each key, so every key is hit exactly: from 0 to 0.04 come 0, 1/60 and
    /// 2/60, and 0.04 itself starts the next pair.
    /// </summary>
    static IEnumerable<float> Between(float from, float to)
    {
        for (var time = from; time < to; time += CurveStep) yield return time;
    }

    public static DraftList ListOf<T>(IEnumerable<T> items) => [.. items.Cast<object?>()];
}
