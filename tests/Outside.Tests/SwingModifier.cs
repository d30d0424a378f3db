/*
 * Resolves an angle for each range and turns its glyphs by that angle times the sine of their
 * phase, so 10 swings between -10 and 10.
 */
using System.Numerics;
using Halvane;

namespace Outside;

/// <summary>A movement: letters swing about their upper edge.</summary>
[GenerateParameters]
public sealed partial class SwingModifier : GlyphParamModifier<float>
{
    [StateProperty(nameof(MarkParamsDirty)), Parameter, Essential] float angle = 10;

    protected override string AttributeKey => "outside.swing";

    protected override float ResolveParams(in RangeApplyContext context) => Param.Angle.Resolve(this, context);

    protected override void OnGlyph(GlyphHandle glyph, in float p, float phase) => glyph.Turn(p * MathF.Sin(phase), new Vector2(0.5f, 1));
}
