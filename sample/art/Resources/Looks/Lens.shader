# Bends a picture like a lens. Each read bends a little more than the one before, which blurs what is bent.
shader "Looks/Lens"
_MainTex    texture white
_Params     vector 8 0 0 1      # the number of reads, what each bends more, by the square and the cube of the distance, and the scale

pass 0 { depth no test, no write  cull off
  fragment {
    vec2 away = uv - 0.5;
    float square = dot(away, away);
    float bend = square * (_Params.y + _Params.z * sqrt(square));
    vec4 sum = vec4(0.0);
    for (float i = 1.0; i <= _Params.x; i++) sum += texture(_MainTex, 0.5 + away * _Params.w * (1.0 + bend * i));
    return sum / _Params.x;
  }
}
