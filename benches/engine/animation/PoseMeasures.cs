/*
 * Times the animation of twelve characters, each with two clips blended by a graph, against a loop
 * that does the same arithmetic on the raw keys. Clip makes the key values, and the constructor
 * builds skeletons whose names match the paths in them. Pose steps the game, while PlainLoop keeps
 * its own clock in _time, reads both clips through At and writes to _pose. The layout of the
 * values is thus shared by Clip and At and has to change in both.
 */
using System;
using System.Linq;
using Engine;

namespace Bench.engine.animation;

public sealed class PoseMeasures : MeasuredGame
{
    /// <summary>
    /// Width is the number of floats for a bone in one key: 3 for position, 4 for rotation and 3
    /// for scale. 31 keys leave 30 intervals in a clip of one second.
    /// </summary>
    private const int Characters = 12, Bones = 60, Keys = 31, Width = 10;
    private const float Frame = 1 / 30f, Share = 0.3f;

    private readonly AnimationClip[] _clips = [Clip(1), Clip(2)];
    private readonly (Vector3 Position, Quaternion Rotation, Vector3 Scale)[] _pose = new (Vector3, Quaternion, Vector3)[Bones];
    private float _time;

    public PoseMeasures()
    {
        for (int i = 0; i < Characters; i++)
        {
            var animator = new SceneObject("character").Add<Animator>();
            Transform above = animator.Transform;
            for (int bone = 0; bone < Bones; bone++)
            {
                var next = new SceneObject("bone").Transform;
                next.SetParent(above);
                // Limbs of five bones on a common root.
                above = bone % 5 == 4 ? animator.Transform : next;
                // The name has to agree with the paths that Members builds, or the clip's values
                // would find no bone.
                next.Name = "Bone " + bone;
            }
            var graph = new PlayableGraph("character " + i);
            var mixer = graph.AddMixer(normalized: true);
            // The weights are 0.7 and 0.3, which is the same blend as a Lerp by Share in
            // PlainLoop.
            mixer.Add(graph.AddClip(_clips[0]), 1 - Share);
            mixer.Add(graph.AddClip(_clips[1]), Share);
            graph.AddOutput("Animation", animator).Source = mixer;
            graph.Play();
        }
    }

    [Measure("12 characters of 60 bones, two clips blended", Peer = nameof(PlainLoop), Target = 2, TargetBytes = 0)]
    public void Pose() => Game.Step(Frame);

    /// <summary>Reads the same keys and blends them, and leaves the result in an array.</summary>
    public void PlainLoop()
    {
        // Stays below 1, so At always finds a next key after the one it starts from.
        _time = Maths.Repeat(_time + Frame, 1);
        for (int i = 0; i < Characters; i++)
        {
            for (int bone = 0; bone < Bones; bone++)
            {
                var (position, rotation, scale) = At(_clips[0].Frames[0], bone);
                var (position2, rotation2, scale2) = At(_clips[1].Frames[0], bone);
                _pose[bone] = (
                    Vector3.Lerp(position, position2, Share),
                    Quaternion.Lerp(rotation, rotation2, Share),
                    Vector3.Lerp(scale, scale2, Share));
            }
        }
    }

    private (Vector3, Quaternion, Vector3) At(ClipFrames frames, int bone)
    {
        // For example, time 0.55 gives row 16.5, so keys 16 and 17 are mixed half and half. Bone 2
        // then starts at (16 * 60 + 2) * 10 = 9620, and its next key lies one row of 600 floats
        // on, at 10220.
        float row = _time * (Keys - 1);
        float share = row - (int)row;
        int from = ((int)row * Bones + bone) * Width;
        int to = from + Bones * Width;
        return (
            Vector3.Lerp(Three(from), Three(to), share),
            Quaternion.Lerp(Four(from + 3), Four(to + 3), share),
            Vector3.Lerp(Three(from + 7), Three(to + 7), share));

        Vector3 Three(int at) => new(frames.values[at], frames.values[at + 1], frames.values[at + 2]);
        Quaternion Four(int at) => new(frames.values[at], frames.values[at + 1], frames.values[at + 2], frames.values[at + 3]);
    }

    private static AnimationClip Clip(int seed)
    {
        // The fixed seed gives a clip the same values in each run.
        var chance = new Random(seed);
        float[] Bone(int key)
        {
            var turn = Quaternion.Euler(key * seed, chance.NextSingle() * 10, 0);
            // The order is position, rotation, scale, as At reads them at offsets 0, 3 and 7.
            return [chance.NextSingle(), 1, 0, turn.x, turn.y, turn.z, turn.w, 1, 1, 1];
        }
        return new()
        {
            Name = "clip " + seed,
            Loops = true,
            Frames =
            [
                new()
                {
                    times = [.. Enumerable.Range(0, Keys).Select(key => key / (Keys - 1f))],
                    members = [.. Enumerable.Range(0, Bones).SelectMany(Members)],
                    values = [.. Enumerable.Range(0, Keys).SelectMany(key => Enumerable.Range(0, Bones).SelectMany(_ => Bone(key)))],
                },
            ],
        };

        static FrameMember[] Members(int bone)
        {
            // Counts from the limb's first bone down to this one: bone 7 starts at 5 and takes 3
            // names, which gives "Bone 5/Bone 6/Bone 7".
            string path = string.Join('/', Enumerable.Range(bone / 5 * 5, bone % 5 + 1).Select(b => "Bone " + b));
            return
            [
                new() { path = path, member = "position" },
                new() { path = path, member = "rotation", width = 4 },
                new() { path = path, member = "scale" },
            ];
        }
    }
}
