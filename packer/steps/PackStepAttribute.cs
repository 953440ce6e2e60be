using System;

namespace Packer;

/// <summary>
/// Marks a static method that takes the <see cref="Pack"/> and adds what no single source file provides: assets, scripts, raw files.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class PackStepAttribute : Attribute;
