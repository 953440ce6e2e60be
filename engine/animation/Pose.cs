using System;
using System.Collections.Generic;
using System.Runtime.CompilerServices;
using Numbers = System.Numerics.Vector4;
using Turn = System.Numerics.Quaternion;

namespace Engine;

/// <summary>
/// The members that clips animate on one object and below it; each is looked up once. In every frame the playing clips are
/// added, the top layer first, and then all members are set together.
/// </summary>
sealed class Pose(Component owner)
{
    /// <summary>Rotations with a dot product above this are interpolated linearly, which looks the same as a slerp.</summary>
    const float Near = 0.97f;

    struct Target
    {
        public EngineObject Owner;
        public AnimatedMember Member;

        /// <summary>The member's value when it was found, before any clip moved it.</summary>
        public Numbers Still;
        public Sprite? StillSprite, Sprite;

        /// <summary>Whether a clip set it in the last pose, and whether setting it has thrown.</summary>
        public bool Moved, Failed;
    }

    readonly Dictionary<(EngineObject, AnimatedMember), int> _numbers = [];
    readonly Dictionary<AnimationClip, PosedClip> _clips = [];
    readonly HashSet<(string, string)> _missing = [];

    Target[] _targets = [];
    int _count;

    /// <summary>For each target the sum of its weighted values, and of the weights.</summary>
    Numbers[] _sums = [];
    float[] _covered = [];

    /// <summary>For each target, the weight of the layers above the one that is being added.</summary>
    float[] _above = [];
    bool _begun;

    /// <summary>Binds a clip to its targets here. Missing and destroyed targets are looked up again, since they may exist by now.</summary>
    public PosedClip Find(AnimationClip clip)
    {
        clip.Prepare();
        if (!_clips.TryGetValue(clip, out var found)) _clips.Add(clip, found = new(clip));
        for (var i = 0; i < found.Targets.Length; i++)
        {
            var number = found.Targets[i];
            if (number < 0 || _targets[number].Owner.State != EngineObject.Life.Alive) Find(found, i);
        }
        return found;
    }

    /// <summary>What is added from now on lies below all that was added before.</summary>
    public void NextLayer()
    {
        if (!_begun) return;
        for (var i = 0; i < _count; i++) _above[i] = MathF.Min(_covered[i], 1);
    }

    public void Add(PosedClip posed, float time, float weight)
    {
        _begun = true;
        var clip = posed.Clip;
        var next = 0;
        for (var i = 0; i < clip.Tracks.Length; i++, next++)
        {
            var number = posed.Targets[next];
            if (number >= 0) Add(number, clip.Tracks[i], posed.Angles[i], time, weight);
        }
        foreach (var frames in clip.Frames)
        {
            Add(posed.Targets.AsSpan(next, frames.members.Length), frames, time, weight);
            next += frames.members.Length;
        }
    }

    /// <summary>Sets all members. With <paramref name="restore"/>, one that no clip moves any more gets its original value back.</summary>
    public void Apply(bool restore)
    {
        if (!_begun) return;
        _begun = false;
        for (var i = 0; i < _count;)
        {
            try
            {
                for (; i < _count; i++) Apply(i, restore);
            }
            catch (Exception e)
            {
                Log.Exception(e, $"{Message.Describe(_targets[i].Owner)}, animated by {owner.Describe()}");
                _targets[i++].Failed = true;
            }
        }
    }

    void Add(int number, ClipTrack track, Numbers angles, float time, float weight)
    {
        ref var target = ref _targets[number];
        if (target.Owner.State != EngineObject.Life.Alive) return;
        if (target.Member.Kind == SavedKind.Reference)
        {
            weight *= 1 - _above[number];
            if (weight <= _covered[number]) return;
            _covered[number] = weight;
            target.Sprite = track.SpriteAt(time);
            return;
        }
        var turns = target.Member.Kind == SavedKind.Quaternion;
        var value = track.At(time, turns ? angles : Read(target.Owner, target.Member));
        if (turns && track.w is null) value = Unsafe.BitCast<Quaternion, Numbers>(Quaternion.Euler(value.X, value.Y, value.Z));
        Add(number, value, weight);
    }

