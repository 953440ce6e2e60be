shader "Looks/Distortion"             # for ScreenDistortionEffectController: hot air that shimmers over a screen
_MainTex    texture white
_NoiseTex   texture white
_TintColor  colour 1 0.55 0.3 1       # its opacity is that of the whole effect
queue transparent

pass 0 { blend alpha  depth test, no write  cull off
  fragment {
    vec2 at = place(uv, _NoiseTex_ST);
    float slow = texture(_NoiseTex, at * vec2(1.0, 0.35) - vec2(0.0, Clock.x * 0.05)).r;
    float fast = texture(_NoiseTex, at * vec2(1.7, 0.5) + vec2(slow * 0.25, -Clock.x * 0.12)).r;
    vec4 surface = texture(_MainTex, uv) * color * _TintColor;
    surface.rgb *= 0.6 + 0.8 * fast;
    surface.a *= (0.1 + 0.5 * smoothstep(0.2, 1.0, 0.5 * (slow + fast))) * inside(_ClipRect);
    if (surface.a < 0.002) discard;
    return surface;
  }
}
