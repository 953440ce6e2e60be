using Engine;

namespace Reel.ActionClips;

/// <summary>Finds the animation clip of an actor by the name of a state.</summary>
public interface PlayAnimatorStateQueryInterface
{
    AnimationClip? GetClipByNameAndTime(string name, float time);
    AnimationClip? GetClipByName(string name);
    float GetClipLengthByName(string name);
}
