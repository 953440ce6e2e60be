shader "Cast/HighlightMask"
# Black wherever a figure is, and paler as it dissolves. The soft sprites of its shadow and glow are left out.
_MainTex       texture white
_DissolveBlend float 0

pass 0 { cull off
  fragment {
    if (texture(_MainTex, uv).a * color.a < 0.99) discard;
    return vec4(vec3(_DissolveBlend), 1.0);
  }
}
