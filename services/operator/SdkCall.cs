using System.Collections.Generic;

namespace Services;

/// <summary>A call that the game has made of one of the SDKs.</summary>
public sealed record SdkCall(string Method, IReadOnlyList<object?> Arguments);
