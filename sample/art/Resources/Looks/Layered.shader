shader "Looks/Layered"   # a shadow box: two layers that shift as it moves, the near one more than the far one
_MainTex        texture white
_NearTex        texture black
_Color          colour 1 1 1
_NearColor      colour 1 1 1
_Depths         vector 0.02 0.1 0 0   # by how much of its width each layer shifts for a unit of the way
_LayerPosition  float 0               # where the object stands along x

pass 0 {
  fragment {
    vec4 far = texture(_MainTex, place(uv, _MainTex_ST) + vec2(_LayerPosition * _Depths.x, 0.0)) * _Color;
    vec4 near = texture(_NearTex, place(uv, _NearTex_ST) + vec2(_LayerPosition * _Depths.y, 0.0)) * _NearColor;
    return vec4(mix(far.rgb, near.rgb, near.a), 1.0);
  }
}
