namespace Engine;

/// <summary>The vertex attributes; the values are their locations in Vertex.glsl.</summary>
enum VertexPart : byte { Position, Normal, Color, UV, UV2, Weights, Bones }
