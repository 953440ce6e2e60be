shader "Looks/Transition"             # for SceneTransition
_MainTex      texture white
_BlurSize     float 0                 # in pixels
_OldSceneTex  texture white
_MaskTex      texture white           # the new scene appears where this is dark first
_Rotate       float 0                 # 1 turns the mask by a quarter
_TransPercent float 0
_Range        float 0                 # the width of the band between the scenes
_RangeColor   colour 1 1 1
_RangeTex     texture white
_UseRangeTex  float 0
queue overlay

# Blurs the old scene.
pass 0 { depth no test, no write  cull off
  fragment {
    const int count = 8;
    vec4 sum = texture(_MainTex, uv);
    for (int i = 1; i < count; i++)
    {
      float turn = 2.4 * float(i);
      vec2 spot = vec2(cos(turn), sin(turn)) * sqrt(float(i) / float(count - 1));
      sum += texture(_MainTex, uv + spot * _BlurSize * _MainTex_TexelSize.xy);
    }
    return sum / float(count);
  }
}

# Mixes it with the new one.
pass 1 { depth no test, no write  cull off
  fragment {
    vec2 at = _Rotate > 0.5 ? vec2(uv.y, 1.0 - uv.x) : uv;
    float mask = texture(_MaskTex, place(at, _MaskTex_ST)).r;
    // At 0 the band hasn't entered yet, at 1 it has left. It is as wide as one step of the mask at least, or its edge would be ragged.
    float range = max(_Range, 1.0 / 255.0);
    float share = clamp((_TransPercent * (1.0 + range) - mask) / range, 0.0, 1.0);
    vec4 band = _UseRangeTex > 0.5 ? texture(_RangeTex, vec2(share, uv.y)) : _RangeColor;
    vec4 scene = mix(texture(_OldSceneTex, uv), texture(_MainTex, uv), share);
    return vec4(mix(scene.rgb, band.rgb, band.a * 4.0 * share * (1.0 - share)), scene.a);
  }
}
