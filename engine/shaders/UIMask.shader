shader "Engine/UIMask"
_MainTex    texture white
_Color      colour 1 1 1
queue transparent

pass 0 { blend alpha  depth test, no write  cull off  mask none
  fragment {
    vec4 surface = texture(_MainTex, uv) * _Color * color;
    surface.a *= inside(_ClipRect);
    if (surface.a < 0.002) discard;
    return surface;
  }
}
