# Blurs a picture: across in pass 0, down in pass 3.
shader "Hidden/SyncBlur"
_MainTex    texture white
_BlurSize   float 1         # a quarter of the distance between two reads, in pixels
keywords _FastBlur

code {
  vec4 blurred(vec2 direction)
  {
    vec2 far = direction * _MainTex_TexelSize.xy * _BlurSize * 4.0;
#ifdef _FastBlur
    // Each outer read lies between two of the five below and stands for both.
    far *= 1.2;
    return texture(_MainTex, uv) * 0.375 + (texture(_MainTex, uv - far) + texture(_MainTex, uv + far)) * 0.3125;
#else
    return texture(_MainTex, uv) * 0.375
      + (texture(_MainTex, uv - far) + texture(_MainTex, uv + far)) * 0.25
      + (texture(_MainTex, uv - far * 2.0) + texture(_MainTex, uv + far * 2.0)) * 0.0625;
#endif
  }
}

pass 0 { depth no test, no write  cull off
  fragment { return blurred(vec2(1.0, 0.0)); }
}

pass 3 { depth no test, no write  cull off
  fragment { return blurred(vec2(0.0, 1.0)); }
}
