namespace Engine;

/// <summary>Quality settings. Only <see cref="SkinWeights"/> changes the picture; the others are only stored.</summary>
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

    static void Reset()
    {
        SkinWeights = BlendWeights.Four;
        Shadows = ShadowQuality.All;
        ShadowDistance = 40;
        ShadowsFitClosely = false;
        PixelLightCount = 4;
        ParticleRaycastBudget = 256;
        MaximumShaderDetail = int.MaxValue;
    }
}
