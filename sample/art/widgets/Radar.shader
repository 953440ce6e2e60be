shader "Widgets/Radar"                # the polygon of a radar chart, for an image on a canvas that covers the screen
Value       vectors 5                 # its corners in pixels, from the upper left of the screen
PointNum    int 5
queue transparent

pass 0 { blend alpha  depth test, no write  cull off
  fragment {
    vec2 place = vec2(world.x, TargetSize.y - world.y);
    float edge = 1e6;
    bool within = false;
    for (int i = 0, j = PointNum - 1; i < PointNum; j = i++)
    {
        vec2 side = Value[j].xy - Value[i].xy;
        vec2 way = place - Value[i].xy;
        edge = min(edge, length(way - side * clamp(dot(way, side) / max(dot(side, side), 1e-4), 0.0, 1.0)));
        // Crossing an odd number of sides leads inside.
        if (Value[i].y > place.y != Value[j].y > place.y && way.x < side.x * way.y / side.y) within = !within;
    }
    float line = 1.0 - smoothstep(1.0, 2.2, edge);
    float glow = 0.35 * exp(-edge * 0.12);
    float fill = within ? 0.5 : 0.0;
    return vec4(mix(color.rgb, vec3(1.0), 0.6 * line), color.a * max(line, fill + glow));
  }
}
