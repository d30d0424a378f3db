// Boxes with round corners.

uniform sampler2D _HalvaneShapeVertices;

// The radii: top left, top right, lower right, lower left. Either one radius with a bit for each corner, or a row of the table.
vec4 CornerRadii(float lane)
{
    if (lane < 0.5) return vec4(0.0);
    if (lane < 4194304.0) return texelFetch(_HalvaneShapeVertices, ivec2(0, int(lane + 0.5) - 1), 0);
    int bits = int(lane - 4194304.0 + 0.5);
    return vec4((bits & 1) != 0, (bits & 2) != 0, (bits & 4) != 0, (bits & 8) != 0) * float(bits / 16) / 16.0;
}

float BoxCoverage(vec2 point, vec2 halfSize, float lane, float pixel)
{
    vec4 radii = CornerRadii(lane);
    vec2 side = point.y > 0.0 ? radii.xy : radii.wz;
    float radius = point.x > 0.0 ? side.y : side.x;
    vec2 corner = abs(point) - halfSize + radius;
    float distance = min(max(corner.x, corner.y), 0.0) + length(max(corner, 0.0)) - radius;
    return clamp(0.5 - distance / pixel, 0.0, 1.0);
}
