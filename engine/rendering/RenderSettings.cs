using System;
using Engine.Scenes;

namespace Engine;

/// <summary>Sky, fog, ambient light and light maps of what is shown. A scene contains them as its settings.</summary>
public sealed class RenderSettings : ISceneSettings
{
    static RenderSettings s_current = new();

    static RenderSettings() => Game.Ended += Reset;

    [Saved("sky")] Material? _sky;
    [Saved("fog")] bool _fog;
    [Saved("fogColor")] Color _fogColor = Color.Gray;
    [Saved("fogStart")] float _fogStart;
    [Saved("fogEnd")] float _fogEnd = 300;
    [Saved("ambient")] Color _ambient = new(0.4f, 0.42f, 0.47f);
    [Saved("lightMaps")] Texture?[] _lightMaps = [];

    /// <summary>With null, the cameras' background colour shows.</summary>
    public static Material? Sky { get => s_current._sky; set => s_current._sky = value; }

    public static bool Fog { get => s_current._fog; set => s_current._fog = value; }
    public static Color FogColor { get => s_current._fogColor; set => s_current._fogColor = value; }

    /// <summary>The distances at which the fog begins and at which it hides everything.</summary>
    public static float FogStart { get => s_current._fogStart; set => s_current._fogStart = value; }
    public static float FogEnd { get => s_current._fogEnd; set => s_current._fogEnd = value; }

    /// <summary>The light that comes from everywhere.</summary>
    public static Color Ambient { get => s_current._ambient; set => s_current._ambient = value; }

    /// <summary>Reading returns a copy; assign the array to change the light maps.</summary>
    public static Texture?[] LightMaps { get => [.. s_current._lightMaps]; set => s_current._lightMaps = [.. value]; }

    /// <summary>Nothing here depends on the sky, so there is nothing to do.</summary>
    public static void RefreshEnvironment() { }

    internal static void Reset() => s_current = new();

    void ISceneSettings.Apply(Scene scene) => s_current = this;

    internal static Texture? LightMapAt(int index) =>
        (uint)index < (uint)s_current._lightMaps.Length ? s_current._lightMaps[index] : null;

    internal static void Describe(ref FrameValues values)
    {
        values.Ambient = Ambient;
        values.FogColor = FogColor;
        values.FogRange = new(FogStart, 1 / MathF.Max(FogEnd - FogStart, 0.001f), Fog ? 1 : 0, 0);
    }
}
