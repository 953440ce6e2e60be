# Replaces the picture's colours by those of one or two lookup tables.
shader "Looks/Grading"
_MainTex        texture white
_LookUpTex1     texture white
_LookUpTex2     texture white
_BlendAmount1   float 1     # how much of the first table is seen, of the second, and of the picture itself
_BlendAmount2   float
_BlendAmount3   float

# One table alone.
pass 0 { depth no test, no write  cull off
  fragment {
    vec4 picture = texture(_MainTex, uv);
    return vec4(lookedUp(_LookUpTex1, picture.rgb), picture.a);
  }
}

# One table over the picture.
pass 1 { depth no test, no write  cull off
  fragment {
    vec4 picture = texture(_MainTex, uv);
    return vec4(mix(picture.rgb, lookedUp(_LookUpTex1, picture.rgb), _BlendAmount1), picture.a);
  }
}

# Two tables and the picture.
pass 2 { depth no test, no write  cull off
  fragment {
    vec4 picture = texture(_MainTex, uv);
    vec3 tables = lookedUp(_LookUpTex1, picture.rgb) * _BlendAmount1 + lookedUp(_LookUpTex2, picture.rgb) * _BlendAmount2;
    return vec4(tables + picture.rgb * _BlendAmount3, picture.a);
  }
}
