/*
 * Builds the bloom from the picture and lays it over it. DoScreenEffect loads the material's
 * values, DrawBloom shrinks the source step by step and enlarges the result again, and Compose
 * blends that with the source into the destination. Take records each temporary texture in
 * _temporaries; DrawBloom finds the levels there by index, so the order of the Take calls matters.
 * A chosen debug view goes to the destination instead, and Compose is then skipped.
 */
using System;
using Engine;
using Veltra.Framework;

namespace Veltra;

public sealed partial class ScreenMain
{
    const int ExtractPass = 0, BlurDownPass = 1, BlurUpPass = 2, MergePass = 3, CompositePass = 4, DebugPass = 6;

    /// <summary>Pictures of the bloom that are each half as large as the one before; the first has a quarter of the source's size.</summary>
    const int Levels = 5;

    /// <summary>Pictures that enlarge it again, each twice as large as the one before.</summary>
    const int Enlargements = 3;

    static readonly PropertyId s_downSampleSize = "_DownSampleSize", s_downSampleMad = "_DownSampleMad", s_blurDownSize = "_BlurDownSize";
    static readonly PropertyId s_input0TexSize = "_Input0TexSize", s_input1TexSize = "_Input1TexSize", s_inputTexSize = "_InputTexSize";
    static readonly PropertyId s_bloomTintA = "_BloomTintA", s_bloomTintB = "_BloomTintB", s_bloomRange = "_BloomRange";
    static readonly PropertyId s_glowIntensity = "_GlowIntensity", s_colorIntensity = "_ColorIntensity";
    static readonly PropertyId s_subTex = "_SubTex", s_bloom = "_Bloom";

    /// <summary>The temporary textures of one picture: the levels, the enlargements and the merged one.</summary>
    readonly RenderTexture?[] _temporaries = new RenderTexture?[Levels + Enlargements + 1];
    /// <summary>
    /// The number of slots in use, and the index of the next. Slots 0 to 4 get the levels, 5 to 7
    /// the enlargements and 8 the merged picture.
    /// </summary>
    int _temporaryCount;

    /// <summary>
    /// Undoes ColorSuppress: 0.5 gives 2. The lower limit avoids a division by zero and caps the
    /// result at 100.
    /// </summary>
    float Brightening => 1 / Math.Max(ColorSuppress, 0.01f);

    public override void DoScreenEffect(RenderTexture source, RenderTexture? destination, Camera? camera)
    {
        SetupMaterial(camera);
        if (!m_Material) return;
        Switch(m_Material, "EMPHASIS_EMISSION", ref _emphasisEmission, EmphasisEmission);
        SetExtraction(m_Material);
        source.Filter = TextureFilter.Bilinear;
        // The textures go back after a debug view or an exception too, and the count returns to 0,
        // so that the next picture's levels start at slot 0 again.
        try
        {
            var bloom = DrawBloom(m_Material, source, destination);
            if (bloom) Compose(m_Material, source, bloom, destination);
        }
        finally
        {
            while (_temporaryCount > 0) RenderTexture.ReleaseTemporary(_temporaries[--_temporaryCount]);
        }
    }

    /// <summary>
    /// Factor and offset map the threshold to 0 and the brightest colour to 1. With ColorSuppress
    /// 0.5 and GlowThreshold 1, bright is 2, scale 1, factor 2 and offset -1: a stored 0.5 becomes
    /// 0.5 * 2 - 1 = 0, and a stored 1 stays 1.
    /// </summary>
    void SetExtraction(Material material)
    {
        var bright = Brightening;
        // Nothing glows when not even the brightest colour reaches the threshold.
        var scale = bright > GlowThreshold ? 1 / (bright - GlowThreshold) : 0;
        var factor = bright * scale;
        var offset = -GlowThreshold * scale;
        material.SetVector(s_downSampleSize, new((1 - DownSampleRatio) * factor * 0.25f, DownSampleRatio * factor, offset, 0));
        material.SetVector(s_downSampleMad, new(factor * 0.25f, offset, 0, 0));
        material.SetVector(s_blurDownSize, new(1 - BlurDownRatio, BlurDownRatio, 0, 0));
    }

