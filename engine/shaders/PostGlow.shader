# The glow round what is bright: taken out of the picture, made ever smaller, then put together again from small to large.
shader "Engine/PostGlow"
_MainTex    texture black
_Threshold  vector 0.5 1 100        # where it begins, 1 / how far it grows, and the most that a pixel gives
_Share      float 0.7

code {
  vec3 bright(ivec2 at)
  {
    vec3 color = min(texelFetch(_MainTex, at, 0).rgb, _Threshold.z);
    float share = clamp((max(color.r, max(color.g, color.b)) - _Threshold.x) * _Threshold.y, 0.0, 1.0);
    return color * share * share;
  }

  // Four reads in the corners of a square, given its half side.
  vec3 around(vec2 reach)
  {
    return (texture(_MainTex, uv - reach).rgb + texture(_MainTex, uv + reach).rgb
      + texture(_MainTex, uv + vec2(reach.x, -reach.y)).rgb + texture(_MainTex, uv + vec2(-reach.x, reach.y)).rgb) * 0.25;
  }
}

# Halves the size. Each pixel is tested against the threshold before averaging; otherwise a small light would flicker as it moves.
pass 0 { depth no test, no write  cull off
  fragment {
    ivec2 at = ivec2(gl_FragCoord.xy) * 2;
    return vec4((bright(at) + bright(at + ivec2(1, 0)) + bright(at + ivec2(0, 1)) + bright(at + 1)) * 0.25, 1.0);
  }
}

# Downsamples.
pass 1 { depth no test, no write  cull off
  fragment { return vec4(around(TargetSize.zw * 0.375), 1.0); }
}

# Upsamples, blended over the larger level.
pass 2 { depth no test, no write  cull off  blend alpha
  fragment { return vec4(around(_MainTex_TexelSize.xy * 0.5), _Share); }
}

# Upsamples, replacing the larger level.
pass 3 { depth no test, no write  cull off
  fragment { return vec4(around(_MainTex_TexelSize.xy * 0.5), 1.0); }
}
