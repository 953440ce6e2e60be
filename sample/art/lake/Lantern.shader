shader "Lake/Lantern"                 # the picture in the middle quarter of a particle, and its light added around it
_MainTex    texture white
_Glow       colour 1 0.5 0.18
queue transparent

pass 0 { blend premultiplied  depth test, no write  cull off
  fragment {
    vec4 paper = texture(_MainTex, (uv - 0.5) * 4.0 + 0.5);
    vec2 off = abs(uv - 0.5);
    paper.a *= step(max(off.x, off.y), 0.125);
    float away = min(length(uv - vec2(0.5, 0.48)) * 2.1, 1.0);
    float light = 0.75 * (1.0 - away) * (1.0 - away) / (1.0 + 7.0 * away * away);
    return vec4(mix(_Glow.rgb * light, paper.rgb, paper.a) * color.rgb, paper.a) * color.a;
  }
}
