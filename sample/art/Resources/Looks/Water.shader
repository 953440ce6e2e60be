shader "Looks/Water"   # a still lake by night; VesperWaterReflection brings the reflection and its matrix
_Color          colour 0.078 0.086 0.22
_ReflectionTex  texture black
_ProjMatrix     matrix              # all 0 while there is no reflection
_SoftRange      float 1.2   # how far behind its surface something is hidden
keywords SOFT_ON
queue transparent

pass 0 { blend alpha  depth test, no write
  carry vec4 seen

  vertex {
    // The matrix takes the object's own space without its scale.
    vec3 scale = vec3(length(ObjectMatrix[0].xyz), length(ObjectMatrix[1].xyz), length(ObjectMatrix[2].xyz));
    seen = _ProjMatrix * vec4(position * scale, 1.0);
  }

  fragment {
    vec2 wave = world.xz * vec2(2.1, 5.3) + Clock.x * vec2(0.7, 1.1);
    vec2 ripple = vec2(sin(wave.y + sin(wave.x)), cos(wave.x * 1.7 + wave.y * 0.6)) * vec2(0.0015, 0.004);
    vec4 water = _Color;
    if (seen.w != 0.0) water.rgb = mix(water.rgb, texture(_ReflectionTex, seen.xy / seen.w + ripple).rgb, 0.75);
#ifdef SOFT_ON
    water.a *= soft(_SoftRange);
#endif
    return water;
  }
}
