shader "Cast/PBRStandard"
_DissolveBlend      float 0    # 0 intact, 1 gone
_VesperTransparency float 1    # the figure's opacity
_AlphaScale         float 1    # a further opacity, for fading single parts
_PixelDepthOffset   float 0    # centimetres away from the camera, for the depth test only
keywords BRIGHT                # the surface shines by itself

code {
  const vec3 Moon = vec3(1.0, 0.953, 0.863);
  const vec3 Ember = vec3(0.9, 0.25, 0.1);
  const float Darkest = 0.55;

  // Blotches from 0 to 1. Triangle waves, because every pixel pays for this whether the figure dissolves or not.
  float blotches(vec3 at)
  {
    vec3 coarse = abs(fract(at) - 0.5);
    vec3 fine = abs(fract(at.yzx * 1.9 + coarse * 1.7) - 0.5);
    return clamp(dot(coarse + fine, vec3(0.62)) - 0.5, 0.0, 1.0);
  }

  // Thresholds from 0 to 1 in a 4x4 Bayer pattern. Figures are drawn before the painted layers behind them, so they can't blend.
  float bayer(vec2 cell) { return fract(cell.x * 0.5 + cell.y * cell.y * 0.75); }
  float dither(vec2 pixel) { return bayer(floor(pixel)) + bayer(floor(pixel * 0.5)) * 0.25; }
}

pass 0 {
  carry vec3 grain
  carry vec3 light
  carry float facing

  vertex places {
    vec3 ahead = -vec3(ViewMatrix[0].z, ViewMatrix[1].z, ViewMatrix[2].z);
    vec4 shifted = ViewProjection * vec4(world + ahead * _PixelDepthOffset * 0.01, 1.0);
    clip.z = shifted.z / shifted.w * clip.w;
    grain = mat3(2.1, 1.3, -1.2, -1.5, 2.3, 0.7, 1.1, 0.4, 2.6) * position;
#ifndef BRIGHT
    // The lower limit is itself shaded, as if by a lamp above the camera, so that forms show in a scene without light.
    vec3 seen = mat3(ViewMatrix) * normalize(normal);
    float lamp = smoothstep(-0.35, 0.95, dot(seen, vec3(-0.15, 0.62, 0.77)));
    light = max(lit(normal), mix(Darkest + vec3(0.07, 0.0, 0.12), vec3(1.08, 1.04, 1.0), lamp));
    facing = seen.z - 0.25 * seen.y;
#endif
  }

  fragment {
    float left = blotches(grain) - mix(-0.15, 1.0, _DissolveBlend);
    if (left <= 0.0 || dither(gl_FragCoord.xy) >= _VesperTransparency * _AlphaScale) discard;
    vec3 surface = color.rgb;
#ifndef BRIGHT
    float rim = clamp(1.0 - facing * 1.9, 0.0, 1.0);
    surface = mix(surface * light, Moon, 0.42 * rim * rim);
#endif
    float burn = clamp(1.0 - left * 7.0, 0.0, 1.0);
    return vec4(fogged(mix(surface, Ember + burn * burn * vec3(0.2, 0.7, 0.5), min(burn * 3.0, 1.0))), 1.0);
  }
}
