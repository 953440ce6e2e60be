# Bloom: what is bright is taken out of the picture, made ever smaller, put together again and added. Then the colours are adjusted as
# by Looks/Colorize.
shader "Looks/Main"
_MainTex            texture white
_SubTex             texture black       # the coarser picture that a pass adds
_Bloom              texture black
_DownSampleMad      vector 0.25 0 0 0   # for the sum of four reads: factor and offset
_DownSampleSize     vector 0 1 0 0      # the same with the brightest of them: factors of the sum and the brightest, offset
_BlurDownSize       vector 0 1 0 0      # the shares of the middle and of what is around it
_Input0TexSize      vector              # the size of a pixel in _MainTex, _SubTex and _Bloom
_Input1TexSize      vector
_InputTexSize       vector
_BloomTintA         vector 0.125 0.125 0.125 0.125
_BloomTintB         vector 0.125 0.125 0.125 0.125
_BloomRange         vector 1 0 0 0      # factor and offset of the bloom's brightness
_GlowIntensity      float 1
_ColorIntensity     float 1
_SimpleControlMul   vector 1 1 1 0
_SimpleControlAdd   vector
_SaturateParam      vector 0 0 0 1      # what red, green and blue add to the grey, and how much of the colour stays
_RedChannel         vector 1 0 0 0      # what the old red, green and blue add to the new red
_GreenChannel       vector 0 1 0 0
_BlueChannel        vector 0 0 1 0
_LookUpTex1         texture white
_LookUpTex2         texture white
_LUT_Param          vector 0 1 0 0      # the shares of the picture, of a single table, and of each of two
keywords _USE_SIMPLE_CONTROL _USE_SATRATE _USE_CHANNEL_MIXER _LUT_SINGLE _LUT_SINGLE_BLEND _LUT_DUAL _LUT_DUAL_BLEND EMPHASIS_EMISSION

code {
  // The sum of four reads in the corners of a square, given its half side.
  vec4 around(sampler2D picture, vec2 reach)
  {
    return texture(picture, uv - reach) + texture(picture, uv + reach)
      + texture(picture, uv + vec2(reach.x, -reach.y)) + texture(picture, uv + vec2(-reach.x, reach.y));
  }

  vec3 adjusted(vec3 color)
  {
#ifdef _USE_SIMPLE_CONTROL
    color = color * _SimpleControlMul.rgb + _SimpleControlAdd.rgb;
#endif
#ifdef _USE_SATRATE
    color = color * _SaturateParam.w + dot(color, _SaturateParam.rgb);
#endif
#ifdef _USE_CHANNEL_MIXER
    color = vec3(dot(color, _RedChannel.rgb), dot(color, _GreenChannel.rgb), dot(color, _BlueChannel.rgb));
#endif
#ifdef _LUT_SINGLE
    color = lookedUp(_LookUpTex1, color);
#endif
#ifdef _LUT_SINGLE_BLEND
    color = color * _LUT_Param.x + lookedUp(_LookUpTex1, color) * _LUT_Param.y;
#endif
#ifdef _LUT_DUAL
    color = lookedUp(_LookUpTex1, color) * _LUT_Param.z + lookedUp(_LookUpTex2, color) * _LUT_Param.w;
#endif
#ifdef _LUT_DUAL_BLEND
    color = color * _LUT_Param.x + lookedUp(_LookUpTex1, color) * _LUT_Param.z + lookedUp(_LookUpTex2, color) * _LUT_Param.w;
#endif
    return color;
  }
}

# Takes out what is bright.
pass 0 { depth no test, no write  cull off
  fragment {
    vec2 reach = _MainTex_TexelSize.xy;
    vec3 a = texture(_MainTex, uv - reach).rgb;
    vec3 b = texture(_MainTex, uv + reach).rgb;
    vec3 c = texture(_MainTex, uv + vec2(reach.x, -reach.y)).rgb;
    vec3 d = texture(_MainTex, uv + vec2(-reach.x, reach.y)).rgb;
    vec3 sum = a + b + c + d;
    vec3 most = max(max(a, b), max(c, d));
    vec3 bright = max(sum * _DownSampleMad.x + _DownSampleMad.y, sum * _DownSampleSize.x + most * _DownSampleSize.y + _DownSampleSize.z);
    bright = max(bright, 0.0);
#ifdef EMPHASIS_EMISSION
    float strongest = max(bright.r, max(bright.g, bright.b));
    float weakest = min(bright.r, min(bright.g, bright.b));
    bright *= 1.0 + (strongest - weakest) / max(strongest, 0.001);
#endif
    return vec4(bright, 1.0);
  }
}

# Makes it smaller.
pass 1 { depth no test, no write  cull off
  fragment { return texture(_MainTex, uv) * _BlurDownSize.x + around(_MainTex, _Input0TexSize.xy) * 0.25 * _BlurDownSize.y; }
}

# Puts a finer and a coarser picture together.
pass 2 { depth no test, no write  cull off
  fragment { return around(_MainTex, _Input0TexSize.xy) * _BloomTintA + around(_SubTex, _Input1TexSize.xy * 0.5) * _BloomTintB; }
}

# Adds the finest one.
pass 3 { depth no test, no write  cull off
  fragment { return texture(_MainTex, uv) * 0.5 + around(_SubTex, _Input1TexSize.xy * 0.5) * 0.125; }
}

# Lays the bloom over the picture.
pass 4 { depth no test, no write  cull off
  fragment {
    vec4 picture = texture(_MainTex, uv);
    vec3 bloom = around(_Bloom, _InputTexSize.xy * 0.5).rgb * 0.25;
    bloom = clamp(bloom * _BloomRange.x + _BloomRange.y, 0.0, 1.0);
    return vec4(adjusted(picture.rgb * _ColorIntensity + bloom * _GlowIntensity), picture.a);
  }
}

# Shows one of the steps.
pass 6 { depth no test, no write  cull off
  fragment { return vec4(texture(_MainTex, uv).rgb, 1.0); }
}
