# The last pass of post-processing: glow, chromatic aberration, grading and vignette.
shader "Engine/PostFinish"
_MainTex        texture white
_Glow           texture black
_GlowStrength   float
_Drift          float
_Grading        matrix 1 0 0 0  0 1 0 0  0 0 1 0  0 0 0 1
_Curve          vector              # how much middle tones are pressed down; how much bright ones are
_Corners        vector              # colour and strength
keywords DRIFT GLOW CURVE

pass 0 { depth no test, no write  cull off
  fragment {
    vec2 outwards = uv - 0.5;
    // 0 in the middle, 1 in the corners.
    float far = dot(outwards, outwards) * 2.0;
    vec4 picture = texelFetch(_MainTex, ivec2(uv * _MainTex_TexelSize.zw), 0);
#ifdef DRIFT
    vec2 drift = outwards * far * _Drift;
    picture.r = texture(_MainTex, uv - drift).r;
    picture.b = texture(_MainTex, uv + drift).b;
#endif
    vec3 color = picture.rgb;
#ifdef GLOW
    // Bright pixels take less of the glow, so that lamps keep their colour.
    color += texture(_Glow, uv).rgb * _GlowStrength * max(1.0 - color, 0.0);
#endif
    color = mat3(_Grading) * color + _Grading[3].rgb;
#ifdef CURVE
    // Tone mapping: from 0.4 on, a parabola that flattens out and maps 1.6 to 1.
    color = clamp(color, 0.0, 1.0 + _Curve.a * 1.44);
    vec3 above = max(color - 0.4, 0.0);
    color -= above * above * _Curve.a;
    // Approximates the gamma curve at half the cost of pow().
    color /= _Curve.rgb * (1.0 - color) + 1.0;
#endif
    color = mix(color, _Corners.rgb, min(far * far * _Corners.a, 1.0));
    // Dithers by less than one 8-bit step: hides banding in dark gradients and leaves exact values unchanged.
    color += (fract(dot(gl_FragCoord.xy, vec2(0.7548777, 0.5698403))) - 0.5) * (0.99 / 255.0);
    return vec4(color, picture.a);
  }
}
