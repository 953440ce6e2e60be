# The form of Cast/PBRStandard for a figure's shadow, glows and sparks: a soft spot that fades with the figure.
shader "Cast/Soft"
_Color              colour 1 1 1
_Covers             float 0    # 0 adds its light, 1 covers what is behind it
_Behind             float 0    # metres away from the camera, so that it doesn't cut through the figure
_DissolveBlend      float 0
_VesperTransparency float 1
_AlphaScale         float 1
_PixelDepthOffset   float 0
keywords BILLBOARD             # a quad that turns to the camera; particles do so by themselves
queue transparent

pass 0 { blend premultiplied  depth test, no write  cull off
  vertex places {
#ifdef BILLBOARD
    vec2 size = vec2(length(ObjectMatrix[0].xyz), length(ObjectMatrix[1].xyz));
    world = ObjectMatrix[3].xyz + vec3(position.xy * size, 0.0) * mat3(ViewMatrix);
#endif
    vec3 ahead = -vec3(ViewMatrix[0].z, ViewMatrix[1].z, ViewMatrix[2].z);
    vec4 shifted = ViewProjection * vec4(world + ahead * (_Behind + _PixelDepthOffset * 0.01), 1.0);
    clip = ViewProjection * vec4(world, 1.0);
    clip.z = shifted.z / shifted.w * clip.w;
    color *= _Color;
    color.a *= (1.0 - _DissolveBlend) * _VesperTransparency * _AlphaScale;
  }

  fragment {
    float spot = max(1.0 - length(uv * 2.0 - 1.0), 0.0);
    float strength = color.a * mix(spot * spot, smoothstep(0.0, 0.7, spot), _Covers);
    return vec4(color.rgb, _Covers) * strength;
  }
}
