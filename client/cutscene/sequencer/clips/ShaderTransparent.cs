/*
 * Entry finds the shader component below the actor and records its transparency, each update eases
 * from that recorded value to the target, and reversing drops the component, so later updates do
 * nothing until the next entry.
 */
using Engine;
using KZ;

namespace Reel.ActionClips;

/// <summary>Fades its actor's model to a transparency, and leaves it there.</summary>
public sealed class ShaderTransparent() : TimedClip(1)
{
    /// <summary>1 is opaque.</summary>
    public float transparent;

    public EaseType interpolation = EaseType.QuadraticInOut;

    KZPrefabShaderFinderComponent? shaderFinder;
    float originalTransparent;

    public override string info => $"ShaderTransparent To\n{transparent}";

    protected override void OnEnter()
    {
        shaderFinder = actor ? actor.GetBelow<KZPrefabShaderFinderComponent>() : null;
        if (shaderFinder) originalTransparent = shaderFinder.GetTransparency();
    }

    protected override void OnUpdate(float time)
    {
        if (!shaderFinder) return;
        // A clip of length 0 jumps to the target instead of dividing by zero; at time 0.5 of
        // length 2 the share is 0.25.
        var share = length > 0 ? time / length : 1;
        shaderFinder.SetTransparency(Easing.Ease(interpolation, originalTransparent, transparent, share));
    }

    /// <summary>The transparency stays.</summary>
    protected override void OnReverse() => shaderFinder = null;
}
