shader "Widgets/Kindle"               # a picture that lights up from below
_MainTex    texture white
_Percent    float 0                   # how far the light has risen: 0 to 1
queue transparent

pass 0 { blend alpha  depth test, no write  cull off
  fragment {
    vec4 surface = texture(_MainTex, uv) * color;
    float height = uv.y - (_Percent * 1.2 - 0.1);
    float lit = 1.0 - smoothstep(-0.1, 0.1, height);
    float front = exp(-height * height * 160.0) * step(0.001, _Percent);
    float grey = dot(surface.rgb, vec3(0.3, 0.59, 0.11));
    vec3 unlit = vec3(0.45, 0.5, 0.8) * grey;
    surface.rgb = mix(unlit, surface.rgb, lit) + vec3(1.0, 0.6, 0.25) * front * 0.6;
    surface.a *= inside(_ClipRect);
    return surface;
  }
}
