in vec3 v_normal;
in vec3 v_world;
in vec4 v_color;
in vec2 v_uv;
in vec2 v_uv2;

out vec4 o_color;

vec4 shade();

void main()
{
    normal = v_normal;
    world = v_world;
    color = v_color;
    uv = v_uv;
    uv2 = v_uv2;
    o_color = shade();
}
