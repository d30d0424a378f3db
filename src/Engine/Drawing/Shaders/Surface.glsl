// The shader of texts and their decorations.
#pragma shader Halvane/UI
#pragma tag CanvasGroupAlpha Premultiplied
#pragma keyword HALVANE_TIER_TEXT
#pragma keyword HALVANE_TIER_STYLED_TEXT
#pragma keyword HALVANE_TIER_UNITED_TEXT
#pragma include SurfaceColor.glsl

#pragma fragment
#ifdef LIT
flat in vec3 v_light;
#endif

void main()
{
    vec4 color = SurfaceColor();
#ifdef LIT
    color.rgb *= v_light;
#endif
    Finish(color);
}
