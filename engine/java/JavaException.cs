using System;

namespace Engine;

/// <summary>A call to the Java side that failed, there or on the way.</summary>
public sealed class JavaException(string message, Exception? inner = null) : Exception(message, inner);
