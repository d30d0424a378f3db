// For shaders that draw glyphs in a way of their own. Include this, and write a fragment stage that hands a premultiplied colour to Finish.
// There, SurfaceColor() is the glyph as the text would draw it; v_local the place in the glyph; GlyphDistance() how far its outline is.
// What the modifier writes into a vertex is CustomUv2() and CustomUv3(). Declare _HalvaneMeshPadding to draw outside the outline.
#pragma tag CanvasGroupAlpha Premultiplied
#define HALVANE_TIER_TEXT 1
#pragma include SurfaceColor.glsl

#pragma fragment
vec4 CustomUv2() { return v_effect; }
vec4 CustomUv3() { return vec4(v_paint, v_style.xy); }

// In em, larger outside. Not for coloured glyphs.
float GlyphDistance() { return 0.5 * (Distance(v_glyph.x, v_local).y - v_glyph.z); }
