# One ring that runs from the middle over the picture and shifts it outwards and back.
shader "Hidden/DistortionRipple"
_MainTex                  texture white
_EffectFadeInTimeFactor   float 0.5
_EffectWidth              float 0.4
_EffectMaxTexelOffset     float 20
_Progress                 float

pass 0 { depth no test, no write  cull off
  fragment {
    // In picture heights from the middle.
    vec2 from = (uv - 0.5) * _MainTex_TexelSize.zw * _MainTex_TexelSize.y;
    float far = length(from);
    float strength = min(_Progress / max(_EffectFadeInTimeFactor, 0.001), (1.0 - _Progress) / max(1.0 - _EffectFadeInTimeFactor, 0.001));
    float across = clamp((far - _Progress * 1.1) / max(_EffectWidth, 0.001) * 2.0, -1.0, 1.0);
    // From -1 to 1, and flat at both borders of the ring.
    float wave = sin(across * 3.14159) * (1.0 + cos(across * 3.14159)) * 0.77 * clamp(strength, 0.0, 1.0);
    vec2 shift = from / max(far, 0.001) * wave * _EffectMaxTexelOffset * _MainTex_TexelSize.xy;
    vec4 picture = texture(_MainTex, uv + shift);
    return vec4(picture.rgb * (1.0 + wave * 0.15), picture.a);
  }
}
