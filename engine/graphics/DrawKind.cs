namespace Engine;

/// <summary>
/// What a draw covers; every shader can be used for each. The screen ones fill their place, the sky only where nothing was
/// drawn.
/// </summary>
enum DrawKind : byte { Mesh, Skinned, Screen, Sky }
