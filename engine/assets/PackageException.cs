using System;

namespace Engine;

/// <summary>The app package is missing or unreadable. The message names the file and what is wrong with it.</summary>
public sealed class PackageException(string message, Exception reason) : Exception(message, reason);
