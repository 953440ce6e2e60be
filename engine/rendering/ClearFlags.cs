namespace Engine;

/// <summary>What a camera begins with: the sky, a colour, or the picture beneath, with fresh depth or with none.</summary>
public enum ClearFlags { Sky = 1, Color = 2, Depth = 3, Nothing = 4 }
