namespace Engine;

/// <summary>The fixed settings of a shader's pass.</summary>
struct PassState()
{
    public const byte AllChannels = 15;

    public Blending Blend;
    public Culling Cull;
    public bool DepthTest = true, DepthWrite = true;

    /// <summary>Which channels are written: bits 1, 2, 4 and 8 for red, green, blue and alpha.</summary>
    public byte Mask = AllChannels;
}
