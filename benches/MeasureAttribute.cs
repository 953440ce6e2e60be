using System;

namespace Bench;

/// <summary>
/// Marks a method without parameters and result as a measure: one call is what is measured.
/// Its class is made before (a constructor with a number gets the size) and disposed after.
/// </summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class MeasureAttribute(string name) : Attribute
{
    public string Name { get; } = name;

    /// <summary>The method of the same class to compare with. Without one, the same method at <see cref="PeerSize"/>.</summary>
    public string? Peer { get; init; }

    public int Size { get; init; }

    public int PeerSize { get; init; }

    /// <summary>The longest time allowed, in times of the peer.</summary>
    public double Target { get; init; } = double.NaN;

    /// <summary>The most bytes that one call may allocate.</summary>
    public double TargetBytes { get; init; } = double.NaN;

    /// <summary>Whether a call may allocate no more than one of the peer.</summary>
    public bool NoMoreBytes { get; init; }
}
