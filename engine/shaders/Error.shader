shader "Engine/Error"   # shows where a shader or material is missing

pass 0 { cull off
  fragment { return vec4(1.0, 0.0, 1.0, 1.0); }
}
