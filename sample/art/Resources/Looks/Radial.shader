# Blurs a picture outwards from a point: first a small copy of it, which is then laid over the picture.
shader "Looks/Radial"
_MainTex        texture white
_BluredTex      texture white
_Center         vector 0.5 0.5 0 0
_BlurRadius4    vector 1 1 0 0
_DistRate       float 1     # how fast the blur sets in with the distance from the centre

pass 0 { depth no test, no write  cull off
  fragment {
    const float Reads = 10.0;
    vec2 way = (_Center.xy - uv) * _BlurRadius4.xy * 0.25;
    vec4 sum = vec4(0.0);
    for (float i = 0.5; i < Reads; i++) sum += texture(_MainTex, uv + way * (i / Reads));
    return sum / Reads;
  }
}

pass 1 { depth no test, no write  cull off
  fragment {
    vec4 picture = texture(_MainTex, uv);
    vec2 away = uv - _Center.xy;
    // Without a radius the picture stays sharp.
    float share = clamp(dot(away, away) * 6.0 * _DistRate, 0.0, 1.0) * clamp(length(_BlurRadius4.xy) * 4.0, 0.0, 1.0);
    return mix(picture, texture(_BluredTex, uv), share);
  }
}
