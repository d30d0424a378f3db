/*
 * Rocks glyphs to and fro about the center of their face. ResolveParams stores the angle as the
 * amplitude of an Oscillation, and OnGlyph multiplies it by a sine, so the turn stays within that
 * many degrees either way.
 */
namespace Halvane;

[GenerateParameters, TypeGroup("Animation", 2), TypeDescription("Glyphs rock around their centers.")]
public sealed partial class WobbleModifier : GlyphParamModifier<Oscillation<float>>
{
    /// <summary>In degrees.</summary>
    [StateProperty(nameof(MarkParamsDirty)), Parameter, Essential] float angle = 8;
    [StateProperty(nameof(MarkParamsDirty)), Parameter, Essential] float frequency = 4;
    /// <summary>
    /// In radians per cluster: at 0.8 the pose repeats after about 7.9 clusters.
    /// </summary>
    [StateProperty(nameof(MarkParamsDirty)), Parameter] float spread = 0.8f;

    protected override string AttributeKey => "wobble";

    protected override Oscillation<float> ResolveParams(in RangeApplyContext context) =>
        new(Param.Angle.Resolve(this, context), Param.Frequency.Resolve(this, context), Param.Spread.Resolve(this, context));

    private protected override void OnGlyph(GlyphoraMeshGenerator generator, int cluster, in Oscillation<float> p, double phase) =>
        generator.TurnFace(generator.FaceCenter, p.Amplitude * (float)Math.Sin(p.At(phase, cluster)));
}
