// What every shader of the program shares: the matrices of a draw, and clipping to a rectangle.

uniform mat4 _ObjectToWorld;
uniform mat4 _ObjectToClip;

// How much of a point lies inside a rectangle (left, lower, right, upper edge). A soft edge fades over its width, inwards.
float ClipCoverage(vec2 point, vec4 rect, vec2 softness)
{
    vec2 inside = min(point - rect.xy, rect.zw - point);
    vec2 faded = clamp(inside / max(softness, vec2(1e-5)), 0.0, 1.0);
    return faded.x * faded.y;
}
