# Averages the samples of a multisampled texture of the target's size, weighted by their alpha.
shader "Engine/ResolveColor"
_SampleCount int 4

code { uniform sampler2DMS _MainTex; }

pass 0 { depth no test, no write  cull off
  fragment {
    vec4 sum = vec4(0.0);
    vec3 weighted = vec3(0.0);
    for (int i = 0; i < _SampleCount; i++)
    {
      vec4 one = texelFetch(_MainTex, ivec2(gl_FragCoord.xy), i);
      sum += one;
      weighted += one.rgb * one.a;
    }
    vec4 mean = sum / float(_SampleCount);
    return sum.a > 0.0 ? vec4(weighted / sum.a, mean.a) : mean;
  }
}
