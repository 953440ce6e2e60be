using System;
using Engine;

namespace Veltra;

/// <summary>The main effect: bloom, and the colour adjuster on top of it.</summary>
public sealed partial class ScreenMain : ScreenColorize
{
    /// <summary>Shows one step of the bloom in place of the picture.</summary>
    public enum EDebugView
    {
        None, BloomExtract, BloomBlur1, BloomBlur2, BloomBlur3, BloomBlur4, BloomBlur5, BloomBlur6, BloomBlur7, BloomMerge,
    }

    static readonly Vector4 _ColorAdjustDefault = new(1, 0, 1, 1);
    static readonly PropertyId s_colorAdjust = "_Screen_Color_Adjust", s_fresnelColor = "_SceneFresnelColor";

    /// <summary>In chain mode the scene's shaders read it as "_SceneFresnelColor".</summary>
    public Color ReflectionColor;

    /// <summary>
    /// How much the scene's shaders have darkened their colours, to leave room for brighter ones. The effect brightens the picture by it.
    /// </summary>
    public float ColorSuppress = 0.5f;

    public float ColorIntensity = 1, BlendingIntensity = 0.5f;

    /// <summary>How bright something must be to glow.</summary>
    public float GlowThreshold = 1;
    public float GlowIntensity = 1;

    /// <summary>From 0, which averages neighbouring pixels, to 1, which takes the brightest.</summary>
    public float DownSampleRatio = 1, BlurDownRatio = 1;

    /// <summary>Adds a finer step to the bloom.</summary>
    public bool BloomMerge;

    /// <summary>The lowest and the highest brightness that the bloom uses.</summary>
    public Vector2 BloomRange = new(0, 1);

    /// <summary>The strength of the finer and the coarser picture in the three steps that enlarge the bloom again.</summary>
    public float BlurIntensityNear1 = 1, BlurIntensityFar1 = 1;
    public float BlurIntensityNear2 = 1, BlurIntensityFar2 = 1;
    public float BlurIntensityNear3 = 1, BlurIntensityFar3 = 1;

    /// <summary>Lets saturated colours glow more than pale ones.</summary>
    public bool EmphasisEmission;

    public EDebugView DebugView;

    bool _emphasisEmission;

    /// <summary>
    /// The scene's fog colour before the first <see cref="ApplyCamera"/>; null unless it is changed. Static, because a camera may have two
    /// of these effects.
    /// </summary>
    static Color? s_fogColor;

    public override void ApplyCamera(Camera camera)
    {
        var adjust = new Vector4(ColorSuppress, 1 - ColorSuppress, ColorSuppress * BlendingIntensity, GlowThreshold);
        Shader.Globals.SetVector(s_colorAdjust, adjust);
        Shader.Globals.SetColor(s_fresnelColor, ReflectionColor);
        var fog = RenderSettings.FogColor;
        s_fogColor ??= fog;
        RenderSettings.FogColor = new(fog.r * ColorSuppress, fog.g * ColorSuppress, fog.b * ColorSuppress, fog.a);
    }

    public override void RestoreCamera(Camera camera) => RestoreScene();

    public override void CleanUp()
    {
        base.CleanUp();
        _emphasisEmission = false;
        RestoreScene();
    }

    void RestoreScene()
    {
        if (s_fogColor is not { } fog) return;
        RenderSettings.FogColor = fog;
        s_fogColor = null;
        _InitializeGlobals();
    }

    [GameStart]
    static void _InitializeGlobals() => Shader.Globals.SetVector(s_colorAdjust, _ColorAdjustDefault);
}
