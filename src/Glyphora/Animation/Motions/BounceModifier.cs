/*
 * Lifts glyphs off the baseline during the positive half of a sine and lets them rest for the
 * other half. ResolveParams packs the settings into an Oscillation, and OnGlyph turns its angle
 * into a vertical offset.
 */
namespace Halvane;

[GenerateParameters, TypeGroup("Animation", 4), TypeDescription("Glyphs hop off the baseline.")]
public sealed partial class BounceModifier : GlyphParamModifier<Oscillation<float>>
{
    [StateProperty(nameof(MarkParamsDirty)), Parameter, Essential] float amplitude = 6;
    [StateProperty(nameof(MarkParamsDirty)), Parameter, Essential] float frequency = 2;
    [StateProperty(nameof(MarkParamsDirty)), Parameter] float spread = 0.35f;

    protected override string AttributeKey => "bounce";

    protected override Oscillation<float> ResolveParams(in RangeApplyContext context) =>
        new(Param.Amplitude.Resolve(this, context), Param.Frequency.Resolve(this, context), Param.Spread.Resolve(this, context));

    private protected override void OnGlyph(GlyphoraMeshGenerator generator, int cluster, in Oscillation<float> p, double phase)
    {
        // Cubing keeps the lift low near the baseline and steep higher up: a sine of 0.5 gives
        // 0.125, so 0.75 at amplitude 6.
        if ((float)Math.Sin(p.At(phase, cluster)) is > 0 and var lift) generator.MoveFace(0, lift * lift * lift * p.Amplitude);
    }
}
