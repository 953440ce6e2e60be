namespace Engine;

/// <summary>A submesh that is to be merged into another mesh, optionally with other texture coordinates than its own.</summary>
public readonly record struct MeshPart(Mesh Mesh, int Submesh = 0, Vector2[]? UV = null);
