using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

/// <summary>Glyphs keep their places along the line: they are only raised and turned.</summary>
[GenerateParameters]
[TypeGroup("Layout", 2), TypeDescription("Bends the baseline into an authored curve.")]
public sealed partial class CurveModifier : BaselineCurveModifier<float, CurveModifier.Bend>
{
    const float SlopeStep = 1f / 512;

    /// <summary>
    /// What the full height of the curve is worth, in pixels. Negative bends the text the other way, 0 leaves it straight.
    /// </summary>
    [StateProperty(nameof(MarkMeshDirty)), Parameter, Essential] float height = 40;

    /// <summary>Shape the baseline takes across the range, from its start to its end.</summary>
    [StateProperty(nameof(MarkMeshDirty))] Ease curve = EaseProfiles.Bulge;

    public readonly record struct Bend(float OriginX, float Width, float Height);

    /// <summary>The box of the curve on the last range of the last mesh; empty when nothing is bent.</summary>
    public Rect Frame { get; private set; }

    protected override string AttributeKey => "curve";

    protected override float ResolveShape(in RangeApplyContext context) => Param.Height.Resolve(this, context);
    protected override bool Bends(in float shape) => shape != 0;
    protected override void BeginPrepare() => Frame = default;
    protected override Bend AddLine(float top) => new(Frame.X, Frame.Width, Frame.Height);

    protected override bool BeginRange(in float shape, in BaselineExtent extent)
    {
        Frame = new(extent.MinX, extent.FirstBaseline, extent.Width, shape);
        return true;
    }

    protected override (Vector2 Position, Vector2 Tangent) Place(in Bend line, float x, float baselineY)
    {
        var t = (x - line.OriginX) / line.Width;
        var (here, next) = (curve.Evaluate(t) * line.Height, curve.Evaluate(t + SlopeStep) * line.Height);
        return (new(x, baselineY + here), Vector2.Normalize(new(SlopeStep * line.Width, next - here)));
    }
}
