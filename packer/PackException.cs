using System;
using System.Collections.Generic;

namespace Packer;

/// <summary>The sources can't be packed; nothing was written.</summary>
public sealed class PackException(IReadOnlyList<PackError> errors) : Exception(string.Join('\n', errors))
{
    public IReadOnlyList<PackError> Errors { get; } = errors;
}
