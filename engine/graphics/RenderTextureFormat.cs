namespace Engine;

/// <summary>The pixel format of a render texture. A Depth texture has no colours; shaders read its depth.</summary>
public enum RenderTextureFormat : byte { Default, DefaultHDR, ARGB32, ARGBHalf, R8, ARGB4444, Depth }
