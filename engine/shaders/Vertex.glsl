layout(location = 0) in vec3 a_position;
layout(location = 1) in vec3 a_normal;
layout(location = 2) in vec4 a_color;
layout(location = 3) in vec2 a_uv;
layout(location = 4) in vec2 a_uv2;

out vec3 v_normal;
out vec3 v_world;
out vec4 v_color;
out vec2 v_uv;
out vec2 v_uv2;

// The vertex in clip space.
vec4 clip;

#ifdef SKINNED
layout(location = 5) in vec4 a_weights;
layout(location = 6) in vec4 a_bones;
uniform samplerBuffer Bones;
uniform int FirstBone;
uniform float WeightCount;

mat4 bone(float number)
{
    int at = (FirstBone + int(number)) * 4;
    return mat4(texelFetch(Bones, at), texelFetch(Bones, at + 1), texelFetch(Bones, at + 2), texelFetch(Bones, at + 3));
}

void skin()
{
    mat4 pose = bone(a_bones.x) * a_weights.x + bone(a_bones.y) * a_weights.y;
    if (WeightCount > 2.5) pose += bone(a_bones.z) * a_weights.z + bone(a_bones.w) * a_weights.w;
    else pose /= max(a_weights.x + a_weights.y, 0.0001);
    position = (pose * vec4(position, 1.0)).xyz;
    normal = mat3(pose) * normal;
}
#endif

void change();

void main()
{
#ifdef SCREEN
    // One triangle that covers the whole target.
    uv = vec2(gl_VertexID == 1 ? 2.0 : 0.0, gl_VertexID == 2 ? 2.0 : 0.0);
    uv2 = uv;
    position = vec3(uv, 0.0);
    world = position;
    normal = vec3(0.0, 0.0, -1.0);
    color = vec4(1.0);
    clip = vec4(uv * 2.0 - 1.0, 0.0, 1.0);
#ifdef SKY
    // On the far plane; world holds the view direction.
    clip.z = 1.0;
    vec4 far = inverse(ProjectionMatrix) * clip;
    world = (CameraPosition.w > 0.5 ? vec3(0.0, 0.0, -1.0) : far.xyz / far.w) * mat3(ViewMatrix);
#endif
    change();
#else
    position = a_position;
    normal = a_normal;
    color = a_color;
    uv = a_uv;
    uv2 = a_uv2;
#ifdef SKINNED
    skin();
#endif
#ifndef PLACES
    change();
#endif
    world = (ObjectMatrix * vec4(position, 1.0)).xyz;
    normal = normal * mat3(ObjectInverse);
    clip = ViewProjection * vec4(world, 1.0);
#ifdef PLACES
    change();
#endif
#endif
    gl_Position = clip;
    v_normal = normal;
    v_world = world;
    v_color = color;
    v_uv = uv;
    v_uv2 = uv2;
}
