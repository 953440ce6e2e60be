shader "Engine/Copy"
_MainTex texture white

pass 0 { depth no test, no write  cull off
  fragment { return texture(_MainTex, uv); }
}
