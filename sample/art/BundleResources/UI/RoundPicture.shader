# Cuts a square picture to a disc with soft edges, which a mask doesn't have.
shader "Lanternfall/RoundPicture"
_MainTex    texture white
_Color      colour 1 1 1
queue transparent

pass 0 { blend alpha  depth test, no write  cull off
  fragment {
    vec4 surface = texture(_MainTex, uv) * color;
    float distance = length(uv - 0.5);
    surface.a *= clamp((0.5 - distance) / fwidth(distance), 0.0, 1.0) * inside(_ClipRect);
    if (surface.a < 0.002) discard;
    return surface;
  }
}
