shader "Cast/HighlightOutline"
# For a graphic that covers the screen. _MainTex is the mask: black on the highlighted figures, else white.
_MainTex    texture white
_Color      colour 1 0.9 0.62
_GlowColor  colour 1 0.56 0.18
_Width      float 0.0036              # of the line, as a share of the picture's height
_GlowWidth  float 0.0095
_Tint       float 0.1                 # how much of the glow lies over the figures themselves
_Area       vector 0 0 1 1            # the corners of the part of the screen where the figures are
_Empty      float 1
queue transparent

code {
  // A share of the picture's height, in texture coordinates.
  vec2 reach(float share) { return share * vec2(_MainTex_TexelSize.x * _MainTex_TexelSize.w, 1.0); }
  vec2 direction(float turns) { return vec2(cos(turns * 6.2832), sin(turns * 6.2832)); }
  float figureAt(vec2 at) { return 1.0 - texture(_MainTex, at).r; }
}

pass 0 { blend premultiplied  depth test, no write  cull off
  # Each pixel reads the mask 21 times, so the graphic shrinks to the figures' area, and to nothing without figures.
  vertex places {
    vec2 margin = reach(_GlowWidth * 1.2);
    uv = mix(_Area.xy - margin, _Area.zw + margin, uv) * (1.0 - _Empty);
    clip.xy = (uv * 2.0 - 1.0) * clip.w;
  }

  fragment {
    vec2 at = place(uv, _MainTex_ST);
    float near = 0.0, strongest = 0.0, far = 0.0;
    for (int i = 0; i < 12; i++)
    {
        float found = figureAt(at + reach(_Width) * direction(float(i) / 12.0));
        near += found;
        strongest = max(strongest, found);
    }
    // The radius differs from pixel to pixel, or the glow would show as eight shifted copies of the figure.
    float noise = dot(gl_FragCoord.xy, vec2(0.754, 0.57));
    for (int i = 0; i < 8; i++)
    {
        float radius = _GlowWidth * mix(0.5, 1.15, fract(noise + float(i) * 0.382));
        far += figureAt(at + reach(radius) * direction((float(i) + 0.5) / 8.0));
    }

    float line = min(near * 0.55, strongest);
    float glow = min(far * 0.2, 0.7) * (0.85 + 0.15 * sin(Clock.x * 5.0));
    vec4 around = mix(vec4(_GlowColor.rgb, 0.6) * glow, vec4(_Color.rgb, 1.0), line);
    float figure = figureAt(at);
    return mix(around, vec4(_GlowColor.rgb, 0.5) * _Tint * figure, step(strongest, figure + 0.01) * step(0.01, figure)) * color.a;
  }
}
