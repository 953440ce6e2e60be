# The texture without light, in place of a figure's costly shader.
shader "Unlit/SimplyShader"
_MainTex    texture white
_Color      colour 1 1 1

pass 0 {
  fragment { return texture(_MainTex, place(uv, _MainTex_ST)) * _Color * color; }
}
