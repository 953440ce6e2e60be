# The battle's screen takes the red out of the colour of a skill that can't be used now. That one is drawn grey.
shader "Lanternfall/SkillIcon"
_MainTex    texture white
_Color      colour 1 1 1
queue transparent

pass 0 { blend alpha  depth test, no write  cull off
  fragment {
    vec4 surface = texture(_MainTex, uv);
    float grey = dot(surface.rgb, vec3(0.3, 0.59, 0.11));
    surface.rgb = color.r > 0.0 ? surface.rgb * color.rgb : vec3(grey * 0.55);
    surface.a *= color.a * inside(_ClipRect);
    if (surface.a < 0.002) discard;
    return surface;
  }
}
