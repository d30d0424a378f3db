using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

/// <summary>Draws slices behind each glyph, each a step further along an offset.</summary>
[GenerateParameters]
[TypeGroup("Appearance", 6), TypeColor("#FFA05A"), TypeDescription("Adds a 3D extrude effect behind the text.")]
public partial class ExtrudeModifier : EffectModifier, IModifierCommitChanges
{
    /// <summary>How far the deepest slice lies from its glyph, in em.</summary>
    [StateProperty(nameof(MarkMeshDirty)), Parameter, Essential] Vector2 offset = new(0.3f, -0.3f);

    /// <summary>Colour of the slice nearest the face; deeper slices blend toward the far colour.</summary>
    [StateProperty(nameof(MarkMeshDirty)), Parameter, Essential] Color32 nearColor = TextPaint.White;

    [StateProperty(nameof(MarkMeshDirty)), Parameter, Essential] Color32 farColor = new(0, 0, 0);

    /// <summary>Outward thickening of every slice.</summary>
    [StateProperty(nameof(MarkMeshDirty)), Parameter] float dilate;

    /// <summary>Edge softness of every slice; 0 keeps the edge crisp.</summary>
    [StateProperty(nameof(MarkMeshDirty)), Parameter] float softness;

    /// <summary>More slices give a smoother extrusion, and each costs a quad for each glyph.</summary>
    [NumberStateProperty(nameof(MarkMeshDirty), Min = 1)] int steps = 10;

    /// <summary>Alternates the near and far colours per step instead of blending, for a faceted bevel. Doubles the slice count.</summary>
    [StateProperty(nameof(MarkMeshDirty))] bool bevel;

    /// <summary>Reads offset, dilate and softness as fixed pixels, so the extrusion keeps its on-screen size at any font size.</summary>
    [StateProperty(nameof(MarkMeshDirty))] bool fixedPixelSize;

    PooledBuffer<(TextRange Range, Extrusion Look, bool ColorGlyphs)> ranges;
    PooledBuffer<(int Face, Extrusion Look, float Expansion, int Sequence)> glyphs;

    /// <summary>In the world, the slices go the same way however the text is turned.</summary>
    Quaternion inverseRotation = Quaternion.Identity;

    GlyphoraBase? followed;

    readonly record struct Extrusion(Vector2 Offset, Color32 Near, Color32 Far, float Dilate, float Softness, LayerBlend Blend);

    public override bool RendersBehindFill => true;
    public GlyphoraCommitChanges CommitChanges => GlyphoraCommitChanges.Appearance;

    protected internal override void PrepareForParallel() => inverseRotation = MeasureInverseRotation();

    protected override void OnEnable()
    {
        ranges.FakeClear();
        base.OnEnable();
        if (Owner is not { IsWorldSpace: true }) return;
        followed = Owner;
        followed.FrameUpdated += FollowRotation;
    }

    protected override void OnDisable()
    {
        if (EngineObject.Exists(followed)) followed.FrameUpdated -= FollowRotation;
        followed = null;
        base.OnDisable();
    }

    protected override void OnDestroy()
    {
        ranges.Return();
        glyphs.Return();
        base.OnDestroy();
    }

    void FollowRotation()
    {
        if (ranges.count > 0 && MeasureInverseRotation() != inverseRotation) MarkMeshDirty(default);
    }

    Quaternion MeasureInverseRotation() =>
        Owner is { IsWorldSpace: true } text && Matrix4x4.Decompose(text.Node.LocalToWorld, out _, out var rotation, out _)
            ? Quaternion.Inverse(rotation)
            : Quaternion.Identity;

    protected override void BeforeApply() => ranges.FakeClear();
    protected override void ResetOwnRequests() => glyphs.FakeClear();

