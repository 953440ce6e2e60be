using System;

namespace Engine;

/// <summary>Changes the colours of the whole picture.</summary>
public sealed class ColorGrading : PostSetting
{
    /// <summary>The weights of red, green and blue in perceived brightness.</summary>
    static readonly Vector3 s_brightness = new(0.299f, 0.587f, 0.114f);

    public PostParameter<Tonemapper> tonemapper = new();
    public PostParameter<float> postExposure = new();
    public PostParameter<float> temperature = new();
    public PostParameter<float> tint = new();
    public PostParameter<float> hueShift = new();
    public PostParameter<float> saturation = new();
    public PostParameter<float> contrast = new();

    /// <summary>How much of the old red, green and blue each new colour gets.</summary>
    public PostParameter<Vector3> mixerRed = new(new(100, 0, 0));
    public PostParameter<Vector3> mixerGreen = new(new(0, 100, 0));
    public PostParameter<Vector3> mixerBlue = new(new(0, 0, 100));

    /// <summary>Dark, middle and bright tones, for red, green and blue; the last number is added to all three.</summary>
    public PostParameter<Vector4> lift = new();
    public PostParameter<Vector4> gamma = new(new(1, 1, 1, 0));
    public PostParameter<Vector4> gain = new(new(1, 1, 1, 0));

    internal override bool Shows => enabled.value && (Bends || Matrix != Matrix4x4.Identity);

    /// <summary>Whether a non-linear curve is needed besides <see cref="Matrix"/>.</summary>
    internal bool Bends => enabled.value && (tonemapper.value != Tonemapper.None || Curve != default);

    /// <summary>How much middle tones are pressed down: 0 leaves them.</summary>
    internal Vector3 Curve
    {
        get
        {
            var g = All(gamma.value);
            return new(Press(g.x), Press(g.y), Press(g.z));

            static float Press(float gamma) => MathF.Pow(2, 1 / MathF.Max(gamma, 0.1f)) - 2;
        }
    }

    /// <summary>All linear adjustments, from exposure to gain, as one colour matrix.</summary>
    internal Matrix4x4 Matrix
    {
        get
        {
            var hue = Matrix4x4.TRS(default, Quaternion.AngleAxis(hueShift.value, Vector3.One), Vector3.One);
            var mixer = Rows(mixerRed.value / 100, mixerGreen.value / 100, mixerBlue.value / 100);
            var color = MathF.Max(1 + saturation.value / 100, 0);
            var gray = s_brightness * (1 - color);
            var saturated = Rows(gray + new Vector3(color, 0, 0), gray + new Vector3(0, color, 0), gray + new Vector3(0, 0, color));
            var steepness = MathF.Max(1 + contrast.value / 100, 0);
            var contrasted = Scaled(Vector3.One * steepness, Vector3.One * (0.5f - 0.5f * steepness));
            var low = All(lift.value);
            return Scaled(All(gain.value) - low, low) * contrasted * saturated * mixer * hue * Scaled(Balance, default);
        }
    }

    /// <summary>Exposure and white balance as a factor for each channel. Gray keeps its brightness whatever tint it takes.</summary>
    Vector3 Balance
    {
        get
        {
            var (warm, magenta) = (temperature.value / 100, tint.value / 100);
            var shift = new Vector3(0.3f * warm + 0.15f * magenta, -0.25f * magenta, -0.4f * warm + 0.15f * magenta);
            // Colours are stored in gamma space, so the exposure's exponent is divided by the gamma.
            return (Vector3.One + shift - Vector3.One * Vector3.Dot(shift, s_brightness)) * MathF.Pow(2, postExposure.value / 2.2f);
        }
    }

    private protected override PostParameter? At(int number) => number switch
    {
        0 => tonemapper, 1 => postExposure, 2 => temperature, 3 => tint, 4 => hueShift, 5 => saturation, 6 => contrast,
        7 => mixerRed, 8 => mixerGreen, 9 => mixerBlue, 10 => lift, 11 => gamma, 12 => gain, _ => null,
    };

    static Vector3 All(Vector4 v) => v + Vector4.One * v.w;

    static Matrix4x4 Scaled(Vector3 scale, Vector3 offset) => Matrix4x4.TRS(offset, Quaternion.Identity, scale);

    static Matrix4x4 Rows(Vector3 red, Vector3 green, Vector3 blue) => new()
    {
        m00 = red.x, m01 = red.y, m02 = red.z,
        m10 = green.x, m11 = green.y, m12 = green.z,
        m20 = blue.x, m21 = blue.y, m22 = blue.z,
        m33 = 1,
    };
}
