shader "Looks/Shadow"   # a soft spot whose rim is as wide at any scale
_Color      colour 0.04 0.03 0.1 0.6
_ScaleX     float 1
_ScaleY     float 1
queue transparent

code { const float Rim = 0.1; }   # in scene units

pass 0 { blend alpha  depth test, no write  cull off
  fragment {
    // The distance from the edge of a bar with round ends, in scene units.
    vec2 size = abs(vec2(_ScaleX, _ScaleY));
    float radius = min(size.x, size.y) * 0.5;
    float inner = radius - length(max(abs(uv - 0.5) * size - size * 0.5 + radius, 0.0));
    return vec4(_Color.rgb, _Color.a * smoothstep(0.0, min(Rim, radius), inner)) * color;
  }
}
