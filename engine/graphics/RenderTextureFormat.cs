namespace Engine;

/// <summary>What a render texture keeps of each pixel. Depth ones have no colour and read as their depth.</summary>
public enum RenderTextureFormat : byte { Default, DefaultHDR, ARGB32, ARGBHalf, R8, ARGB4444, Depth }
