using System;

namespace Veltra.Framework.Buffer;

/// <summary>A number was read of which not all bytes are there.</summary>
public sealed class BufferOutOfRangeException : Exception;

public sealed class NoBufferException : Exception;
