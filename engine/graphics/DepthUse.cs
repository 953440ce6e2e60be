namespace Engine;

/// <summary>Which depth settings of its shader a draw obeys: test and write, only the test, or neither.</summary>
enum DepthUse : byte { Whole, Test, None }
