/*
 * Throws glyphs into hashed offsets and angles that hold for one step and then jump. The pose
 * depends only on cluster, step and settings, so nothing is stored between frames and the same
 * phase gives the same pose.
 */
namespace Halvane;

[GenerateParameters, TypeGroup("Animation", 5), TypeDescription("Random per-glyph jitter.")]
public sealed partial class ShakeModifier : GlyphParamModifier<ShakeModifier.Params>
{
    [StateProperty(nameof(MarkParamsDirty)), Parameter, Essential] float amplitude = 1.5f;

    /// <summary>In degrees.</summary>
    [StateProperty(nameof(MarkParamsDirty)), Parameter] float angle = 6;

    /// <summary>Jerks in a second.</summary>
    [StateProperty(nameof(MarkParamsDirty)), Parameter, Essential] float rate = 15;

    public readonly record struct Params(float Amplitude, float Angle, float Rate);

    protected override string AttributeKey => "shake";

    protected override Params ResolveParams(in RangeApplyContext context) =>
        new(Param.Amplitude.Resolve(this, context), Param.Angle.Resolve(this, context), Param.Rate.Resolve(this, context));

    private protected override void OnGlyph(GlyphoraMeshGenerator generator, int cluster, in Params p, double phase)
    {
        // At rate 15 a phase of 0.21 gives 3.15, thus step 3. Floor keeps steps equally long below
        // zero, where a cast alone would merge -0.5 into step 0.
        var step = (int)Math.Floor(p.Rate * phase);
        generator.MoveFace(HashNoise.HashSigned(cluster, step, 1) * p.Amplitude, HashNoise.HashSigned(cluster, step, 2) * p.Amplitude);
        // The center is read after the move, so the face turns in its new place.
        if (p.Angle != 0) generator.TurnFace(generator.FaceCenter, HashNoise.HashSigned(cluster, step, 3) * p.Angle);
    }
}
