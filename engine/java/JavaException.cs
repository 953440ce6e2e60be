using System;

namespace Engine;

/// <summary>A call to the Java side has failed: the member wasn't found, or it has thrown.</summary>
public sealed class JavaException(string message, Exception? inner = null) : Exception(message, inner);
