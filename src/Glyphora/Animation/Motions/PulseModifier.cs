/*
 * Scales glyphs evenly on both axes about the center of their face, following a sine.
 * ResolveParams puts the amount into the amplitude of an Oscillation, and OnGlyph adds the swing
 * to a scale of 1.
 */
namespace Halvane;

[GenerateParameters, TypeGroup("Animation", 3), TypeDescription("Glyphs pulse in scale.")]
public sealed partial class PulseModifier : GlyphParamModifier<Oscillation<float>>
{
    /// <summary>As a share of their size.</summary>
    [StateProperty(nameof(MarkParamsDirty)), Parameter, Essential] float amount = 0.15f;
    /// <summary>
    /// In radians a second: 3 makes a full pulse last 2π / 3, about 2.1 seconds.
    /// </summary>
    [StateProperty(nameof(MarkParamsDirty)), Parameter, Essential] float frequency = 3;
    [StateProperty(nameof(MarkParamsDirty)), Parameter] float spread = 0.3f;

    protected override string AttributeKey => "pulse";

    protected override Oscillation<float> ResolveParams(in RangeApplyContext context) =>
        new(Param.Amount.Resolve(this, context), Param.Frequency.Resolve(this, context), Param.Spread.Resolve(this, context));

    private protected override void OnGlyph(GlyphoraMeshGenerator generator, int cluster, in Oscillation<float> p, double phase)
    {
        // An amount of 0.15 runs the scale from 0.85 to 1.15.
        var (centre, scale) = (generator.FaceCenter, 1 + p.Amplitude * (float)Math.Sin(p.At(phase, cluster)));
        Glyphora.Glyph.Scale(generator.Vertices, generator.faceBaseIdx, centre.X, centre.Y, scale, scale);
    }
}
