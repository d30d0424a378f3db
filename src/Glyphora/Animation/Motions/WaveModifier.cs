/*
 * Moves glyphs along an ellipse whose radii are the two components of the amplitude. OnGlyph takes
 * one angle from the Oscillation and uses its cosine for x and its sine for y.
 */
using System.Numerics;

namespace Halvane;

[GenerateParameters, TypeGroup("Animation", 1), TypeDescription("Sine wave along the text: one axis waves, two orbit.")]
public sealed partial class WaveModifier : GlyphParamModifier<Oscillation<Vector2>>
{
    /// <summary>
    /// A component of 0 stills its axis: (0, 3) moves glyphs only up and down, by 3 either way.
    /// </summary>
    [StateProperty(nameof(MarkParamsDirty)), Parameter, Essential] Vector2 amplitude = new(0, 3);
    [StateProperty(nameof(MarkParamsDirty)), Parameter, Essential] float frequency = 3;
    /// <summary>
    /// In radians per cluster: at 0.5 a full wave spans 2π / 0.5, about 12.6 clusters.
    /// </summary>
    [StateProperty(nameof(MarkParamsDirty)), Parameter] float spread = 0.5f;

    protected override string AttributeKey => "wave";

    protected override Oscillation<Vector2> ResolveParams(in RangeApplyContext context) =>
        new(Param.Amplitude.Resolve(this, context), Param.Frequency.Resolve(this, context), Param.Spread.Resolve(this, context));

    private protected override void OnGlyph(GlyphoraMeshGenerator generator, int cluster, in Oscillation<Vector2> p, double phase)
    {
        var (sin, cos) = Math.SinCos(p.At(phase, cluster));
        generator.MoveFace(p.Amplitude.X * (float)cos, p.Amplitude.Y * (float)sin);
    }
}
