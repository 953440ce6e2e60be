# Writes the farthest sample of a multisampled depth texture of the target's size. Drawn as a quad in clip space.
shader "Engine/ResolveDepth"
_SampleCount int 4

code { uniform sampler2DMS _MainTex; }

pass 0 { depth no test, write  cull off  mask none
  vertex places { clip = vec4(position, 1.0); }
  fragment {
    float farthest = 0.0;
    for (int i = 0; i < _SampleCount; i++) farthest = max(farthest, texelFetch(_MainTex, ivec2(gl_FragCoord.xy), i).r);
    gl_FragDepth = farthest;
    return vec4(0.0);
  }
}
