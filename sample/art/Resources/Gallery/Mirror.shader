shader "Gallery/Mirror"   # shows a picture where it lies on the screen, as if the surface were a hole in front of it
_MainTex    texture white
_Color      colour 1 1 1

pass 0 {
  fragment { return texture(_MainTex, gl_FragCoord.xy * TargetSize.zw) * _Color; }
}
