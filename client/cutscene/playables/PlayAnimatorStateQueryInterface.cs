using Engine;

namespace Reel.ActionClips;

/// <summary>Tells a cutscene which animation clip of an actor a state's name stands for.</summary>
public interface PlayAnimatorStateQueryInterface
{
    AnimationClip? GetClipByNameAndTime(string name, float time);
    AnimationClip? GetClipByName(string name);
    float GetClipLengthByName(string name);
}
