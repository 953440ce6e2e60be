shader "Cast/HighlightOutline"
# For a graphic that covers the screen. _MainTex is the mask: black on the highlighted figures, else white.
_MainTex    texture white
_Color      colour 1 0.81 0.48
_Width      float 0.005               # of the outline, as a share of the picture's height
_Tint       float 0.14                # how much of the colour lies over the figures themselves
_Empty      float 1
queue transparent

pass 0 { blend alpha  depth test, no write  cull off
  # A graphic without area costs no pixels.
  vertex { position *= 1.0 - _Empty; }
  fragment {
    vec2 at = place(uv, _MainTex_ST);
    vec2 reach = _Width * vec2(_MainTex_TexelSize.x * _MainTex_TexelSize.w, 1.0);
    float near = 0.0;
    for (int i = 0; i < 8; i++)
    {
        float angle = float(i) * 0.7854;
        near += 1.0 - texture(_MainTex, at + reach * vec2(cos(angle), sin(angle))).r;
    }
    float figure = 1.0 - texture(_MainTex, at).r;
    float pulse = 0.85 + 0.15 * sin(Clock.x * 6.0);
    return vec4(_Color.rgb, mix(smoothstep(0.0, 2.0, near), _Tint, figure) * pulse * color.a);
  }
}
