// What every shader can use. Its own code may also declare uniforms for values that are set under names it has no property for.

layout(std140) uniform Frame
{
    mat4 ViewMatrix;
    mat4 ProjectionMatrix;
    mat4 ViewProjection;
    vec4 CameraPosition; // w: 1 for an orthographic view
    vec4 CameraDepths;   // near, far, and the two factors of distanceOf
    vec4 TargetSize;     // width, height, 1 / width, 1 / height
    vec4 Clock;          // game time, which starts at 0 again after 71000 seconds; length of the frame
    vec4 LightDirection; // towards the light
    vec4 LightColor;
    vec4 AmbientColor;
    vec4 FogColor;
    vec4 FogRange;       // begin, 1 / thickness, 1 when there is fog
};

uniform mat4 ObjectMatrix;
uniform mat4 ObjectInverse;
uniform vec4 LightMapPlace;
uniform float LightMapIndex;
uniform sampler2D LightMap;
uniform sampler2D OpaqueDepth;

// Lower left and upper right corner in world space; all zero for no limit.
uniform vec4 _ClipRect;

// A vertex, then what the pixel gets of it. Vertex code may change them.
vec3 position; // in the object's space, not for pixels
vec3 normal;   // for pixels in world space
vec3 world;    // the place in world space
vec4 color;
vec2 uv;
vec2 uv2;

// Texture coordinates with a texture's scale and offset.
vec2 place(vec2 coordinates, vec4 scaleOffset) { return coordinates * scaleOffset.xy + scaleOffset.zw; }

// Converts a depth buffer value, from 0 to 1, to the distance ahead of the camera.
float distanceOf(float depth)
{
    return CameraPosition.w > 0.5 ? mix(CameraDepths.x, CameraDepths.y, depth) : 1.0 / (CameraDepths.z * depth + CameraDepths.w);
}

float distanceAhead(vec3 place) { return -(ViewMatrix * vec4(place, 1.0)).z; }

vec3 lit(vec3 normal) { return AmbientColor.rgb + LightColor.rgb * max(dot(normalize(normal), LightDirection.xyz), 0.0); }

vec3 fogged(vec3 color)
{
    float share = clamp((distanceAhead(world) - FogRange.x) * FogRange.y, 0.0, 1.0) * FogRange.z;
    return mix(color, FogColor.rgb, share);
}

// 1 inside _ClipRect, 0 outside.
float inside(vec4 rect)
{
    vec2 within = step(rect.xy, world.xy) * step(world.xy, rect.zw);
    return rect == vec4(0.0) ? 1.0 : within.x * within.y;
}

// A colour by a lookup table of 1024 x 32: squares of red (across) and green (up) side by side, one for each of 32 steps of blue.
vec3 lookedUp(sampler2D table, vec3 color)
{
    vec3 at = clamp(color, 0.0, 1.0) * 31.0;
    float blue = min(floor(at.b), 30.0);
    vec2 place = vec2((blue * 32.0 + at.r + 0.5) / 1024.0, (at.g + 0.5) / 32.0);
    return mix(textureLod(table, place, 0.0).rgb, textureLod(table, place + vec2(1.0 / 32.0, 0.0), 0.0).rgb, at.b - blue);
}
