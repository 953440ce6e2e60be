shader "Looks/MapLine"   # dashes that run along a line; _MainTex_ST says how many there are along and across it
_MainTex    texture white
_Color      colour 1 1 1
_UVSpeedX   float 0   # dashes a second
queue transparent

code {
  const vec2 Size = vec2(0.62, 0.8);   // of a dash, as a share of its place
}

pass 0 { blend alpha  depth test, no write  cull off
  fragment {
    vec2 at = place(uv, _MainTex_ST) - vec2(Clock.x * _UVSpeedX, 0.0);
    vec2 pixel = max(fwidth(at), 0.0001);
    vec2 covered = clamp((Size * 0.5 - abs(fract(at) - 0.5)) / pixel + 0.5, 0.0, 1.0);
    vec4 line = texture(_MainTex, at) * _Color * color;
    line.a *= covered.x * covered.y * inside(_ClipRect);
    return line;
  }
}