    /// <summary>Returns null when a debug view was drawn instead.</summary>
    RenderTexture? DrawBloom(Material material, RenderTexture source, RenderTexture? destination)
    {
        var level = Take(source, source.Width / 4, source.Height / 4);
        Graphics.Blit(source, level, material, ExtractPass);
        if (Shows(EDebugView.BloomExtract, level, destination)) return null;
        for (var i = 1; i < Levels; i++)
        {
            material.SetVector(s_input0TexSize, TexelOf(level));
            // Integer division rounds down: a source height of 1080 gives 270, then 135, 67, 33
            // and 16.
            var smaller = Take(source, source.Width / (4 << i), source.Height / (4 << i));
            Graphics.Blit(level, smaller, material, BlurDownPass);
            level = smaller;
            // Relies on the order of EDebugView: i from 1 to 4 selects BloomBlur1 to BloomBlur4,
            // and the enlargements go on with BloomBlur5 to BloomBlur7.
            if (Shows(EDebugView.BloomExtract + i, level, destination)) return null;
        }
        for (var i = 1; i <= Enlargements; i++)
        {
            var (near, far) = BlurIntensity(i);
            material.SetVector(s_bloomTintA, Vector4.One * (near * 0.125f));
            material.SetVector(s_bloomTintB, Vector4.One * (far * 0.125f));
            // Pairs the smallest level, slot 4, with slot 3 first; then each result with slot 2
            // and slot 1. Slot 0 is left for the merge.
            level = Enlarge(material, source, _temporaries[Levels - 1 - i]!, level, BlurUpPass);
            if (Shows(EDebugView.BloomBlur4 + i, level, destination)) return null;
        }
        if (!BloomMerge) return level;
        level = Enlarge(material, source, _temporaries[0]!, level, MergePass);
        return Shows(EDebugView.BloomMerge, level, destination) ? null : level;
    }

    /// <summary>Draws a finer picture together with a coarser one into one that is twice as large as the latter.</summary>
    RenderTexture Enlarge(Material material, RenderTexture source, RenderTexture finer, RenderTexture coarser, int pass)
    {
        var larger = Take(source, coarser.Width * 2, coarser.Height * 2);
        material.SetVector(s_input1TexSize, TexelOf(coarser));
        if (pass == BlurUpPass) material.SetVector(s_input0TexSize, TexelOf(larger));
        // Blit passes on only one source, the finer picture, so the coarser one must be set
        // beforehand.
        material.SetTexture(s_subTex, coarser);
        Graphics.Blit(finer, larger, material, pass);
        return larger;
    }

    /// <summary>
    /// BloomRange is mapped to 0 to 1: from 0.25 to 0.75, scale is 2 and the offset -0.5. An empty
    /// range gives scale 0 instead of a division by zero. ColorIntensity is added to the
    /// brightening, so 1 leaves that unchanged.
    /// </summary>
    void Compose(Material material, RenderTexture source, RenderTexture bloom, RenderTexture? destination)
    {
        var range = BloomRange.y - BloomRange.x;
        var scale = MathUtil.IsZero(range) ? 0 : 1 / range;
        material.SetVector(s_inputTexSize, TexelOf(bloom));
        material.SetFloat(s_glowIntensity, GlowIntensity);
        material.SetVector(s_bloomRange, new(scale, -BloomRange.x * scale, 0, 0));
        material.SetFloat(s_colorIntensity, Brightening + (ColorIntensity - 1));
        material.SetTexture(s_bloom, bloom);
        Graphics.Blit(source, destination, material, CompositePass);
    }

    /// <summary>
    /// True means that the destination already holds the debug picture, so the caller must stop.
    /// </summary>
    bool Shows(EDebugView view, RenderTexture picture, RenderTexture? destination)
    {
        if (DebugView != view) return false;
        Graphics.Blit(picture, destination, m_Material, view == EDebugView.BloomBlur2 ? BlurDownPass : DebugPass);
        return true;
    }

    (float Near, float Far) BlurIntensity(int enlargement) => enlargement switch
    {
        1 => (BlurIntensityNear1, BlurIntensityFar1),
        2 => (BlurIntensityNear2, BlurIntensityFar2),
        _ => (BlurIntensityNear3, BlurIntensityFar3),
    };

    /// <summary>
    /// Keeps the source's format, so HDR colours survive the steps. A further step needs a larger
    /// _temporaries.
    /// </summary>
    RenderTexture Take(RenderTexture source, int width, int height)
    {
        var taken = RenderTexture.GetTemporary(width, height, 0, source.Format);
        _temporaries[_temporaryCount++] = taken;
        return taken;
    }

    static Vector4 TexelOf(RenderTexture texture) => new(1f / texture.Width, 1f / texture.Height, 0, 0);
}
