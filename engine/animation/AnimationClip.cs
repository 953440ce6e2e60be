using System;
using System.IO;

namespace Engine;

/// <summary>
/// How members of an object and of those below it change over time, and which events the object gets on the way.
/// Don't change its tracks, frames or events once it has been played.
/// </summary>
public sealed class AnimationClip : EngineObject, IPackedAsset
{
    /// <summary>A short looping clip may go round many times in one frame; events are sent for at most this many rounds.</summary>
    const int MostRounds = 100;

    [Saved("tracks")] public ClipTrack[] Tracks { get; set; } = [];
    [Saved("frames")] public ClipFrames[] Frames { get; set; } = [];

    /// <summary>In order of time.</summary>
    [Saved("events")] public ClipEvent[] Events { get; set; } = [];

    [Saved("length")] float _length;
    bool _prepared;

    [Saved("loop")] public bool Loops { get; set; }

    /// <summary>Only stored, for code that tells such clips apart; it doesn't affect playing.</summary>
    [Saved("legacy")] public bool Legacy { get; set; }

    /// <summary>In seconds. Unless it is set, the time of the last key.</summary>
    public float Length
    {
        get
        {
            Prepare();
            return _length;
        }
        set => _length = value;
    }

    /// <summary>The default for how it goes on after its end.</summary>
    internal WrapMode Wrap => Loops ? WrapMode.Loop : WrapMode.Hold;

    void IPackedAsset.Load(in AssetData data)
    {
        TreeReader.Fill(this, data);
        // Reading Length before the load may have prepared the clip while it was still empty.
        _prepared = false;
        Prepare();
    }

    /// <summary>Throws <see cref="InvalidDataException"/> when the frames don't fit together.</summary>
    internal void Prepare()
    {
        if (_prepared) return;
        var last = 0f;
        foreach (var track in Tracks) last = MathF.Max(last, track.LastKey);
        foreach (var part in Frames)
        {
            part.Prepare();
            last = MathF.Max(last, part.times[^1]);
        }
        if (!(_length > 0)) _length = last;
        if (!float.IsFinite(_length)) throw new InvalidDataException($"expected a finite length, found {_length}");
        _prepared = true;
    }

    /// <summary>Maps the time played so far to a time within the clip.</summary>
    internal float Within(double time, WrapMode wrap)
    {
        if (Length <= 0 || time == 0) return 0;
        if (wrap == WrapMode.Hold) return (float)Math.Clamp(time, 0, Length);
        // A round's end belongs to that round, so that playing backwards from the end doesn't show the first frame first.
        var rounds = Math.Ceiling(time / Length) - 1;
        var within = (float)(time - rounds * Length);
        return wrap == WrapMode.PingPong && rounds % 2 != 0 ? Length - within : within;
    }

    /// <summary>1 at the end. A clip without length is over from its start.</summary>
    internal float ShareOf(double time) => Length > 0 ? (float)(time / Length) : 1;

    /// <summary>Queues the events that lie exactly at the time at which playing starts.</summary>
    internal void TellStart(double time, WrapMode wrap, SceneObject listener)
    {
        foreach (var e in Events)
            if (e.Time == Within(time, wrap)) Animations.Tell(listener, e);
    }

    /// <summary>Queues the events between two times, without those at <paramref name="from"/>, which were queued before.</summary>
    internal void Tell(double from, double to, WrapMode wrap, SceneObject listener)
    {
        if (Events.Length == 0 || from == to) return;
        var back = to < from;
        var (low, high) = back ? (to, from) : (from, to);
        double first = 0, last = 0;
        if (wrap != WrapMode.Hold && Length > 0) (first, last) = (Math.Ceiling(low / Length) - 1, Math.Floor(high / Length));
        first = Math.Max(first, last - MostRounds);
        for (var i = 0; i <= last - first; i++)
        {
            var round = back ? last - i : first + i;
            var mirrored = wrap == WrapMode.PingPong && round % 2 != 0;
            for (var k = 0; k < Events.Length; k++)
            {
                var e = Events[back == mirrored ? k : Events.Length - 1 - k];
                // An event at a turning point is sent only by the forward round.
                if (mirrored && (e.Time <= 0 || e.Time >= Length)) continue;
                var at = mirrored ? (round + 1) * Length - e.Time : round * Length + e.Time;
                if (back ? low <= at && at < high : low < at && at <= high) Animations.Tell(listener, e);
            }
        }
    }
}
