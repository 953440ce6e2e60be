# A blade's stroke on one particle: a disc less a shifted disc. The particle's opacity, falling from 1 to 0, is the stroke's clock.
shader "Effect/Crescent"
queue transparent

pass 0 { blend premultiplied  depth no test, no write  cull off
  fragment {
    vec2 point = (uv - 0.5) * vec2(2.1, 3.6);
    float left = color.a;
    float angle = 1.1 + 1.5 * pow(left, 5.0);
    float thickness = 0.5 * left;
    float fromCutOut = length(point + vec2(cos(angle), sin(angle)) * thickness) - 1.0;
    float fromRim = 1.0 - length(point);

    float blade = smoothstep(0.0, 0.03, fromRim) * smoothstep(0.0, 0.02 + fromRim * 1.2, fromCutOut);
    float halo = 0.3 * smoothstep(0.0, 0.3, fromCutOut) * smoothstep(-0.05, 0.02, fromRim);
    vec3 tint = mix(color.rgb, vec3(1.0), smoothstep(0.25, 0.03, fromRim) * blade * left);
    return vec4(tint, 0.7) * max(blade, halo) * smoothstep(0.0, 0.6, left);
  }
}
