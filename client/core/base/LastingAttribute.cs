using System;

namespace KZ;

/// <summary>
/// Marks a static that outlives a run on purpose, such as a cache or a scratch buffer. The test of statics passes over it, and
/// demands of every other one that it forgets its run on <see cref="Engine.Game.Ended"/>.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
sealed class LastingAttribute(string reason) : Attribute
{
    public string Reason { get; } = reason;
}
