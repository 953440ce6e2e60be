shader "Engine/Lit"
_MainTex    texture white
_Color      colour 1 1 1
keywords LIGHTMAP_ON

pass 0 {
  fragment {
    vec4 surface = texture(_MainTex, place(uv, _MainTex_ST)) * _Color * color;
#ifdef LIGHTMAP_ON
    vec3 light = texture(LightMap, place(uv2, LightMapPlace)).rgb;
#else
    vec3 light = lit(normal);
#endif
    return vec4(fogged(surface.rgb * light), surface.a);
  }
}
