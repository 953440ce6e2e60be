shader "Looks/Burn"                   # for BurnEffect: an image that burns away behind a rough, glowing edge
_MainTex        texture white
_Color          colour 1 1 1
_NoiseTex       texture white         # makes the edge rough; lies over the whole picture
_EdgeTex        texture white         # the edge's colours, from its hottest side on the left
_DissolveFactor float 0               # 0: all of the image, 1.01: nothing
_MinPosX        float 0               # where the fire starts and how far it goes, as shares of the picture
_MinPosY        float 0
_MaxLength_X    float 1
_MaxLength_Y    float 1
_MainTexFactor  float 0.8             # how bright the singed part is
_EdgeTexFactor  float 0.6             # how much of the edge's colour covers the image
_EdgeWidth      float 0.04            # these are shares of the fire's way
_HighLightWidth float 0.2
_EdgeRoughness  float 0.3
queue transparent

pass 0 { blend alpha  depth test, no write  cull off
  fragment {
    vec4 surface = texture(_MainTex, uv) * _Color * color;
    vec4 seen = ViewProjection * vec4(world, 1.0);
    vec2 at = seen.xy / seen.w * 0.5 + 0.5;

    // 0 where the fire starts, 1 where it ends. An axis on which it doesn't move has no effect.
    vec2 room = vec2(_MaxLength_X, _MaxLength_Y);
    vec2 moves = step(0.001, room);
    vec2 way = clamp((at - vec2(_MinPosX, _MinPosY)) / max(room, 0.001), 0.0, 1.0) * moves;
    float along = (way.x + way.y) / max(moves.x + moves.y, 1.0);
    along += (texture(_NoiseTex, place(at * vec2(TargetSize.x * TargetSize.w, 1.0), _NoiseTex_ST)).r - 0.5) * _EdgeRoughness;

    // Before the start and after the end, no part of the edge touches the image.
    float reach = 0.5 * abs(_EdgeRoughness) + _EdgeWidth + _HighLightWidth;
    float front = mix(-reach, 1.0 + 0.5 * abs(_EdgeRoughness) + 0.001, _DissolveFactor / 1.01);
    float ahead = along - front;

    float singed = 1.0 - smoothstep(_EdgeWidth, _EdgeWidth + _HighLightWidth + 0.0001, ahead);
    float edge = 1.0 - smoothstep(0.5 * _EdgeWidth, _EdgeWidth + 0.0001, ahead);
    vec3 glow = texture(_EdgeTex, vec2(clamp(ahead / max(_EdgeWidth, 0.0001), 0.02, 0.98), 0.5)).rgb;
    surface.rgb = mix(surface.rgb, surface.rgb * _MainTexFactor * vec3(1.0, 0.7, 0.5), singed);
    surface.rgb = mix(surface.rgb, glow, edge * _EdgeTexFactor + (1.0 - _EdgeTexFactor) * edge * edge * 0.5);
    surface.a *= step(0.0, ahead) * inside(_ClipRect);
    if (surface.a < 0.002) discard;
    return surface;
  }
}
