using System.Collections.Generic;

namespace Engine;

/// <summary>Shines on the objects of its layers. Only directional ones do; the settings of the others are stored.</summary>
public sealed class Light : Behaviour
{
    static readonly List<Light> s_on = [];

    [Saved] public LightKind Kind { get; set; } = LightKind.Directional;
    [Saved] public Color Color { get; set; } = Color.White;
    [Saved] public float Intensity { get; set; } = 1;
    [Saved] public LayerMask CullingMask { get; set; } = -1;
    [Saved] public float Range { get; set; } = 10;
    [Saved] public float SpotAngle { get; set; } = 30;
    [Saved] public ShadowQuality Shadows { get; set; }
    [Saved] public float ShadowStrength { get; set; } = 1;

    /// <summary>The first enabled directional light whose mask contains the layer, or null.</summary>
    internal static Light? For(int layer)
    {
        foreach (var light in s_on)
            if (light.Kind == LightKind.Directional && light.CullingMask.Contains(layer)) return light;
        return null;
    }

    /// <summary>Tells the shaders which light shines on what is drawn next.</summary>
    internal static void Describe(Light? light)
    {
        ref var values = ref Device.Values;
        values.LightDirection = light ? light.Transform.Forward * -1 : default;
        values.LightColor = light ? light.Color * light.Intensity : default;
    }

    internal override void OnSwitchedOn() => s_on.Add(this);
    internal override void OnSwitchedOff() => s_on.Remove(this);
}
