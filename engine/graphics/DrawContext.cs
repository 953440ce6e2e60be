namespace Engine;

/// <summary>The state that a render sets up for its draws. A nested render saves and restores it.</summary>
struct DrawContext
{
    public RenderTexture? Target;

    /// <summary>The texture whose depth buffer is used in place of the target's own; null for the target's own.</summary>
    public RenderTexture? Depth;

    /// <summary>The viewport, in pixels of the target from its lower left.</summary>
    public int X, Y, Width, Height;

    /// <summary>The depth of the opaque objects, for the shaders of transparent ones; null while there is no such copy.</summary>
    public RenderTexture? OpaqueDepth;

    public bool InvertCulling;
    public FrameValues Values;
}
