using System.Collections.Generic;

namespace Reel;

/// <summary>The members of a clip that curves move while it runs.</summary>
public sealed class AnimationDataCollection
{
    /// <summary>Null when the clip animates none.</summary>
    public List<AnimatedParameter>? animatedParameters;

    public bool isValid => animatedParameters is { Count: > 0 };

    public AnimatedParameter? GetParameterOfName(string name) => animatedParameters?.Find(parameter => parameter.parameterName == name);
}
