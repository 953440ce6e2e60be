shader "Lake/Water"
_MainTex    texture white
queue transparent

pass 0 { blend alpha  depth test, no write  cull off
  fragment {
    // Waves are narrow and low far away, at the picture's top.
    float near = 1.0 - uv.y;
    float row = 14.0 / (near + 0.12);
    float sway = sin(row * 1.9 + Clock.x * 1.1 + sin(world.x * 1.3 + row)) + 0.6 * sin(row * 4.3 - Clock.x * 1.7);
    return texture(_MainTex, uv + vec2(sway * (0.0005 + 0.003 * near), 0.0)) * color;
  }
}
