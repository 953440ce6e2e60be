namespace Services;

/// <summary>An exception on the Java side.</summary>
sealed record ThrownException(string Message);
