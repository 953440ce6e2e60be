using System;

namespace Engine;

/// <summary>The app package is missing, is unreadable or lacks the first scene. The message is one line that says which.</summary>
public sealed class PackageException(string message, Exception? reason = null) : Exception(message, reason);
