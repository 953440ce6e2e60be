# Motion blur: what the camera passes is smeared along the way that it took in the picture.
shader "Engine/PostMotion"
_MainTex    texture white
_Back       matrix      # from where something is on the target to where it was in the frame before
_Shutter    float       # the share of the frame in which light falls in
_Samples    int 8

pass 0 { depth no test, no write  cull off
  fragment {
    float depth = texelFetch(OpaqueDepth, ivec2(uv * vec2(textureSize(OpaqueDepth, 0))), 0).r;
    vec4 before = _Back * vec4(vec3(uv, depth) * 2.0 - 1.0, 1.0);
    vec2 way = before.w > 0.0 ? (uv - before.xy / before.w * 0.5 - 0.5) * _Shutter : vec2(0.0);
    float pixels = length(way * _MainTex_TexelSize.zw);
    // A cut to another view must not smear the picture all over.
    way *= min(_MainTex_TexelSize.w * 0.08 / max(pixels, 0.001), 1.0);
    // Neighbouring pixels sample at different offsets, so that single steps don't show when the picture is enlarged.
    ivec2 odd = ivec2(gl_FragCoord.xy) & 1;
    float shift = float(odd.x * 2 + (odd.x ^ odd.y)) * 0.25 + 0.125;
    vec3 sum = vec3(0.0);
    for (int i = 0; i < _Samples; i++) sum += texture(_MainTex, uv + way * ((float(i) + shift) / float(_Samples) - 0.5)).rgb;
    return vec4(sum / float(_Samples), 1.0) * clamp(pixels - 0.5, 0.0, 1.0);
  }
}

pass 1 { depth no test, no write  cull off  blend premultiplied  mask rgb
  fragment { return texture(_MainTex, uv); }
}
