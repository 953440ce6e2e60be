shader "Gallery/Water"
_Color      colour 1 1 1
_SoftRange  float 0
queue transparent

pass 0 { blend alpha  depth test, no write  cull off
  fragment { return vec4(_Color.rgb, _Color.a * soft(_SoftRange)); }
}
