namespace Engine;

/// <summary>How much the picture may cost. Only the number of bones that a vertex follows changes anything; the rest is stored.</summary>
public static class Quality
{
    static Quality()
    {
        Reset();
        Game.Ended += Reset;
    }

    public static BlendWeights SkinWeights { get; set; }
    public static ShadowQuality Shadows { get; set; }
    public static float ShadowDistance { get; set; }

    /// <summary>Fits shadows closely to the view instead of keeping them steady.</summary>
    public static bool ShadowsFitClosely { get; set; }

    public static int PixelLightCount { get; set; }
    public static int ParticleRaycastBudget { get; set; }

    /// <summary>The highest level of detail that a shader may choose.</summary>
    public static int MaximumShaderDetail { get; set; }

    static void Reset() =>
        (SkinWeights, Shadows, ShadowDistance, ShadowsFitClosely, PixelLightCount, ParticleRaycastBudget, MaximumShaderDetail) =
        (BlendWeights.Four, ShadowQuality.All, 40, false, 4, 256, int.MaxValue);
}
