// Glyphs drawn from distance fields. A texel holds 0.5 + the distance from the outline in em, larger outside.

uniform sampler2DArray _HalvaneGlyphSdf;
uniform sampler2DArray _HalvaneGlyphMsdf;
uniform sampler2DArray _HalvaneGlyphColor;
uniform sampler2D _HalvaneGlyphTable;       // where each glyph lies in its atlas: scale, offset, layer
uniform sampler2D _HalvaneGlyphUnion;       // for glyphs that melt into their neighbours: who these are
uniform sampler2D _HalvaneDeformTable;
uniform sampler2D _HalvaneDeformNoise;

vec4 Record(sampler2D table, int index)
{
    return texelFetch(table, ivec2(index % 1024, index / 1024), 0);
}

// The distance in halves of an em: with sharp corners, and as the crow flies. One channel has only the latter.
vec2 Distance(float handle, vec2 point)
{
    vec4 place = Record(_HalvaneGlyphTable, int(handle + 0.5));
    vec3 uv = vec3(point * place.x + place.yz, place.w);
    if (v_kind == 0 || v_kind == -1) return vec2(2.0 * textureLod(_HalvaneGlyphSdf, uv, 0.0).r - 1.0);
    vec4 texel = textureLod(_HalvaneGlyphMsdf, uv, 0.0);
    return 2.0 * vec2(max(min(texel.r, texel.g), min(max(texel.r, texel.g), texel.b)), texel.a) - 1.0;
}

#ifdef HALVANE_PIXEL_FONTS
// Whether a square of a pixel font is filled: each has one texel.
float Square(ivec3 at)
{
    if (v_kind == -1) return step(texelFetch(_HalvaneGlyphSdf, at, 0).r, 0.5);
    vec3 texel = texelFetch(_HalvaneGlyphMsdf, at, 0).rgb;
    return step(max(min(texel.r, texel.g), min(max(texel.r, texel.g), texel.b)), 0.5);
}

// Squares keep their corners: they mix only where a pixel lies on both.
float SquareCoverage(vec2 point, float pixel)
{
    vec4 place = Record(_HalvaneGlyphTable, int(v_glyph.x + 0.5));
    float size = float(v_kind == -1 ? textureSize(_HalvaneGlyphSdf, 0).x : textureSize(_HalvaneGlyphMsdf, 0).x);
    vec2 at = (point * place.x + place.yz) * size, seam = floor(at + 0.5);
    vec2 share = clamp((at - seam) / min(pixel * place.x * size, 1.0) + 0.5, 0.0, 1.0);
    ivec3 first = ivec3(ivec2(seam) - 1, int(place.w + 0.5));
    return mix(
        mix(Square(first), Square(first + ivec3(1, 0, 0)), share.x),
        mix(Square(first + ivec3(0, 1, 0)), Square(first + ivec3(1, 1, 0)), share.x), share.y);
}
#endif

// The distance from the outline that a glyph has in common with its neighbours. Where a neighbour is nearer, it is the one that draws.
vec2 UnitedDistance(vec2 point, out bool isOwn)
{
    isOwn = true;
    if (v_glyph.x >= 0.0) return Distance(v_glyph.x, point);
#ifdef UNION
    int record = int(-v_glyph.x - 0.5);
    vec4 head = Record(_HalvaneGlyphUnion, record);
    vec2 own = Distance(head.x, point), nearest = own;
    vec4 region = Record(_HalvaneGlyphUnion, record + 1);
    if (any(lessThan(point, region.xy)) || any(greaterThan(point, region.zw))) return own;
    for (int i = 0; i < int(head.y + 0.5); i++)
    {
        int neighbour = record + 3 + 3 * i;
        vec4 box = Record(_HalvaneGlyphUnion, neighbour);
        if (any(lessThan(point, box.xy)) || any(greaterThan(point, box.zw))) continue;
        vec4 map = Record(_HalvaneGlyphUnion, neighbour + 1);
        vec2 offset = Record(_HalvaneGlyphUnion, neighbour + 2).xy;
        vec2 other = Distance(map.x, point * map.yz + offset);
        nearest = min(nearest, other);
        // Letters on one line are often equally near: then the left one draws.
        bool isLeft = offset.x < 0.0 || offset.x == 0.0 && offset.y < 0.0;
        if (isLeft ? other.x < own.x - 1e-4 : own.x >= other.x - 1e-4) isOwn = false;
    }
    return nearest;
#else
    return vec2(1.0);
#endif
}

// How much of a pixel lies below an edge that may be soft on both sides.
float Below(float edge, float distance, float softness, float pixel)
{
    if (softness <= pixel) return clamp(0.5 + (edge - distance) / pixel, 0.0, 1.0);
    return 1.0 - smoothstep(edge - softness, edge + softness, distance);
}

float GlyphCoverage(float pixel)
{
    vec2 point = v_local;
#ifdef DEFORM
    if (v_style.z >= 0.0)
    {
        // How far the outline moves, noise cells in a glyph height, and where in the noise this is.
        vec4 deform = texelFetch(_HalvaneDeformTable, ivec2(0, int(v_style.z + 0.5)), 0);
        point += deform.x * (2.0 * textureLod(_HalvaneDeformNoise, (point + deform.zw) * deform.y / 64.0, 0.0).rg - 1.0);
    }
#endif
#ifdef HALVANE_PIXEL_FONTS
    bool isPlain = v_glyph.z == 0.0;
#ifdef STYLES
    isPlain = isPlain && v_effect == vec4(0.0);
#endif
    if (v_kind < 0 && v_glyph.x >= 0.0 && isPlain) return SquareCoverage(point, pixel);
#endif
    pixel *= 2.0 * v_glyph.y;
    bool isOwn;
    vec2 field = UnitedDistance(point, isOwn), distances = field - v_glyph.z;
    if (!isOwn) return 0.0;
#ifdef STYLES
    int code = int(v_effect.x + 0.5), mode = code % 4;
    // Half an em from the outline the field ends, and says nothing of what lies beyond.
    if (mode != 3 && field.y > 0.995) return 0.0;
    float corner = float(code / 4) / 4.0, softness = v_effect.w;
    // Corners are round, or sharp up to so many times the distance.
    float distance = corner > 0.0 && corner < 1.0 ? distances.y : distances.x;
    if (corner >= 1.0) distance = sign(distance) * max(abs(distance), abs(distances.y) / corner);
    if (mode == 1)
    {
        // Behind the fill a stroke reaches inwards without end, so that no gap shows between the two.
        float halfWidth = abs(v_effect.y), inner = (v_effect.z - 1.0) * halfWidth, outer = (v_effect.z + 1.0) * halfWidth;
        float hole = v_effect.y < 0.0 ? 0.0 : Below(inner, distance, softness, pixel);
        return max(Below(outer, distance, softness, pixel) - hole, 0.0);
    }
    if (mode == 3)
    {
        // The glyph again, moved: what it leaves uncovered lies in the shadow. Beyond the field the distance just goes on growing.
        vec2 moved = point - v_effect.yz / v_glyph.y, known = clamp(moved, vec2(-0.05), vec2(v_glyph.w, 1.0) + 0.05);
        float beyond = 2.0 * v_glyph.y * length(moved - known);
        float lit = Below(0.0, UnitedDistance(known, isOwn).y - v_glyph.z + beyond, softness, pixel);
        return Below(0.0, distances.x, 0.0, pixel) * (1.0 - lit);
    }
    return Below(v_effect.y, distance, softness, pixel);
#else
    return Below(0.0, distances.x, 0.0, pixel);
#endif
}
