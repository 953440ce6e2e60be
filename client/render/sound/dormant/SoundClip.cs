using System;
using Engine;

namespace KZ;

/// <summary>What one channel of <see cref="KZSoundManager"/> plays.</summary>
public sealed class SoundClip
{
    public AudioClip? audioClip;
    public float clipVolume = 1;

    /// <summary>Called once, when the clip has ended, is stopped or is replaced by another.</summary>
    public Action? onCompleteCallback;
}
