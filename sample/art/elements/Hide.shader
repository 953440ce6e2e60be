shader "Elements/Hide"
# Hides what stands a little behind it and is drawn after it, but not what was drawn before. So a thing can sink into the ground.
_MainTex    texture white
queue transparent

pass 0 { mask none  cull off
  vertex   { position.z -= 0.5; }
  fragment {
    if (texture(_MainTex, uv).a < 0.5) discard;
    return vec4(0.0);
  }
}
