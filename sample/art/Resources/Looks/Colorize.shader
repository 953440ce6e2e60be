# Adjusts the picture's colours. Each step has a keyword.
shader "Looks/Colorize"
_MainTex            texture white
_SimpleControlMul   vector 1 1 1 0
_SimpleControlAdd   vector
_SaturateParam      vector 0 0 0 1      # what red, green and blue add to the grey, and how much of the colour stays
_RedChannel         vector 1 0 0 0      # what the old red, green and blue add to the new red
_GreenChannel       vector 0 1 0 0
_BlueChannel        vector 0 0 1 0
_LookUpTex1         texture white
_LookUpTex2         texture white
_LUT_Param          vector 0 1 0 0      # the shares of the picture, of a single table, and of each of two
keywords _USE_SIMPLE_CONTROL _USE_SATRATE _USE_CHANNEL_MIXER _LUT_SINGLE _LUT_SINGLE_BLEND _LUT_DUAL _LUT_DUAL_BLEND

code {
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

pass 0 { depth no test, no write  cull off
  fragment {
    vec4 picture = texture(_MainTex, uv);
    return vec4(adjusted(picture.rgb), picture.a);
  }
}
