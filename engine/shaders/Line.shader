shader "Engine/Line"
_MainTex    texture white
_Color      colour 1 1 1
queue transparent

pass 0 { blend alpha  depth test, no write  cull off
  fragment {
    vec4 surface = texture(_MainTex, place(uv, _MainTex_ST)) * _Color * color;
    surface.a *= inside(_ClipRect);
    return surface;
  }
}
