namespace Engine;

/// <summary>Which side of a surface is left out.</summary>
enum Culling : byte { Back, Front, Off }
