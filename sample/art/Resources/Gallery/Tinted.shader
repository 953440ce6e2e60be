shader "Gallery/Tinted"   # whose colour comes from whoever gives one
_Tint   colour

pass 0 {
  fragment { return vec4(fogged(_Tint.rgb * lit(normal)), 1.0); }
}
