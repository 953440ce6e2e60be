shader "Engine/ParticleAdd"
_MainTex    texture dot
_Color      colour 1 1 1
_SoftRange  float 0      # how far before an opaque surface it begins to fade
keywords SOFT_ON
queue transparent

pass 0 { blend add  depth test, no write  cull off
  fragment {
    vec4 surface = texture(_MainTex, place(uv, _MainTex_ST)) * _Color * color;
#ifdef SOFT_ON
    surface.a *= soft(_SoftRange);
#endif
    return surface;
  }
}
