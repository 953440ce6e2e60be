using System;
using System.Collections.Generic;
using Engine;

/// <summary>Clips that an <see cref="AnimationRunner"/> plays at the same time.</summary>
public sealed class AnimationNode : ScriptComponent
{
    public List<AnimationItem> items = [];
    public AnimationNodeStrategy strategy;

    /// <summary>The node's length in seconds, for <see cref="AnimationNodeStrategy._DELTA"/>.</summary>
    public float deltaDuration;

    float _delta;

    public bool isFinished { get; private set; }

    public void OnStartNode()
    {
        foreach (var item in items) item.StartItem();
        _delta = 0;
    }

    public void OnReset()
    {
        foreach (var item in items) item.ResetItem();
    }

    public void OnTick(float dt)
    {
        _delta += dt;
        switch (strategy)
        {
            case AnimationNodeStrategy._FIRST_DONE: isFinished |= !IsPlaying(GetTheShortAnimation()); break;
            case AnimationNodeStrategy._LAST_DONE: isFinished |= !IsPlaying(GetTheLongAnimation()); break;
            case AnimationNodeStrategy._DELTA: isFinished = _delta > deltaDuration; break;
        }
    }

    /// <summary>The item with the shortest clip, the earliest of equals; null when there is none.</summary>
    public AnimationItem? GetTheShortAnimation() => Find(static (item, best) => item.Length < best.Length);

    public AnimationItem? GetTheLongAnimation() => Find(static (item, best) => item.Length > best.Length);

    static bool IsPlaying(AnimationItem? item) => item && item.isPlaying;

    AnimationItem? Find(Func<AnimationItem, AnimationItem, bool> isBetter)
    {
        AnimationItem? best = null;
        foreach (var item in items)
            if (!best || isBetter(item, best)) best = item;
        return best;
    }
}
