namespace Engine;

/// <summary>The states that an <see cref="Animator"/> can play, in layers that lie over each other.</summary>
public sealed class AnimatorController : DataAsset
{
    public AnimatorLayer[] layers = [];
}
