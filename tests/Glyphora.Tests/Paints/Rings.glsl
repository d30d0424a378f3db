// Rings around a glyph, in the colour that the modifier gives.
#pragma shader Tests/Rings
#pragma property _HalvaneMeshPadding 0.2
#pragma include CustomText.glsl

#pragma fragment
void main()
{
    float distance = GlyphDistance();
    vec4 glyph = SurfaceColor();
    Finish(glyph + (1.0 - glyph.a) * CustomUv2() * step(distance, 0.1) * (0.5 - 0.5 * cos(distance * 125.66)));
}
