# Darkens a picture towards its corners, or lays another one over them.
shader "Looks/Vignette"
_MainTex        texture white
_VignetteTex    texture black
_VignettePower  float 1     # 0 changes nothing
_BlendAmount    float 0.5

code {
  // From 1 in the middle to 0 in the corners.
  float light()
  {
    vec2 within = 4.0 * uv * (1.0 - uv);
    float edge = 1.0 - within.x * within.y;
    return pow(1.0 - edge * edge, _VignettePower * 0.5);
  }
}

pass 0 { depth no test, no write  cull off
  fragment {
    vec4 picture = texture(_MainTex, uv);
    return vec4(picture.rgb * light(), picture.a);
  }
}

pass 1 { depth no test, no write  cull off
  fragment {
    vec4 picture = texture(_MainTex, uv);
    vec4 corners = texture(_VignetteTex, uv);
    return vec4(mix(picture.rgb, corners.rgb, corners.a * _BlendAmount * (1.0 - light())), picture.a);
  }
}
