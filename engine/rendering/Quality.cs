using System;

namespace Engine;

/// <summary>Quality settings. Only <see cref="SkinWeights"/> and <see cref="Samples"/> change the picture; the others are stored.</summary>
public static class Quality
{
    static int? s_samples;

    static Quality()
    {
        Reset();
        Game.Ended += Reset;
    }

    public static BlendWeights SkinWeights { get; set; }

    /// <summary>
    /// Samples a pixel for cameras with <see cref="Camera.AntiAliasing"/>, limited to what the device supports; 1 is no multisampling.
    /// Until it is set: 4 on a graphics card, and 1 with a software renderer, where they cost too much of a frame.
    /// </summary>
    public static int Samples
    {
        get => Math.Clamp(s_samples ?? (Device.IsSoftware ? 1 : 4), 1, Device.MostSamples);
        set => s_samples = value;
    }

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
        s_samples = null;
        Shadows = ShadowQuality.All;
        ShadowDistance = 40;
        ShadowsFitClosely = false;
        PixelLightCount = 4;
        ParticleRaycastBudget = 256;
        MaximumShaderDetail = int.MaxValue;
    }
}
