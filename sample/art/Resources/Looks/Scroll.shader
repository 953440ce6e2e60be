shader "Looks/Scroll"   # a texture that runs over a surface
_MainTex    texture white   # RunUV sends its _MainTex_ST with the offset first and the tiling behind it
_Color      colour 1 1 1
queue transparent

pass 0 { blend alpha  depth test, no write  cull off
  fragment {
    vec2 tiling = mix(_MainTex_ST.zw, vec2(1.0), equal(_MainTex_ST.zw, vec2(0.0)));
    vec2 at = uv * tiling + _MainTex_ST.xy;
    // Repeats also a texture that is clamped. The gradients are those of the unbroken coordinates, so there is no seam.
    return textureGrad(_MainTex, fract(at), dFdx(at), dFdy(at)) * _Color * color;
  }
}
