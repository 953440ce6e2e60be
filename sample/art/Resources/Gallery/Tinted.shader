shader "Gallery/Tinted"   # whose colour is set as a global, in a material or in a property block
_Tint   colour

pass 0 {
  fragment { return vec4(fogged(_Tint.rgb * lit(normal)), 1.0); }
}
