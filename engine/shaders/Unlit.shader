shader "Engine/Unlit"
_MainTex    texture white
_Color      colour 1 1 1

pass 0 {
  fragment {
    vec4 surface = texture(_MainTex, place(uv, _MainTex_ST)) * _Color * color;
    return vec4(fogged(surface.rgb), surface.a);
  }
}
