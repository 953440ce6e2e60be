using Engine;

namespace Reel;

/// <summary>One animated member: a curve for each of its numbers.</summary>
public sealed class AnimatedParameter
{
    [Saved("name")] string _name = "";

    public Curve? x, y, z, w;

    public string parameterName => _name;
}
