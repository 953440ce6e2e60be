shader "Looks/MoveBlur"               # for MoveBlur: an element's texture, smeared along the way that it has come
_MainTex        texture white         # premultiplied; the element fills the middle half of it
_PivotPosition  vector 0.5 0.5 0 0    # the smear tapers towards this point of the element
_DeltaDistance0 vector 0 0 0 0        # for each frame, the newest first: direction, length of the smear, mip map level
_DeltaDistance1 vector 0 0 0 0
_DeltaDistance2 vector 0 0 0 0
_DeltaDistance3 vector 0 0 0 0
_DeltaDistance4 vector 0 0 0 0
_DeltaDistance5 vector 0 0 0 0
_DeltaDistance6 vector 0 0 0 0
_DeltaDistance7 vector 0 0 0 0
_DeltaDistance8 vector 0 0 0 0
queue transparent

pass 0 { blend premultiplied  depth test, no write  cull off
  fragment {
    const int count = 9;
    vec4 ways[count] = vec4[count](_DeltaDistance0, _DeltaDistance1, _DeltaDistance2, _DeltaDistance3, _DeltaDistance4,
      _DeltaDistance5, _DeltaDistance6, _DeltaDistance7, _DeltaDistance8);
    // A pixel of the screen. It has the proportions in which the texture is shown, and may cover many of its texels.
    vec2 pixel = fwidth(uv);
    vec2 texels = pixel * _MainTex_TexelSize.zw;
    float level = 0.0;
    for (int i = 0; i < count; i++) level += (ways[i].z > 0.0 ? ways[i].w : 0.0) / float(count);
    level = max(level, log2(max(min(texels.x, texels.y), 1.0)));
    vec2 pivot = _PivotPosition.xy * 0.5 + 0.25;
    vec2 back = vec2(0.0);
    float narrow = 1.0;
    float weight = 1.0;
    vec4 sum = textureLod(_MainTex, uv - 0.45 * pixel, level);
    for (int i = 0; i < count; i++)
    {
      vec2 way = ways[i].xy * ways[i].z * normalize(pixel);
      back += way;
      narrow += 0.3 * length(way);
      float share = (float(i) + 1.5) / float(count + 1) - 0.5;
      float part = 1.0 - 0.08 * float(i);
      weight += part;
      sum += part * textureLod(_MainTex, pivot + (uv + back - pivot) * narrow + share * pixel, level);
    }
    return sum / weight * vec4(color.rgb * color.a, color.a) * inside(_ClipRect);
  }
}
