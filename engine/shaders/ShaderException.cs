using System;

namespace Engine;

/// <summary>A shader's file has a fault in this line.</summary>
public sealed class ShaderException(int line, string reason) : FormatException(reason)
{
    public int Line { get; } = line;
}
