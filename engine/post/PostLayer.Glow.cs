using System;

namespace Engine;

public sealed partial class PostLayer
{
    /// <summary>Each level of the glow is half as large as the one before, so that it reaches twice as far.</summary>
    const int MostLevels = 8;

    static readonly PropertyId s_threshold = "_Threshold", s_share = "_Share";

    readonly RenderTexture[] _levels = new RenderTexture[MostLevels];
    Material? _glow;

    /// <summary>The fraction of each level's light that comes from the smaller, wider-reaching levels.</summary>
    float FarShare => Maths.Clamp01(_look.Bloom.diffusion.value / 10) * 0.95f;

    /// <summary>
    /// Returns the bright parts, blurred, at a quarter of the source's width and height. The caller releases the texture.
    /// </summary>
    RenderTexture DrawGlow(RenderTexture source)
    {
        var material = MaterialOf(ref _glow, "Engine/PostGlow");
        var bloom = _look.Bloom;
        var knee = bloom.threshold.value * Maths.Clamp01(bloom.softKnee.value) + 0.01f;
        material.SetVector(s_threshold, new(bloom.threshold.value - knee, 0.5f / knee, bloom.clamp.value, 0));
        material.SetFloat(s_share, FarShare);

        var (width, height) = (source.Width / 4f, source.Height / 4f);
        var (narrower, lower) = Shrinking(bloom.anamorphicRatio.value);
        var bright = Small(source, 2);
        var result = Level(width, height);
        Graphics.Blit(source, bright, material, 0);
        Graphics.Blit(bright, result, material, 1);
        RenderTexture.ReleaseTemporary(bright);
        _levels[0] = result;
        var count = 1;
        while (count < MostLevels && MathF.Min(width, height) > 3)
        {
            (width, height) = (width * narrower, height * lower);
            _levels[count] = Level(width, height);
            Graphics.Blit(_levels[count - 1], _levels[count], material, 1);
            count++;
        }
        for (var i = count - 1; i > 1; i--) Graphics.Blit(_levels[i], _levels[i - 1], material, 2);
        if (count > 1) Graphics.Blit(_levels[1], result, material, 3);
        for (var i = 1; i < count; i++) RenderTexture.ReleaseTemporary(_levels[i]);
        return result;
    }

    /// <summary>
    /// The factors by which width and height shrink from level to level. A side that doesn't shrink keeps the glow short in its
    /// direction.
    /// </summary>
    static (float Width, float Height) Shrinking(float ratio) =>
        (MathF.Pow(2, -1 - MathF.Min(Maths.Clamp(ratio, -1, 1), 0)), MathF.Pow(2, -1 + MathF.Max(Maths.Clamp(ratio, -1, 1), 0)));

    static RenderTexture Level(float width, float height) =>
        RenderTexture.GetTemporary((int)width, (int)height, 0, RenderTextureFormat.DefaultHDR);
}
