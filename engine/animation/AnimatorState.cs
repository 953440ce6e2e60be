namespace Engine;

/// <summary>A clip under the name by which code plays it.</summary>
public sealed class AnimatorState
{
    public string name = "";
    public AnimationClip? clip;
    public float speed = 1;
}
