shader "Looks/FontBlur"               # for FontBlur: a text's texture, out of focus and in waves
_MainTex        texture white         # premultiplied
_WaveMap        texture white         # red and green shift the picture; 0.5 leaves it where it is
_StepLength     float 0               # the length of (1 / width, 1 / height) in units of the canvas
_BlurSpread     float 0               # the blur's radius in these units
_SamplerCount   float 3               # samples to each side
_Weight         float 0.142857        # of each sample
_MipMapLevel    float 0
queue transparent

pass 0 { blend premultiplied  depth test, no write  cull off
  fragment {
    // A pixel of the screen. It has the proportions in which the texture is shown, and may cover many of its texels.
    vec2 pixel = fwidth(uv);
    vec2 texels = pixel * _MainTex_TexelSize.zw;
    float level = max(_MipMapLevel, log2(max(min(texels.x, texels.y), 1.0)));
    vec2 radius = normalize(pixel) * _StepLength * _BlurSpread;
    vec2 wave = texture(_WaveMap, place(uv, _WaveMap_ST)).rg - 0.5;
    vec2 middle = uv + wave * radius;
    int count = int(_SamplerCount + 0.5);
    vec4 sum = vec4(0.0);
    for (int i = -count; i <= count; i++)
    {
      float share = float(i) / float(2 * count + 1);
      // Opposite samples lie on a spiral, so that the text blurs evenly and stays in its place.
      float turn = 2.4 * float(abs(i));
      sum += textureLod(_MainTex, middle + 2.0 * share * vec2(cos(turn), sin(turn)) * radius + share * pixel, level);
    }
    return sum * _Weight * vec4(color.rgb * color.a, color.a) * inside(_ClipRect);
  }
}
