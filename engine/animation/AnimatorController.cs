using System;

namespace Engine;

/// <summary>The states that an <see cref="Animator"/> can play, in layers that lie over each other.</summary>
public sealed class AnimatorController : DataAsset
{
    public AnimatorLayer[] layers = [];

    /// <summary>Drops null layers and states, which damaged content may have.</summary>
    protected override void CreateStep()
    {
        layers = WithoutGaps(layers);
        foreach (var layer in layers) layer.states = WithoutGaps(layer.states);
    }

    T[] WithoutGaps<T>(T[] entries) where T : class
    {
        var whole = Array.FindAll(entries, e => e is not null);
        if (whole.Length < entries.Length)
            Log.Warning($"{Name}: {entries.Length - whole.Length} of {entries.Length} entries ({typeof(T).Name}) are empty and left out");
        return whole;
    }
}
