shader "Lake/Mirrored"                # what the waves leave of a lantern's image
_Glow       colour 1 0.58 0.26
queue transparent

pass 0 { blend add  depth test, no write  cull off
  fragment {
    vec2 at = uv * 2.0 - 1.0;
    float wave = sin(at.y * 34.0 + Clock.x * 1.6 + world.x * 0.7);
    at.x += 0.05 * sin(at.y * 15.0 - Clock.x * 1.3);
    float light = exp(-at.x * at.x * (48.0 - 22.0 * wave) - at.y * at.y * 7.0);
    return vec4(_Glow.rgb * color.rgb, light * (0.6 + 0.2 * wave) * color.a);
  }
}
