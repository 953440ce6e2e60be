namespace Engine;

/// <summary>How much of what its shader says of depth counts for a draw: all, only the test, or nothing, so that it covers everything.</summary>
enum DepthUse : byte { Whole, Test, None }
