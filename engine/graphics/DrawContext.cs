namespace Engine;

/// <summary>Everything that a render sets up for its draws, and that one which runs inside another must leave as it was.</summary>
struct DrawContext
{
    public RenderTexture? Target;

    /// <summary>Lends its depth when the target shall not use its own.</summary>
    public RenderTexture? Depth;

    /// <summary>In pixels of the target from its lower left.</summary>
    public int X, Y, Width, Height;

    /// <summary>How far the opaque things lie, for the shaders of transparent ones; none while it isn't known.</summary>
    public RenderTexture? OpaqueDepth;

    public bool InvertCulling;
    public FrameValues Values;
}
