using System;
using Engine;
using Engine.UI;

namespace KZ;

/// <summary>Shows a text that is blurred at first, in slow waves, and comes into focus.</summary>
public sealed class FontBlur : BlurBase
{
    static readonly PropertyId s_waveMap = "_WaveMap", s_stepLength = "_StepLength", s_blurSpread = "_BlurSpread";
    static readonly PropertyId s_weight = "_Weight", s_samplerCount = "_SamplerCount";

    public Texture? waveMap;

    /// <summary>How far the waves move in each frame.</summary>
    public float waveFactor = 0.0003f;

    /// <summary>Seconds until the text is sharp.</summary>
    public float delay = 2;

    /// <summary>The number of samples to each side of a pixel.</summary>
    public int samplerCount = 3;

    /// <summary>The blur's radius, in units of the canvas.</summary>
    public float curBlurSpread = 16;

    /// <summary>Scale and offset of <see cref="waveMap"/>.</summary>
    public Vector2 tiling = new(0.25f, 0.25f), offset = new(0.2f, 0.2f);

    /// <summary>What the radius loses in a second.</summary>
    float deltaPS;

    protected override void CreateRenderTexture()
    {
        base.CreateRenderTexture();
        m_RenderTexture!.Name = nameof(FontBlur);
        m_RenderTexture.Wrap = TextureWrap.Clamp;
    }

    protected override void DisableComponents() => Hide(Get<Label>());

    protected override void InitShader()
    {
        m_Material!.SetTexture(s_waveMap, waveMap);
        var size = m_RawImageRectTransform!.Rect.Size;
        m_Material.SetFloat(s_stepLength, new Vector2(1 / size.x, 1 / size.y).Length);
        if (delay > 0) deltaPS = curBlurSpread / delay;
        else curBlurSpread = 0;
    }

    protected override void CalculateBlur()
    {
        if (curBlurSpread > 0)
        {
            curBlurSpread = MathF.Max(curBlurSpread - deltaPS * Time.Delta, 0);
            offset.y += waveFactor;
        }
        var level = curBlurSpread switch
        {
            > 6 => 4,
            > 2 => 3,
            > 1 => 2,
            > 0 => 1,
            _ => 0,
        };
        m_Material!.SetFloat(s_mipMapLevel, level);
        m_Material.SetFloat(s_blurSpread, curBlurSpread);
        m_Material.SetFloat(s_weight, 1f / (samplerCount * 2 + 1));
        m_Material.SetFloat(s_samplerCount, samplerCount);
        m_Material.SetTextureScale(s_waveMap, tiling);
        m_Material.SetTextureOffset(s_waveMap, offset);
    }
}
