using System;

namespace Engine;

/// <summary>
/// A property that curves may move although it isn't saved, because it only passes its value on. In clips its name starts with a
/// lower-case letter.
/// </summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class AnimatedAttribute : Attribute;
