#pragma shader Halvane/UI
#pragma tag CanvasGroupAlpha Premultiplied
#pragma keyword CLIP_RECT
#pragma keyword ALPHA_CLIP
#pragma property _MainTexture white
#pragma property _Color 1 1 1 1
#pragma property _ClipRect 0 0 0 0
#pragma property _UIMaskSoftnessX 0
#pragma property _UIMaskSoftnessY 0
#pragma include Draw.glsl

uniform vec4 _Color;

#pragma vertex
layout(location = 0) in vec3 position;
layout(location = 3) in vec4 color;
layout(location = 4) in vec4 uv0;

out vec4 v_color;
out vec2 v_uv;
out vec2 v_point;

void main()
{
    gl_Position = _ObjectToClip * vec4(position, 1.0);
    v_color = color * _Color;
    v_uv = uv0.xy;
    v_point = (_ObjectToWorld * vec4(position, 1.0)).xy;
}

#pragma fragment
uniform sampler2D _MainTexture;
uniform vec4 _ClipRect;
uniform float _UIMaskSoftnessX;
uniform float _UIMaskSoftnessY;

in vec4 v_color;
in vec2 v_uv;
in vec2 v_point;
out vec4 result;

void main()
{
    result = texture(_MainTexture, v_uv) * vec4(v_color.rgb * v_color.a, v_color.a);
#ifdef CLIP_RECT
    result *= ClipCoverage(v_point, _ClipRect, vec2(_UIMaskSoftnessX, _UIMaskSoftnessY));
#endif
#ifdef ALPHA_CLIP
    if (result.a < 0.001) discard;
#endif
}
