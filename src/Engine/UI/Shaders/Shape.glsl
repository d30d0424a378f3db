#pragma shader UI/Shape
#pragma tag CanvasGroupAlpha Premultiplied
#pragma include CanvasVertex.glsl
#pragma property _MainTexture white

#pragma vertex
out vec2 v_offset;          // from the centre of the shape
out vec2 v_uv;
flat out float v_picture;   // 1 where the texture fills the shape
flat out vec2 v_halfSize;
flat out vec4 v_radii;      // top left, top right, bottom right, bottom left
flat out float v_border;     // below 0: nothing but the border is there
flat out float v_blur;
flat out vec4 v_borderColor;

// The vertex colour's alpha also holds what fades the whole shape; the border's is given as a multiple of it.
void main()
{
    PlaceVertex();
    v_offset = uv0.xy;
    v_uv = uv3.xy;
    v_picture = uv3.z;
    v_halfSize = uv0.zw;
    // Two radii in quarter units share a number.
    v_radii = vec4(mod(uv1.x, 4096.0), floor(uv1.x / 4096.0), mod(uv1.y, 4096.0), floor(uv1.y / 4096.0)) / 4.0;
    v_border = uv1.z;
    v_blur = uv1.w;
    v_borderColor = vec4(uv2.rgb * uv2.a, uv2.a) * color.a;
}

#pragma fragment
uniform sampler2D _MainTexture;

in vec2 v_offset;
in vec2 v_uv;
flat in float v_picture;
flat in vec2 v_halfSize;
flat in vec4 v_radii;
flat in float v_border;
flat in float v_blur;
flat in vec4 v_borderColor;

// Below 0 inside.
float DistanceToEdge()
{
    vec2 radii = v_offset.y > 0.0 ? v_radii.xy : v_radii.wz;
    float radius = v_offset.x > 0.0 ? radii.y : radii.x;
    vec2 corner = abs(v_offset) - v_halfSize + radius;
    return min(max(corner.x, corner.y), 0.0) + length(max(corner, 0.0)) - radius;
}

// Less than half a step of colour, in a pattern: breaks up the bands of shadows and gradients and leaves plain colours as they are.
float Dither()
{
    int x = int(gl_FragCoord.x), y = int(gl_FragCoord.y), diagonal = x ^ y;
    int place = (diagonal & 1) * 8 + (y & 1) * 4 + (diagonal & 2) + (y >> 1 & 1);
    return (float(place) - 7.5) / 16.5 / 255.0;
}

void main()
{
    float edge = DistanceToEdge();
    vec4 fill = vec4(v_color.rgb * v_color.a, v_color.a) * mix(vec4(1.0), texture(_MainTexture, v_uv), v_picture);
    if (v_blur > 0.0)
    {
        // Close to a Gaussian whose deviation is half the blur.
        Finish(fill / (1.0 + exp(3.4 * edge / v_blur)) + Dither() * fill.a);
        return;
    }
    float pixel = max(length(dFdx(v_offset)), length(dFdy(v_offset)));
    if (v_border < 0.0) fill *= clamp((edge - v_border) / pixel + 0.5, 0.0, 1.0);
    else if (v_border > 0.0)
    {
        vec4 border = v_borderColor * clamp((edge + v_border) / pixel + 0.5, 0.0, 1.0);
        fill = border + fill * (1.0 - border.a);
    }
    Finish((fill + Dither() * fill.a) * clamp(0.5 - edge / pixel, 0.0, 1.0));
}
