namespace Engine;

/// <summary>
/// The geometry of a draw; every shader can be used for each. Screen fills the viewport, Sky only the pixels where nothing was drawn.
/// </summary>
enum DrawKind : byte { Mesh, Skinned, Screen, Sky }
