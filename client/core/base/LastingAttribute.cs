using System;

namespace KZ;

/// <summary>
/// Marks a static that outlives a run on purpose, such as a cache or a scratch buffer. StaticsTests skips it, and checks
/// that every other static is reset on <see cref="Engine.Game.Ended"/>.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
sealed class LastingAttribute(string reason) : Attribute
{
    public string Reason { get; } = reason;
}
