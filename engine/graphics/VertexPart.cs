namespace Engine;

/// <summary>What shaders can read of a vertex; the numbers are their places.</summary>
enum VertexPart : byte { Position, Normal, Color, UV, UV2, Weights, Bones }
