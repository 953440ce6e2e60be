namespace Engine;

/// <summary>Where the vertices of a draw come from; every shader can be used for each.</summary>
enum DrawKind : byte { Mesh, Skinned, Screen }
