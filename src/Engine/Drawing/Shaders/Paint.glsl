// The colour of a surface: its own, a gradient's or a picture's. Premultiplied.

uniform sampler2D _HalvaneGradientRamp;         // a row of 256 colours for each gradient
uniform sampler2D _HalvaneColorMatrixAtlas;     // a row of three texels for each colour filter
uniform sampler2D _HalvanePaintTexture;

float Spread(float t, int spread)
{
    if (spread == 1) return fract(t);
    if (spread == 2) return 1.0 - abs(mod(t, 2.0) - 1.0);
    return clamp(t, 0.0, 1.0);
}

vec4 Filtered(vec4 color, int row)
{
    if (row < 0 || color.a <= 0.0) return color;
    vec3 plain = color.rgb / color.a, result;
    for (int i = 0; i < 3; i++)
    {
        vec4 weights = texelFetch(_HalvaneColorMatrixAtlas, ivec2(i, row), 0);
        result[i] = dot(weights.rgb, plain) + weights.a;
    }
    return vec4(clamp(result, 0.0, 1.0) * color.a, color.a);
}

vec4 Paint(vec4 tint)
{
#ifdef STYLES
    int code = int(v_style.y + 0.5), kind = code % 16, spread = code / 16 % 4;
    if (kind == 4 || kind == 5)
    {
        // A single picture ends at its edges, a tiled one goes on.
        vec2 inside = kind == 5 ? vec2(1.0) : step(abs(v_paint - 0.5), vec2(0.5001));
        vec4 texel = texture(_HalvanePaintTexture, kind == 5 ? fract(v_paint) : v_paint) * inside.x * inside.y;
        return Filtered(texel, int(floor(v_style.x + 0.5)) - 1) * tint;
    }
    if (kind >= 1 && kind <= 3)
    {
        vec2 center = v_paint - 0.5;
        float t = kind == 1 ? v_paint.x : kind == 2 ? 2.0 * length(center) : fract(atan(center.y, center.x) / 6.2831853);
        // From the middle of the first colour to the middle of the last, along the middle of the row.
        vec2 place = vec2(Spread(t, spread) * 255.0 + 0.5, v_style.x + 0.5) / vec2(textureSize(_HalvaneGradientRamp, 0));
        vec4 color = textureLod(_HalvaneGradientRamp, place, 0.0);
        return vec4(color.rgb * color.a, color.a) * tint;
    }
#endif
    return tint;
}
