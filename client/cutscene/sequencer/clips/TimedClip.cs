using Engine;

namespace Reel.ActionClips;

/// <summary>A clip that acts on its actor for a while.</summary>
public abstract class TimedClip(float seconds) : ActorActionClip
{
    [Saved("length")] float _length = seconds;

    public override float length { get => _length; set => _length = value; }
}
