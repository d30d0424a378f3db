/*
 * Turns glyphs steadily about their face centers. The amplitude is a fixed 360 degrees, so the
 * Oscillation counts turns instead of radians.
 */
namespace Halvane;

[GenerateParameters, TypeGroup("Animation", 8), TypeDescription("Glyphs rotate around their centers.")]
public sealed partial class SpinModifier : GlyphParamModifier<Oscillation<float>>
{
    const float FullTurn = 360;

    // In full turns.
    [StateProperty(nameof(MarkParamsDirty)), Parameter, Essential] float frequency = 0.5f;
    /// <summary>
    /// Also in turns: 0.1 puts a cluster 36 degrees ahead of the one before it.
    /// </summary>
    [StateProperty(nameof(MarkParamsDirty)), Parameter, Essential] float spread = 0.1f;

    protected override string AttributeKey => "spin";

    protected override Oscillation<float> ResolveParams(in RangeApplyContext context) =>
        new(FullTurn, Param.Frequency.Resolve(this, context), Param.Spread.Resolve(this, context));

    /// <summary>
    /// Whole turns are dropped while still in double, which keeps the float angle precise: 2.25
    /// turns leave 0.25, or 90 degrees.
    /// </summary>
    private protected override void OnGlyph(GlyphoraMeshGenerator generator, int cluster, in Oscillation<float> p, double phase) =>
        generator.TurnFace(generator.FaceCenter, p.Amplitude * (float)(p.At(phase, cluster) % 1));
}