    protected override void OnApply(in RangeApplyContext context)
    {
        var look = new Extrusion(
            Param.Offset.Resolve(this, context), Param.NearColor.Resolve(this, context), Param.FarColor.Resolve(this, context),
            Param.Dilate.Resolve(this, context), Param.Softness.Resolve(this, context), ResolveBlend(context));
        var (range, colorGlyphs) = (context.Segment.Range, ResolveColorGlyphs(context) == ColorGlyphPolicy.Apply);
        ranges.Add((range, look, colorGlyphs));
        if (!colorGlyphs) return;
        var reach = fixedPixelSize ? (look.Dilate + look.Softness) / Math.Max(Owner!.FontSize, 0.001f) : look.Dilate / 2 + look.Softness;
        RequestColorGlyphField(range.start, range.End, reach);
    }

    protected override void OnGlyphEffect()
    {
        var isColorGlyph = Generator.font!.IsColor;
        if (isColorGlyph && !Generator.hasCurrentColorField) return;
        foreach (var (range, look, colorGlyphs) in ranges.Span)
        {
            if (!range.Contains(Generator.currentCluster) || isColorGlyph && !colorGlyphs) continue;
            AddGlyph(Generator, look);
            return;
        }
    }

    void AddGlyph(GlyphoraMeshGenerator generator, Extrusion look)
    {
        var (face, pixelsPerEm) = (generator.faceBaseIdx, generator.fontMetricFactor * generator.currentGlyphScale);
        var height = generator.FaceGlyphH(face);
        if (height < 1e-6f) return;

        look = fixedPixelSize
            ? look with { Dilate = 2 * look.Dilate / pixelsPerEm, Softness = look.Softness / pixelsPerEm }
            : look with { Offset = look.Offset * pixelsPerEm };
        look = look with { Offset = Vector2.Transform(look.Offset, inverseRotation) };
        // Where the glyph's distance field ends, there would be a hard rim.
        var most = Math.Max(PaintLayerModifier.MostReach - generator.Uvs1[face].Y - 2 * height * generator.currentBend, 0);
        if (look.Dilate + look.Softness is var reach && reach > most)
            look = look with { Dilate = look.Dilate * most / reach, Softness = look.Softness * most / reach };
        if (generator.filters.ResolveIndex(generator.currentCluster, GlyphSequence) is not 0 and var filter)
        {
            var matrix = generator.filters.GetMatrix(filter);
            look = look with { Near = matrix.Transform(look.Near), Far = matrix.Transform(look.Far) };
        }
        glyphs.Add((face, look, generator.ReserveReach(face, 0.5f / height, (look.Softness + look.Dilate / 2) / height, raise: true), CurrentSequence));
    }

    /// <summary>Slice by slice, the deepest first, so that no glyph's side covers a nearer slice of its neighbour.</summary>
    protected override void OnFlush()
    {
        var generator = Generator;
        for (var slice = 0; slice < (bevel ? 2 * steps : steps); slice++)
            foreach (var (face, look, expansion, sequence) in glyphs.Span)
            {
                var (color, share) = Slice(look, slice);
                var quad = ReserveQuad(generator, face, sequence, look.Blend);
                CoverageQuadOps.Write(generator, quad, face, new(TextPaint.Solid(color)), new(CoverageMode.Fill, Softness: look.Softness));
                foreach (ref var uv in generator.Uvs1.AsSpan(quad, 4)) uv.Y += look.Dilate;
                generator.OffsetQuad(quad, look.Offset.X * share.X, look.Offset.Y * share.Y);
                generator.ExpandQuad(quad, expansion);
            }
    }

    /// <summary>Its colour, and how much of the offset it goes.</summary>
    (Color32 Color, Vector2 Share) Slice(in Extrusion look, int index)
    {
        var step = steps - (bevel ? index / 2 : index);
        var (depth, before) = ((float)step / steps, (step - 1f) / steps);
        if (!bevel) return (Color32.Lerp(look.Near, look.Far, depth), new(depth));
        return index % 2 == 0 ? (look.Near, new(before, depth)) : (look.Far, new(depth, before));
    }

    /// <summary>Never asked for: <see cref="OnFlush"/> makes the copies in an order of its own.</summary>
    protected override void OnEmitQuad(int sourceBaseIdx, int destBaseIdx, int payload) { }
}
