using System;

namespace Engine;

/// <summary>A method or setter that may be called by name: by content, by messages, by cutscenes. Nothing else can be.</summary>
[AttributeUsage(AttributeTargets.Method | AttributeTargets.Property)]
public sealed class MessageAttribute : Attribute;
