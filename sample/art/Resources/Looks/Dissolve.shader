shader "Looks/Dissolve"               # for ScreenDissolveEffectController: images that fall apart into glowing flakes
_MainTex    texture white
_Color      colour 1 1 1
_NoiseTex   texture white             # lies over the whole picture; where it is darkest the image stays longest
_Transition float 1                   # 1: all of it, 0: nothing
queue transparent

pass 0 { blend alpha  depth test, no write  cull off
  fragment {
    vec4 surface = texture(_MainTex, uv) * _Color * color;
    vec4 seen = ViewProjection * vec4(world, 1.0);
    vec2 at = seen.xy / seen.w * vec2(TargetSize.x * TargetSize.w, 1.0);
    float left = _Transition * 1.08 - texture(_NoiseTex, place(at, _NoiseTex_ST)).r;
    float rim = 1.0 - smoothstep(0.0, 0.08, left);
    surface.rgb = mix(surface.rgb, vec3(1.0, 0.81, 0.48), 0.8 * rim);
    surface.a *= smoothstep(0.0, 0.02, left) * inside(_ClipRect);
    if (surface.a < 0.002) discard;
    return surface;
  }
}
