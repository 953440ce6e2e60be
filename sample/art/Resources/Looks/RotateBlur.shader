shader "Looks/RotateBlur"             # for RotateBlur: an element's texture, smeared along its rotation
_MainTex        texture white         # premultiplied; the element fills the middle half of it
_PivotPosition  vector 0.5 0.5 0 0    # where the element turns, as a share of its size
_RotateFactor   float 0               # by how many radians it has turned in the last frame
_MipMapLevel    float 0
queue transparent

pass 0 { blend premultiplied  depth test, no write  cull off
  fragment {
    const int count = 9;
    // A pixel of the screen. It has the proportions in which the texture is shown, and may cover many of its texels.
    vec2 pixel = fwidth(uv);
    vec2 texels = pixel * _MainTex_TexelSize.zw;
    float level = max(_MipMapLevel, log2(max(min(texels.x, texels.y), 1.0)));
    vec2 pivot = _PivotPosition.xy * 0.5 + 0.25;
    vec2 arm = (uv - pivot) / pixel;
    vec4 sum = vec4(0.0);
    for (int i = 0; i < count; i++)
    {
      float share = (float(i) + 0.5) / float(count) - 0.5;
      float angle = 2.0 * share * _RotateFactor;
      vec2 turned = arm.xy * cos(angle) + vec2(-arm.y, arm.x) * sin(angle);
      sum += textureLod(_MainTex, pivot + (turned + share) * pixel, level);
    }
    return sum / float(count) * vec4(color.rgb * color.a, color.a) * inside(_ClipRect);
  }
}
