# Soft flakes in up to five depths over a finished picture. The same picture comes again after an offset of 1024, either way.
shader "Hidden/Snow"
_MainTex        texture white
_HorizonOffset  float
_DownOffset     float
_Depth          float 0.5
_Width          float 0.5
_Layers         float 50
_Intensity      float 2

code {
  const float Turn = 6.2831853;

  // Two numbers from 0 to 1 for a cell.
  vec2 chance(vec2 cell)
  {
    vec3 p = fract(cell.xyx * vec3(0.1031, 0.1030, 0.0973));
    p += dot(p, p.yzx + 33.33);
    return fract((p.xx + p.yz) * p.zy);
  }

  // One layer of cells, each with one flake or none. at: in picture heights; size: cells in one.
  float layer(vec2 at, float size, float number, float filled)
  {
    // Far flakes fall more slowly, by whole cells in each period.
    vec2 place = at * size + vec2(-_HorizonOffset, _DownOffset) * 3.0;
    // Each column is shifted, or the cells' rows would show.
    float column = mod(floor(place.x), 256.0) + number * 300.0;
    place.y += fract(column * 0.618034);
    vec2 own = chance(vec2(column, mod(floor(place.y), 256.0)));
    vec2 more = fract(own * vec2(37.0, 91.0));

    float sway = sin((own.y + _DownOffset * (0.25 + 0.25 * floor(more.x * 3.0))) * Turn);
    float radius = 0.08 + 0.08 * more.y;
    vec2 middle = vec2(0.5 + 0.5 * _Width * 0.6 * sway, 0.2 + 0.6 * more.x);
    float far = length(fract(place) - middle) / radius;
    // A flake fades in as the snow grows denser.
    return clamp((filled - own.x) * 8.0, 0.0, 1.0) * smoothstep(1.0, 0.0, far) * (0.5 + 0.5 * own.y);
  }
}

pass 0 { depth no test, no write  cull off
  fragment {
    vec4 picture = texelFetch(_MainTex, ivec2(uv * _MainTex_TexelSize.zw), 0);
    vec2 at = vec2(uv.x * _MainTex_TexelSize.z * _MainTex_TexelSize.y, uv.y);
    float snow = 0.0;
    float size = 4.0;
    // Ten steps of density fill half of a layer's cells. Beyond five layers, all of them grow denser.
    float more = clamp(_Layers * 0.01 - 0.5, 0.0, 0.5);
    for (float number = 0.0; number < min(_Layers * 0.1, 5.0); number++)
    {
      float filled = clamp(_Layers * 0.1 - number, 0.0, 1.0) * 0.5 + more;
      snow += layer(at, size, number, filled) * (0.35 + 0.1 * number);
      size *= 1.0 + _Depth;
    }
    vec3 light = vec3(0.86, 0.90, 1.0);
    return vec4(picture.rgb + light * min(snow * _Intensity * 0.5, 1.0) * (1.0 - picture.rgb), picture.a);
  }
}
