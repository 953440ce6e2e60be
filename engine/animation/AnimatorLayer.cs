namespace Engine;

/// <summary>States of which one is played at a time. It begins with the first.</summary>
public sealed class AnimatorLayer
{
    /// <summary>How much it covers the layers before it.</summary>
    public float weight = 1;

    public AnimatorState[] states = [];
}
