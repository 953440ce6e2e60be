using System;

namespace Bench;

/// <summary>Marks a static method that measures in its own way and returns the lines to be printed.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class ReportAttribute(string name) : Attribute
{
    public string Name { get; } = name;
}