    void Add(ReadOnlySpan<int> targets, ClipFrames frames, float time, float weight)
    {
        var (from, to, share) = frames.RowsAt(time);
        for (var i = 0; i < targets.Length; i++)
        {
            var number = targets[i];
            if (number < 0) continue;
            var first = NumbersAt(frames.values, from + frames.Offsets[i]);
            var second = NumbersAt(frames.values, to + frames.Offsets[i]);
            var turns = _targets[number].Member.Kind == SavedKind.Quaternion;
            Add(number, turns ? Between(first, second, share) : first + (second - first) * share, weight);
        }
    }

    void Add(int number, Numbers value, float weight)
    {
        weight *= 1 - _above[number];
        switch (_targets[number].Member.Kind)
        {
            case SavedKind.Bool:
                if (weight > _covered[number])
                {
                    _covered[number] = weight;
                    _sums[number] = value;
                }
                return;
            // q and -q are the same rotation; only the one nearer to the sum can be added to it.
            case SavedKind.Quaternion when Numbers.Dot(_sums[number], value) < 0:
                _sums[number] -= value * weight;
                break;
            default:
                _sums[number] += value * weight;
                break;
        }
        _covered[number] += weight;
    }

    void Apply(int number, bool restore)
    {
        ref var target = ref _targets[number];
        var sum = _sums[number];
        var covered = _covered[number];
        _sums[number] = default;
        _covered[number] = 0;
        _above[number] = 0;
        var moved = target.Moved;
        target.Moved = covered > 0;
        if (covered == 0 && !(moved && restore) || target.Failed || target.Owner.State != EngineObject.Life.Alive) return;
        switch (target.Member.Kind)
        {
            case SavedKind.Reference:
                target.Member.WriteSprite!(target.Owner, covered > 0 ? target.Sprite : target.StillSprite);
                return;
            case SavedKind.Bool:
                if (covered == 0) sum = target.Still;
                break;
            case SavedKind.Quaternion:
                if (covered < 1) sum += target.Still * (Numbers.Dot(sum, target.Still) < 0 ? covered - 1 : 1 - covered);
                sum = Numbers.Normalize(sum);
                break;
            default:
                if (covered < 1) sum += target.Still * (1 - covered);
                break;
        }
        target.Member.Write(target.Owner, Unsafe.BitCast<Numbers, Vector4>(sum));
    }

    static Numbers Read(EngineObject target, AnimatedMember member) => Unsafe.BitCast<Vector4, Numbers>(member.Read(target));

    static Numbers NumbersAt(float[] values, int at) => Unsafe.ReadUnaligned<Numbers>(ref Unsafe.As<float, byte>(ref values[at]));

    static Numbers Between(Numbers from, Numbers to, float share)
    {
        var likeness = Numbers.Dot(from, to);
        if (likeness > Near) return from + (to - from) * share;
        return Unsafe.BitCast<Turn, Numbers>(Turn.Slerp(Unsafe.BitCast<Numbers, Turn>(from), Unsafe.BitCast<Numbers, Turn>(to), share));
    }

    void Find(PosedClip posed, int i)
    {
        var wanted = posed.Members[i];
        posed.Targets[i] = -1;
        if (wanted.Find(owner.Owner.TransformField) is not { } found)
        {
            if (_missing.Add((wanted.path, wanted.member)))
                Log.Warning($"{owner.Describe()}: clip {posed.Clip.LastName} moves '{wanted.member}' of '{wanted.path}', "
                    + "which is not there or can't be moved so");
            return;
        }
        if (!_numbers.TryGetValue(found, out var number)) number = Note(found.Owner, found.Member);
        posed.Targets[i] = number;
        if (wanted is not ClipTrack track || found.Member.Kind != SavedKind.Quaternion) return;
        var still = _targets[number].Still;
        posed.Angles[i] = track.w is null
            ? Unsafe.BitCast<Vector4, Numbers>(Unsafe.BitCast<Numbers, Quaternion>(still).EulerAngles)
            : still;
    }

    int Note(EngineObject target, AnimatedMember member)
    {
        if (_count == _targets.Length)
        {
            var size = Math.Max(8, _count * 2);
            Array.Resize(ref _targets, size);
            Array.Resize(ref _sums, size);
            Array.Resize(ref _covered, size);
            Array.Resize(ref _above, size);
        }
        _targets[_count] = new()
        {
            Owner = target,
            Member = member,
            Still = Read(target, member),
            StillSprite = member.ReadSprite?.Invoke(target),
        };
        _numbers.Add((target, member), _count);
        return _count++;
    }
}
