/*
 * Passes a clip's snapshot, evaluate and restore calls on to its animated parameters, in list
 * order. SetSnapshot has to come before Evaluate, because blends start from the values it stores.
 * Without parameters, all three calls do nothing.
 */
using System.Collections.Generic;
using System.Linq;
using Engine;

namespace Reel;

/// <summary>The members that curves move while a clip runs.</summary>
public sealed class AnimationDataCollection
{
    /// <summary>Null when the clip animates none.</summary>
    public List<AnimatedParameter>? animatedParameters;

    /// <summary>
    /// False for a null list and for an empty one, so the methods below may use the list after this
    /// check.
    /// </summary>
    public bool isValid => animatedParameters is { Count: > 0 };

    /// <summary>
    /// The first match wins if a name occurs twice; null if there is none.
    /// </summary>
    public AnimatedParameter? GetParameterOfName(string name)
    {
        foreach (var parameter in animatedParameters ?? [])
            if (parameter.parameterName == name) return parameter;
        return null;
    }

    public override string ToString() => string.Join(", ", (animatedParameters ?? []).Select(parameter => parameter.parameterName));

    /// <summary>Stores the present values, from which blends start.</summary>
    internal void SetSnapshot(ActionClip clip)
    {
        if (!isValid) return;
        foreach (var parameter in animatedParameters!) parameter.SetSnapshot(clip);
    }

    internal void Evaluate(ActionClip clip, float time, float weight)
    {
        if (!isValid) return;
        foreach (var parameter in animatedParameters!) parameter.Evaluate(clip, time, weight);
    }

    internal void RestoreSnapshot(ActionClip clip)
    {
        if (!isValid) return;
        foreach (var parameter in animatedParameters!) parameter.RestoreSnapshot(clip);
    }
}
