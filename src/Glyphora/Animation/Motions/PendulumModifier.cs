/*
 * Swings glyphs by a sine-driven angle about a pivot at the middle of their top edge. OnGlyph
 * finds that pivot from the face as it stands, so earlier moves of the quad are carried along.
 */
namespace Halvane;

[GenerateParameters, TypeGroup("Animation", 7), TypeDescription("Glyphs swing from their top edge.")]
public sealed partial class PendulumModifier : GlyphParamModifier<Oscillation<float>>
{
    /// <summary>In degrees.</summary>
    [StateProperty(nameof(MarkParamsDirty)), Parameter, Essential] float angle = 15;
    [StateProperty(nameof(MarkParamsDirty)), Parameter, Essential] float frequency = 2;
    [StateProperty(nameof(MarkParamsDirty)), Parameter] float spread = 0.5f;

    protected override string AttributeKey => "pendulum";

    protected override Oscillation<float> ResolveParams(in RangeApplyContext context) =>
        new(Param.Angle.Resolve(this, context), Param.Frequency.Resolve(this, context), Param.Spread.Resolve(this, context));

    private protected override void OnGlyph(GlyphoraMeshGenerator generator, int cluster, in Oscillation<float> p, double phase)
    {
        // Corners 1 and 2 of a quad are its upper ones.
        var (left, right) = (generator.Vertices[generator.faceBaseIdx + 1], generator.Vertices[generator.faceBaseIdx + 2]);
        // If the top edge is already tilted, the pivot is level with its higher end: tops at 10
        // and 12 give 12.
        generator.TurnFace(new((left.X + right.X) / 2, Math.Max(left.Y, right.Y)), p.Amplitude * (float)Math.Sin(p.At(phase, cluster)));
    }
}
