shader "Engine/SkyPicture"   # a picture that covers the whole sphere, twice as wide as high
_MainTex    texture white
_Color      colour 1 1 1
_Rotation   float 0          # degrees about the vertical
queue background

pass 0 { depth test, no write
  fragment {
    vec3 ray = normalize(world);
    vec2 angles = vec2(atan(ray.x, ray.z) - radians(_Rotation), asin(clamp(ray.y, -1.0, 1.0)));
    // Reads level 0 explicitly, since the seam behind the viewer would otherwise select the smallest mip map.
    return textureLod(_MainTex, angles / vec2(6.2831853, 3.1415927) + 0.5, 0.0) * _Color;
  }
}
