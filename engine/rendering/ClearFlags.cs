namespace Engine;

/// <summary>What a camera clears: everything, to the sky or to a colour; only the depth; or nothing.</summary>
public enum ClearFlags { Sky = 1, Color = 2, Depth = 3, Nothing = 4 }
