using System.Collections.Generic;

namespace Services;

/// <summary>A call that the game has made of the regional SDK.</summary>
public sealed record SdkCall(string Method, IReadOnlyList<object?> Arguments);
