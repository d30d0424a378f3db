/*
 * Drifts glyphs around their places by signed noise rather than a sine. ResolveParams packs the
 * settings into an Oscillation, whose At serves here as the noise time.
 */
namespace Halvane;

[GenerateParameters, TypeGroup("Animation", 6), TypeDescription("Smooth hovering drift.")]
public sealed partial class FloatModifier : GlyphParamModifier<Oscillation<float>>
{
    [StateProperty(nameof(MarkParamsDirty)), Parameter, Essential] float amplitude = 2;
    [StateProperty(nameof(MarkParamsDirty)), Parameter, Essential] float frequency = 0.6f;
    [StateProperty(nameof(MarkParamsDirty)), Parameter] float spread = 1.3f;

    protected override string AttributeKey => "float";

    protected override Oscillation<float> ResolveParams(in RangeApplyContext context) =>
        new(Param.Amplitude.Resolve(this, context), Param.Frequency.Resolve(this, context), Param.Spread.Resolve(this, context));

    private protected override void OnGlyph(GlyphoraMeshGenerator generator, int cluster, in Oscillation<float> p, double phase)
    {
        // Spread shifts the time by cluster: with the defaults, cluster 2 at phase 1 reads 0.6 +
        // 2.6 = 3.2.
        var time = (float)p.At(phase, cluster);
        // Two seeds keep the axes independent; with one seed both offsets would be equal and the
        // drift would stay on a diagonal.
        generator.MoveFace(HashNoise.ValueSigned(time, seed: 11) * p.Amplitude, HashNoise.ValueSigned(time, seed: 12) * p.Amplitude);
    }
}
