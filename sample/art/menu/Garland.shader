shader "Menu/Garland"                 # the further down, the more the wind moves it
_MainTex    texture white
queue transparent

pass 0 { blend alpha  depth test, no write  cull off
  fragment {
    float wind = sin(Clock.x * 1.1 + world.x * 0.9) + 0.4 * sin(Clock.x * 1.9 - world.x * 1.7);
    return texture(_MainTex, uv + vec2(wind * 0.002 * (1.0 - uv.y) * (1.0 - uv.y), 0.0)) * color;
  }
}
