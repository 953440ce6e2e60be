shader "Effect/Particle"
_MainTex  texture dot
_Gain     float 1      # multiplies the picture's opacity, which thickens thin shapes
_Cover    float 0.5    # how much it hides what is behind it: 0 only adds light, which is lost before a bright sky
_Heat     float 1      # how white it is where it is nearly opaque; so a fading particle cools to its colour
queue transparent

# ERODE: fading wears the picture away from its edge. TAPER: the picture narrows upwards to a swaying tip, as a flame or a drop.
keywords ERODE TAPER

# No depth test: effects stand at nodes inside a figure and must not be cut by its body.
pass 0 { blend premultiplied  depth no test, no write  cull off
  fragment {
#ifdef TAPER
    float sway = 0.1 * uv.y * sin(world.y * 8.0 + world.x * 5.0 - Clock.x * 12.0);
    vec2 at = vec2(0.5 + (uv.x - 0.5 + sway) * _MainTex_ST.x / (1.05 - uv.y), sqrt(max(uv.y, 0.0)) * 0.88 + 0.04);
    // Without mip maps: the squeezed tip would select the smallest one, which has no clear margin.
    vec4 picture = textureLod(_MainTex, at, 0.0);
#else
    vec4 picture = texture(_MainTex, place(uv, _MainTex_ST));
#endif
    float density = min(picture.a * _Gain, 1.0);
#ifdef ERODE
    float opacity = smoothstep(0.0, 0.25, density + color.a - 1.0) * sqrt(color.a);
#else
    float opacity = density * color.a;
#endif
    vec3 tint = mix(color.rgb * picture.rgb, vec3(1.0), _Heat * smoothstep(0.6, 1.0, density * color.a));
    return vec4(tint, _Cover) * opacity;
  }
}
