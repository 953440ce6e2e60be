using System;
using Engine;

namespace KZ;

/// <summary>One ring that runs outwards over the picture and distorts it. It plays once, some time after the component has started.</summary>
public sealed class DistortionRipple : ShaderEffect
{
    static readonly PropertyId s_fadeIn = "_EffectFadeInTimeFactor", s_width = "_EffectWidth";
    static readonly PropertyId s_maxOffset = "_EffectMaxTexelOffset", s_progress = "_Progress";

    public float m_EffectDuration = 1;

    /// <summary>The share of the duration after which the ring is strongest.</summary>
    public float m_EffectFadeInTimeFactor = 0.5f;

    /// <summary>The ring's width, in picture heights.</summary>
    public float m_EffectWidth = 0.4f;

    /// <summary>How many pixels the picture is shifted at most.</summary>
    public float m_EffectMaxTexelOffset = 20;

    public float m_StartTime = 1;

    /// <summary>Seconds since the component started, and since the ring appeared.</summary>
    float _Time, _Progress;

    private protected override string ShaderName => "Hidden/DistortionRipple";

    protected override void FrameStep()
    {
        if (_Time > m_StartTime + m_EffectDuration) return;
        _Time += Time.Delta;
        if (_Time >= m_StartTime) _Progress = Math.Min(_Time - m_StartTime, m_EffectDuration);
    }

    private protected override void SetValues(Material material)
    {
        material.SetFloat(s_fadeIn, m_EffectFadeInTimeFactor);
        material.SetFloat(s_width, m_EffectWidth);
        material.SetFloat(s_maxOffset, m_EffectMaxTexelOffset);
        material.SetFloat(s_progress, m_EffectDuration > 0 ? _Progress / m_EffectDuration : 1);
    }
}
