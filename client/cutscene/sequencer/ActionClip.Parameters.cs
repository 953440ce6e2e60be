using System.Collections.Generic;
using Engine;

namespace Reel;

// Members that curves move while the clip runs.
public abstract partial class ActionClip
{
    readonly AnimationDataCollection _animationData = new();

    public AnimationDataCollection animationData => _animationData;

    /// <summary>How templates write <see cref="animationData"/>.</summary>
    [Saved("animated")]
    List<AnimatedParameter>? AnimatedParameters
    {
        get => _animationData.animatedParameters;
        set => _animationData.animatedParameters = value;
    }

    /// <summary>The object whose members are animated: a component, or a scene object with its components.</summary>
    public virtual EngineObject? animatedParametersTarget => this;

    /// <summary>Whether animated values fade in and out with the clip's weight.</summary>
    protected virtual bool useWeightInParameters => false;

    public AnimatedParameter? GetParameter(string name) => _animationData.GetParameterOfName(name);

    /// <summary>Switches the curves of a member on or off. Does nothing when the clip doesn't animate it.</summary>
    public void SetParameterEnabled(string name, bool enabled) => GetParameter(name)?.SetEnabled(this, enabled);

    /// <summary>The weight of an animated value in its blend with the value at the clip's entry.</summary>
    internal float ParameterWeight(float time) => useWeightInParameters ? GetClipWeight(time) : 1;
}
