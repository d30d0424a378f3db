// What the shaders of a canvas share. Vertices arrive in the space of the root canvas, in which the clip rectangle lies too.
#pragma keyword ALPHA_CLIP
#pragma keyword OPAQUE
#pragma property _Color 1 1 1 1
#pragma property _ClipRect -1e10 -1e10 1e10 1e10
#pragma property _UIMaskSoftnessX 0
#pragma property _UIMaskSoftnessY 0
#pragma include Draw.glsl

#ifdef VERTEX
uniform vec4 _Color;

layout(location = 0) in vec3 position;
layout(location = 3) in vec4 color;
layout(location = 4) in vec4 uv0;
layout(location = 5) in vec4 uv1;
layout(location = 6) in vec4 uv2;
layout(location = 7) in vec4 uv3;

out vec4 v_color;
out vec2 v_point;

void PlaceVertex()
{
    gl_Position = _ObjectToClip * vec4(position, 1.0);
    v_color = color * _Color;
    v_point = position.xy;
}
#else
uniform vec4 _ClipRect;
uniform float _UIMaskSoftnessX;
uniform float _UIMaskSoftnessY;

in vec4 v_color;
in vec2 v_point;
out vec4 result;

// Takes a premultiplied colour.
void Finish(vec4 color)
{
    result = color * ClipCoverage(v_point, _ClipRect, vec2(_UIMaskSoftnessX, _UIMaskSoftnessY));
#ifdef OPAQUE
    result = vec4(result.rgb / max(result.a, 1e-4), 1.0);
#endif
#ifdef ALPHA_CLIP
    if (result.a < 0.001) discard;
#endif
}
#endif
