shader "Engine/SkyGradient"
_TopColor       colour 0.25 0.45 0.8
_HorizonColor   colour 0.8 0.88 0.95
_GroundColor    colour 0.35 0.33 0.3
_Sharpness      float 1.5        # how close to the horizon its colour stays
queue background

pass 0 { depth test, no write
  fragment {
    float height = normalize(world).y;
    vec4 far = height > 0.0 ? _TopColor : _GroundColor;
    return mix(far, _HorizonColor, pow(1.0 - abs(height), _Sharpness));
  }
}
