shader "Gallery/Print"   # pictures on paper
_MainTex    texture white
keywords SEPIA

code { float grey(vec4 c) { return dot(c.rgb, vec3(0.3, 0.59, 0.11)); } }

pass 0 { depth no test, no write  cull off
  fragment {
    vec4 picture = texture(_MainTex, uv);
#ifdef SEPIA
    return vec4(mix(vec3(0.22, 0.13, 0.08), vec3(1.0, 0.92, 0.76), grey(picture)), 1.0);
#else
    return picture;
#endif
  }
}

# Dots whose size tells how dark it is.
pass 3 { depth no test, no write  cull off
  fragment {
    vec2 cell = fract(mat2(0.8, 0.6, -0.6, 0.8) * uv * 36.0) - 0.5;
    float dark = 1.0 - grey(texture(_MainTex, uv));
    float ink = smoothstep(0.05, -0.05, length(cell) - 0.75 * sqrt(dark));
    return mix(vec4(0.96, 0.93, 0.87, 1.0), vec4(0.16, 0.2, 0.3, 1.0), ink);
  }
}
