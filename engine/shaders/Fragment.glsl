in vec3 v_normal;
in vec3 v_world;
in vec4 v_color;
in vec2 v_uv;
in vec2 v_uv2;

out vec4 o_color;

vec4 shade();

// 0 where an opaque surface lies right behind, 1 from the given distance on.
// A software renderer pays for it even at range 0, so call it behind the keyword SOFT_ON.
float soft(float range)
{
    if (range <= 0.0) return 1.0;
    float behind = distanceOf(texture(OpaqueDepth, gl_FragCoord.xy / vec2(textureSize(OpaqueDepth, 0))).r);
    return clamp((behind - distanceAhead(world)) / range, 0.0, 1.0);
}

void main()
{
    normal = v_normal;
    world = v_world;
    color = v_color;
    uv = v_uv;
    uv2 = v_uv2;
    o_color = shade();
}
