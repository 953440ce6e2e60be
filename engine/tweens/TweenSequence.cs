using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>Tweens that run together on one clock, each from its own point of time.</summary>
public sealed class TweenSequence(SceneObject o) : Tween(o)
{
    readonly List<(float At, Tween Tween)> _parts = [];

    /// <summary>Runs on real time, whatever the game's time does.</summary>
    public bool RealTime { get; set; }

    /// <summary>Rewinds a tween and adds it. When the sequence is over, the tween can be played alone or in another one.</summary>
    public void Insert(float at, Tween tween)
    {
        tween.Stop();
        _parts.Add((at, tween));
    }

    internal override double Length
    {
        get
        {
            var length = 0.0;
            foreach (var (at, tween) in _parts) length = Math.Max(length, at + tween.Delay + tween.Length);
            return length;
        }
    }

    private protected override bool OnRealTime => RealTime;
    private protected override bool IsEmpty => _parts.Count == 0;

    private protected override void Show(double time, bool end)
    {
        foreach (var (at, tween) in _parts)
        {
            if (time >= at) tween.MoveTo(time - at);
            // Rounding, or a call to complete, may leave a part short of its end.
            if (end) tween.Complete();
        }
    }

    /// <summary>Rewinds the parts in reverse order: where two move the same thing, the first one's start value must win.</summary>
    private protected override void ShowStart()
    {
        for (var i = _parts.Count - 1; i >= 0; i--) _parts[i].Tween.Stop();
    }
}
