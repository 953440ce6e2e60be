shader "Gallery/Blur"
_MainTex    texture white

pass 0 { depth no test, no write  cull off
  fragment {
    vec4 sum = texture(_MainTex, uv) * 4.0;
    vec2 far = _MainTex_TexelSize.xy;
    for (int x = -1; x <= 1; x += 2)
      for (int y = -1; y <= 1; y += 2)
        sum += texture(_MainTex, uv + far * vec2(x, y)) + 2.0 * texture(_MainTex, uv + far * vec2(x + y, x - y) * 0.5);
    return sum / 16.0;
  }
}
