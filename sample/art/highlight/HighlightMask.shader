shader "Cast/HighlightMask"
# Black wherever a figure is. The soft sprites of its shadow and glow are left out.
_MainTex    texture white

pass 0 { cull off
  fragment {
    if (texture(_MainTex, uv).a * color.a < 0.99) discard;
    return vec4(0.0, 0.0, 0.0, 1.0);
  }
}
