using Engine;

namespace Reel.ActionClips;

/// <summary>Moves the weight of a layer of its actor's controller, and with a blend out back again.</summary>
public sealed class AnimateLayerWeight : AnimatorActionClip
{
    public int layerIndex;

    float lastValue;

    protected override void OnEnter()
    {
        base.OnEnter();
        if (animator) lastValue = animator.GetLayerWeight(layerIndex);
    }

    protected override void OnUpdate(float time)
    {
        if (animator) animator.SetLayerWeight(layerIndex, Maths.Lerp(lastValue, weight, GetClipWeight(time)));
    }

    protected override void OnReverse()
    {
        if (animator) animator.SetLayerWeight(layerIndex, lastValue);
    }

    protected override void OnInterrupt() => OnReverse();
}
