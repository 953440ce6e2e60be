using System;

namespace Engine;

/// <summary>
/// A property that curves may move although it isn't saved, because it only passes its value on. It goes by its own name, with a small first
/// letter.
/// </summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class AnimatedAttribute : Attribute;
