using System;

namespace Engine;

/// <summary>
/// Makes a static method without parameters a part of every frame. Within a phase the lower order runs first, then the full name
/// decides.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class FramePartAttribute(Phase phase, int order = 0) : Attribute
{
    public Phase Phase { get; } = phase;
    public int Order { get; } = order;
}
