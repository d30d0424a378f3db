#pragma shader Project/UI/Glare
#pragma tag CanvasGroupAlpha Premultiplied
#pragma include CanvasVertex.glsl
#pragma keyword _GLARE_OVERLAY_ONLY
#pragma keyword _GLARE_USE_TEXTURE
#pragma property _MainTexture white
#pragma property _RectSize 1 1 0 0
#pragma property _GlarePos 0
#pragma property _GlareColor 1 1 1 1
#pragma property _GlareIntensity 1
#pragma property _GlareWidthPx 60
#pragma property _GlareSoftness 0.5
#pragma property _GlareAngle 25
#pragma property _GlareTex white
#pragma property _GlareTexWidthPx 60
#pragma property _GlareFlipX 0
#pragma property _GlareFlipY 0
#pragma property _GlareCorner 0

#pragma vertex
out vec2 v_uv;
out vec2 v_local;   // from the lower left corner

void main()
{
    PlaceVertex();
    v_uv = uv0.xy;
    v_local = uv0.zw;
}

#pragma fragment
uniform sampler2D _MainTexture;
uniform sampler2D _GlareTex;
uniform vec4 _RectSize;
uniform vec4 _GlareColor;
uniform float _GlarePos;
uniform float _GlareIntensity;
uniform float _GlareWidthPx;
uniform float _GlareSoftness;
uniform float _GlareAngle;
uniform float _GlareTexWidthPx;
uniform float _GlareFlipX;
uniform float _GlareFlipY;
uniform float _GlareCorner;

in vec2 v_uv;
in vec2 v_local;

// How bright the glare is here. At the positions 0 and 1 all of it is outside.
float Glare()
{
#ifdef _GLARE_USE_TEXTURE
    float width = _GlareTexWidthPx;
    float lean = 0.0;
#else
    float width = _GlareWidthPx;
    float lean = tan(radians(_GlareAngle));
#endif
    float reach = width * 0.5 + abs(lean) * _RectSize.y * 0.5;
    float middle = mix(-reach, _RectSize.x + reach, _GlarePos);
    float way = v_local.x - (v_local.y - _RectSize.y * 0.5) * lean - middle;
#ifdef _GLARE_USE_TEXTURE
    vec2 uv = vec2(way / width + 0.5, v_local.y / _RectSize.y);
    if (uv.x < 0.0 || uv.x > 1.0) return 0.0;
    return texture(_GlareTex, mix(uv, 1.0 - uv, vec2(_GlareFlipX, _GlareFlipY))).a;
#else
    return 1.0 - smoothstep(width * 0.5 * (1.0 - _GlareSoftness), width * 0.5 + 0.01, abs(way));
#endif
}

// How much of this pixel lies inside the rounded corners.
float Inside()
{
    vec2 corner = abs(v_local - _RectSize.xy * 0.5) - _RectSize.xy * 0.5 + _GlareCorner;
    float distance = length(max(corner, 0.0)) - _GlareCorner;
    return _GlareCorner > 0.0 ? clamp(0.5 - distance / max(fwidth(distance), 0.0001), 0.0, 1.0) : 1.0;
}

void main()
{
    vec4 ground = texture(_MainTexture, v_uv) * vec4(v_color.rgb * v_color.a, v_color.a);
    float share = clamp(Glare() * _GlareColor.a * _GlareIntensity, 0.0, 1.0) * Inside();
    vec4 light = vec4(_GlareColor.rgb, 1.0) * ground.a;
#ifdef _GLARE_OVERLAY_ONLY
    Finish(light * share);
#else
    Finish(mix(ground, light, share));
#endif
}
