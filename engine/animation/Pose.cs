using System;
using System.Collections.Generic;
using System.Runtime.CompilerServices;
using Numbers = System.Numerics.Vector4;
using Turn = System.Numerics.Quaternion;

namespace Engine;

/// <summary>
/// What clips move on one object and below it. Every member is found once. For each picture the clips that play are added,
/// those on top first, and the members then get their values together.
/// </summary>
sealed class Pose(Component owner)
{
    /// <summary>Rotations further apart than this are joined by an arc; for nearer ones a straight line makes no visible difference.</summary>
    const float Near = 0.97f;

    struct Target
    {
        public EngineObject Owner;
        public AnimatedMember Member;

        /// <summary>As it was when it was found.</summary>
        public Numbers Still;
        public Sprite? StillSprite, Sprite;

        /// <summary>Whether a clip has set it the last time, and whether setting it has failed.</summary>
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

    /// <summary>How much of each target was covered when the layer was begun that is being added.</summary>
    float[] _above = [];
    bool _begun;

    /// <summary>The clip with what it moves here. What is missing is looked for anew, since it may have come since.</summary>
    public PosedClip Find(AnimationClip clip)
    {
        clip.Prepare();
        if (!_clips.TryGetValue(clip, out var found)) _clips.Add(clip, found = new(clip));
        for (var i = 0; i < found.Targets.Length; i++)
            if (found.Targets[i] is var number && (number < 0 || _targets[number].Owner.State != EngineObject.Life.Alive)) Find(found, i);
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
        var (clip, next) = (posed.Clip, 0);
        for (var i = 0; i < clip.Tracks.Length; i++, next++)
            if (posed.Targets[next] is >= 0 and var number) Add(number, clip.Tracks[i], posed.Angles[i], time, weight);
        foreach (var frames in clip.Frames)
        {
            Add(posed.Targets.AsSpan(next, frames.members.Length), frames, time, weight);
            next += frames.members.Length;
        }
    }

    /// <summary>Sets all members. One that nobody moves any more gets its old value back, if so wanted.</summary>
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
            (_covered[number], target.Sprite) = (weight, track.SpriteAt(time));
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
            Add(number, _targets[number].Member.Kind == SavedKind.Quaternion ? Between(first, second, share) : first + (second - first) * share, weight);
        }
    }

    void Add(int number, Numbers value, float weight)
    {
        weight *= 1 - _above[number];
        switch (_targets[number].Member.Kind)
        {
            case SavedKind.Bool:
                if (weight > _covered[number]) (_covered[number], _sums[number]) = (weight, value);
                return;
            // A rotation can be written in two ways, of which only the nearer ones can be added.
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
        var (sum, covered) = (_sums[number], _covered[number]);
        (_sums[number], _covered[number], _above[number]) = (default, 0, 0);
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
            if (_missing.Add((wanted.path, wanted.member))) Log.Warning($"{owner.Describe()}: clip {posed.Clip.LastName} moves '{wanted.member}' of '{wanted.path}', which is not there or can't be moved so");
            return;
        }
        if (!_numbers.TryGetValue(found, out var number)) number = Note(found.Owner, found.Member);
        posed.Targets[i] = number;
        if (wanted is ClipTrack track && found.Member.Kind == SavedKind.Quaternion)
            posed.Angles[i] = track.w is null ? Unsafe.BitCast<Vector4, Numbers>(Unsafe.BitCast<Numbers, Quaternion>(_targets[number].Still).EulerAngles) : _targets[number].Still;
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
        _targets[_count] = new() { Owner = target, Member = member, Still = Read(target, member), StillSprite = member.ReadSprite?.Invoke(target) };
        _numbers.Add((target, member), _count);
        return _count++;
    }
}
