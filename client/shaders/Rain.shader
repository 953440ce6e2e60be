# Thin streaks in three depths over a finished picture. The same picture comes again after an offset of 1024, either way.
shader "Hidden/Rain"
_MainTex        texture white
_HorizonOffset  float
_DownOffset     float
_WindSpeed      float 1
_Depth          float 1
_Intensity      float 2

code {
  const float Columns = 20.0;   // of the nearest layer, in a square

  // Two numbers from 0 to 1 for a cell.
  vec2 chance(vec2 cell)
  {
    vec3 p = fract(cell.xyx * vec3(0.1031, 0.1030, 0.0973));
    p += dot(p, p.yzx + 33.33);
    return fract((p.xx + p.yz) * p.zy);
  }

  // One layer of cells, each with one drop or none. at: in picture heights.
  float layer(vec2 at, float number)
  {
    float size = 1.0 + _Depth * number;
    float x = at.x * Columns * size - _HorizonOffset * Columns;
    float column = mod(floor(x), 256.0) + number * 300.0;
    vec2 own = chance(vec2(column, 1.0));

    // Each column falls at its own speed.
    float y = at.y * (2.5 + number) + _DownOffset * (5.0 + floor(own.x * 5.0) * 0.5) + own.y * 64.0;
    vec2 drop = chance(vec2(column, mod(floor(y), 64.0) + 2.0));

    // The head is at the lower end of the cell; the tail fades out upwards.
    float up = fract(y) / (0.3 + 0.4 * own.y);
    float tail = clamp(1.0 - up, 0.0, 1.0) * min(up * 10.0, 1.0);

    // In pixels of a picture 720 high, but never thinner than one.
    float height = _MainTex_TexelSize.w;
    float aside = abs(fract(x) - 0.2 - 0.6 * drop.x) * height / (Columns * size);
    float width = max(height / 720.0 * (1.5 - 0.35 * number), 0.8);
    return step(0.35, drop.y) * tail * clamp(width + 0.5 - aside, 0.0, 1.0) * (0.9 - 0.25 * number) * (0.5 + 0.5 * drop.y);
  }
}

pass 0 { depth no test, no write  cull off
  fragment {
    vec4 picture = texelFetch(_MainTex, ivec2(uv * _MainTex_TexelSize.zw), 0);
    vec2 at = vec2(uv.x * _MainTex_TexelSize.z * _MainTex_TexelSize.y + uv.y * _WindSpeed * 0.14, uv.y);
    float rain = layer(at, 0.0) + layer(at, 1.0) + layer(at, 2.0);
    // Drops pass on the light from behind them.
    vec3 light = vec3(0.50, 0.62, 0.88) + picture.rgb * 0.5;
    return vec4(picture.rgb + light * min(rain * _Intensity * 0.26, 1.0) * (1.0 - picture.rgb), picture.a);
  }
}
