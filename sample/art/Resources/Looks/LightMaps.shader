shader "Looks/LightMaps"   # a sprite in the light of the hour, which passes from one light map to another
_MainTex            texture white
_NightTex           texture white       # with NIGHT: what the picture passes to in the dark
_Color              colour 1 1 1
_PrevLightmap       texture white
_NextLightmap       texture white
_Progress           float 0             # from 0, the previous map, to 1
_LightmapArea       vector -6 -3 12 7   # with LAMPS: what a map covers of the scene: left, bottom, width, height. It repeats to both sides
_PlaceLight         colour 0 0 0        # light that is added by night, for a place that is painted so
_LightenBrightness  float 0             # light that a flash adds
# LAMPS: lies near the lamps in the middle of the maps. GLOW: has lanterns or lit windows, which keep their own light.
# WAVES: a surface of water. NIGHT: a sky.
keywords LIGHTMAP_SWITCH LAMPS GLOW WAVES NIGHT
queue transparent

code {
  vec3 lightAt(vec2 at)
  {
    at.y = clamp(at.y, 0.01, 0.99);
    return mix(textureLod(_PrevLightmap, at, 0.0).rgb, textureLod(_NextLightmap, at, 0.0).rgb, _Progress);
  }

  // Waves are narrow and low far away, at the picture's top.
  float swayAt(float near)
  {
    float row = 14.0 / (near + 0.12);
    float sway = sin(row * 1.9 + Clock.x * 1.1 + sin(world.x * 1.3 + row)) + 0.6 * sin(row * 4.3 - Clock.x * 1.7);
    return sway * (0.0005 + 0.003 * near);
  }
}

pass 0 { blend alpha  depth test, no write  cull off
  carry vec3 light
  carry vec3 placeLight
  vertex places {
    light = vec3(1.0);
    placeLight = vec3(0.0);
#ifdef LIGHTMAP_SWITCH
    // A map's left edge, where no lamp shines, by the height in the picture.
    light = lightAt(vec2(0.0, (world.y - CameraPosition.y) / 7.0 + 0.5));
    placeLight = _PlaceLight.rgb * (1.0 - smoothstep(0.45, 0.85, light.g));
#endif
  }
  fragment {
#ifdef WAVES
    vec2 at = uv + vec2(swayAt(1.0 - uv.y), 0.0);
#else
    vec2 at = uv;
#endif
    vec4 surface = texture(_MainTex, at) * _Color * color;
    vec3 shine = light + placeLight;
#ifdef LIGHTMAP_SWITCH
#ifdef NIGHT
    surface = mix(texture(_NightTex, at), surface, smoothstep(0.35, 0.8, light.g));
    shine = vec3(1.0);
#endif
#ifdef LAMPS
    shine = lightAt((world.xy - _LightmapArea.xy) / _LightmapArea.zw) + placeLight;
#endif
#ifdef GLOW
    shine = mix(shine, max(shine, vec3(1.0)), smoothstep(0.28, 0.45, surface.r - surface.b));
#endif
#endif
    return vec4(surface.rgb * (shine + _LightenBrightness), surface.a);
  }
}
