// Everything that texts, decorations and inline pictures put on a canvas. What a vertex belongs to lies in the whole part of half its
// uv1.w: 0 a glyph of the distance field atlas, 1 of the multi-channel one, 2 a coloured glyph, 3 a shape, 4 and 5 a picture;
// below 0, in the same order, glyphs of pixel fonts.
#pragma keyword HALVANE_PIXEL_FONTS
#pragma property _MainTexture white
#pragma property _SrcBlend 1
#pragma property _DstBlend 10
#pragma include CanvasVertex.glsl

// The tiers leave out what their meshes never hold.
#if !defined(HALVANE_TIER_TEXT)
#define STYLES 1
#if !defined(HALVANE_TIER_STYLED_TEXT)
#define UNION 1
#if !defined(HALVANE_TIER_UNITED_TEXT)
#define DEFORM 1
#endif
#endif
#endif

#pragma vertex
layout(location = 2) in vec4 tangent;

#ifdef LIT
layout(location = 1) in vec3 normal;
uniform vec4 _LightDirection;
uniform vec4 _LightColor;
uniform vec4 _AmbientLight;
flat out vec3 v_light;
#endif

out vec2 v_local;           // in a glyph: from its lower left corner, in glyph heights
out vec2 v_paint;
out float v_coverage;       // of flat shapes, by vertex
flat out int v_kind;
flat out vec4 v_glyph;      // place in the glyph table, height in em, boldness, width in glyph heights
flat out vec4 v_effect;     // mode and corner, two distances, softness
flat out vec4 v_style;      // row and code of the paint, deformation, corners of a shape
flat out vec2 v_halfSize;

void main()
{
    PlaceVertex();
    v_local = uv0.xy;
    v_paint = uv3.xy;
    v_coverage = uv2.y;
    v_kind = int(floor(uv1.w / 2.0));
    float deform = floor(uv1.x / 1024.0);
    v_glyph = vec4(uv0.z, uv0.w, uv1.y, uv1.x - deform * 1024.0);
    v_effect = uv2;
    v_style = vec4(uv3.z, uv3.w, deform - 1.0, tangent.w);
    v_halfSize = uv0.zw;
#ifdef LIT
    v_light = _AmbientLight.rgb + _LightColor.rgb * max(-dot(normal, _LightDirection.xyz), 0.0);
#endif
}

#pragma fragment
in vec2 v_local;
in vec2 v_paint;
in float v_coverage;
flat in int v_kind;
flat in vec4 v_glyph;
flat in vec4 v_effect;
flat in vec4 v_style;
flat in vec2 v_halfSize;

uniform sampler2D _MainTexture;

#pragma include Paint.glsl
#pragma include Glyph.glsl
#pragma include RoundedBox.glsl

// What is drawn here, premultiplied.
vec4 SurfaceColor()
{
    // Before any branch: what a pixel measures here.
    vec2 across = dFdx(v_local), along = dFdy(v_local);
    float pixel = max(sqrt(0.5 * (dot(across, across) + dot(along, along))), 1e-7);
    vec4 tint = vec4(v_color.rgb * v_color.a, v_color.a);

    if (v_kind < 2) return Paint(tint) * GlyphCoverage(pixel);
    if (v_kind == 3) return Paint(tint) * (v_effect.x > 5.5 ? v_coverage : BoxCoverage(v_local, v_halfSize, v_style.w, pixel));
    if (v_kind > 3) return texture(_MainTexture, v_local) * tint;

    vec4 picture = texture(_HalvaneGlyphColor, vec3(v_local, v_glyph.x));
#ifdef STYLES
    picture = Filtered(picture, int(v_style.x + 0.5) - 1);
#endif
    return picture * tint;
}
