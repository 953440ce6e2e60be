shader "Looks/LightMaps"   # a sprite in the light of the hour, which passes from one light map to another
_MainTex            texture white
_Color              colour 1 1 1
_PrevLightmap       texture white
_NextLightmap       texture white
_Progress           float 0             # from 0, the previous map, to 1
_LightmapArea       vector -6 -3 12 7   # the part of the scene that a map covers: left, bottom, width, height. It repeats to both sides
_LightenBrightness  float 0             # light that a flash adds
keywords LIGHTMAP_SWITCH
queue transparent

code {
  vec3 lightOfHour()
  {
    vec2 at = (world.xy - _LightmapArea.xy) / _LightmapArea.zw;
    at.y = clamp(at.y, 0.01, 0.99);
    return mix(texture(_PrevLightmap, at).rgb, texture(_NextLightmap, at).rgb, _Progress);
  }
}

pass 0 { blend alpha  depth test, no write  cull off
  fragment {
    vec4 surface = texture(_MainTex, uv) * _Color * color;
    vec3 light = vec3(1.0);
#ifdef LIGHTMAP_SWITCH
    light = lightOfHour();
#endif
    return vec4(surface.rgb * (light + _LightenBrightness), surface.a);
  }
}
