using System;
using Engine;

namespace KZ;

/// <summary>Clips that play one after another. The arrays are parallel.</summary>
public sealed class KZChainClipStruct
{
    public AnimationClip?[] clips = new AnimationClip?[1];

    /// <summary>The share of each clip that plays before the next one starts.</summary>
    public float[] clipsExitTime = new float[1];

    public float[] clipsLength = new float[1];
    public string[] clipPaths = [""];

    /// <summary>The seconds that the whole chain takes.</summary>
    internal float Length
    {
        get
        {
            var length = 0f;
            for (var i = 0; i < Count; i++) length += SecondsOf(i);
            return length;
        }
    }

    int Count => Math.Min(clips.Length, Math.Min(clipsExitTime.Length, clipsLength.Length));

    /// <summary>Null past the end of the chain.</summary>
    public AnimationClip? GetClipByTime(float time)
    {
        var end = 0f;
        for (var i = 0; i < Count; i++)
        {
            end += SecondsOf(i);
            if (end >= time) return clips[i];
        }
        return null;
    }

    float SecondsOf(int link) => clipsLength[link] * clipsExitTime[link];
}
