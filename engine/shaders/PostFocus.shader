# Depth of field. What is nearer than the focus spreads over its edges, what is farther stays behind them.
shader "Engine/PostFocus"
_MainTex    texture white
_Focus      vector      # distance in focus; blur of what is infinitely far away, in times of the reach
_Reach      vector      # the longest radius, in texture coordinates across and up, and in pixels of the whole picture

code {
  // Four reads in the corners of a square, given its half side.
  vec4 around(vec2 reach)
  {
    return (texture(_MainTex, uv - reach) + texture(_MainTex, uv + reach)
      + texture(_MainTex, uv + vec2(reach.x, -reach.y)) + texture(_MainTex, uv + vec2(-reach.x, reach.y))) * 0.25;
  }

  // A blur of less than half a pixel isn't shown. A slight one is mixed with the sharp picture.
  float visible(float blur) { return clamp(blur * _Reach.z * 0.5 - 0.25, 0.0, 1.0); }

  float reaches(float blur, float radius) { return clamp((blur - radius) * 8.0 + 0.5, 0.0, 1.0); }

  // The number of samples over which a point's light is spread.
  float area(float blur, int count) { return max(blur * blur * float(count), 1.0); }
}

# Downsamples and stores the blur in alpha: from -1, near, to 1, far, mapped to 0 to 1.
pass 0 { depth no test, no write  cull off
  fragment {
    float distance = distanceOf(texelFetch(OpaqueDepth, ivec2(uv * vec2(textureSize(OpaqueDepth, 0))), 0).r);
    float blur = clamp((1.0 - _Focus.x / distance) * _Focus.y, -1.0, 1.0);
    return vec4(around(TargetSize.zw * 0.25).rgb, blur * 0.5 + 0.5);
  }
}

# The blurred picture, premultiplied by how much it covers the sharp one.
pass 1 { depth no test, no write  cull off
  fragment {
    const int count = 24;
    const mat2 turn = mat2(-0.7373688, 0.6754903, -0.6754903, -0.7373688); // by the golden angle
    vec4 middle = texture(_MainTex, uv);
    float own = middle.a * 2.0 - 1.0;
    float ownNear = visible(-own);
    vec4 near = vec4(middle.rgb, 1.0) * ownNear / area(own, count);
    vec4 far = vec4(middle.rgb, 1.0) * (1.001 - ownNear);
    vec2 direction = vec2(1.0, 0.0);
    for (int i = 0; i < count; i++)
    {
      float radius = sqrt((float(i) + 0.5) / float(count));
      direction = turn * direction;
      vec4 other = texture(_MainTex, uv + direction * radius * _Reach.xy);
      float blur = other.a * 2.0 - 1.0;
      float isNear = visible(-blur);
      near += vec4(other.rgb, 1.0) * isNear * reaches(-blur, radius) / area(blur, count);
      far += vec4(other.rgb, 1.0) * (1.0 - isNear) * max(ownNear, reaches(min(blur, own), radius));
    }
    float covers = min(near.a, 1.0);
    float behind = max(ownNear, visible(own)) * (1.0 - covers);
    return vec4(near.rgb / max(near.a, 0.001) * covers + far.rgb / far.a * behind, covers + behind);
  }
}

# Smooths the gaps between the samples.
pass 2 { depth no test, no write  cull off
  fragment { return around(_MainTex_TexelSize.xy * 0.5); }
}

pass 3 { depth no test, no write  cull off  blend premultiplied  mask rgb
  fragment { return texture(_MainTex, uv); }
}
