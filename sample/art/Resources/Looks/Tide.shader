shader "Looks/Tide"                   # for GhostShipTideController: water that rises over an image
_MainTex    texture white
_Color      colour 1 1 1
_WaterColor colour 0.08 0.09 0.22 0.72
_FoamColor  colour 0.66 0.75 1.0
_TideHeight float 1.5                 # in image heights
queue transparent

pass 0 { blend alpha  depth test, no write  cull off
  fragment {
    vec4 surface = texture(_MainTex, uv) * _Color * color;
    float swell = sin(uv.x * 9.0 + Clock.x * 1.7) + 0.6 * sin(uv.x * 21.0 - Clock.x * 2.3);
    float depth = _TideHeight * (1.0 + 0.025 * swell) - uv.y;
    float covered = smoothstep(0.0, 0.01, depth);
    float glint = 0.5 + 0.5 * sin(uv.y * 70.0 + 2.0 * sin(uv.x * 11.0 + Clock.x));
    float foam = 1.0 - smoothstep(0.01, 0.035, depth);
    vec3 water = mix(_WaterColor.rgb * (1.0 + 0.5 * glint), _FoamColor.rgb, 0.85 * foam);
    // The water covers the image's whole rectangle.
    float share = covered * mix(_WaterColor.a, 1.0, 0.6 * foam) * color.a;
    float opacity = mix(surface.a, 1.0, share);
    surface = vec4(mix(surface.rgb * surface.a, water, share) / max(opacity, 0.001), opacity * inside(_ClipRect));
    if (surface.a < 0.002) discard;
    return surface;
  }
}
