using System;

namespace Veltra.Framework.Buffer;

/// <summary>The buffer holds too few bytes for the number that was read.</summary>
public sealed class BufferOutOfRangeException : Exception;

public sealed class NoBufferException : Exception;
