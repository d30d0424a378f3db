using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

/// <summary>
/// Draws one layer of paint for each glyph of its ranges: a colour, a gradient or a texture, on the glyph's own face or on a copy of it. A
/// range's parameters begin with the paint, which may be left out; those of the derived class follow, then these.
/// </summary>
[GenerateParameters]
public abstract partial class PaintLayerModifier : EffectModifier, ILayer, IHasPaintProvider, IModifierCommitChanges
{
    /// <summary>Source of named paint swatches for the paint parameter.</summary>
    [StateProperty(nameof(ApplyProviderChange)), StateLink(nameof(OnProviderStateChanged)), TypeSelector] IPaintProvider? provider;

    // How a gradient or a texture lies on the text. Inherit and NaN use the swatch's value.
    [StateProperty(nameof(MarkMeshDirty)), Parameter, Inheritable] PaintMapping mapping;
    [StateProperty(nameof(MarkMeshDirty)), Parameter, Inheritable] PaintProjectionKind shape = PaintProjectionKind.Inherit;
    [StateProperty(nameof(MarkMeshDirty)), Parameter, Inheritable] PaintFit fit = PaintFit.Inherit;
    [StateProperty(nameof(MarkMeshDirty)), Parameter, Inheritable] float angle = float.NaN;
    [StateProperty(nameof(MarkMeshDirty)), Parameter, Inheritable(1)] float scale = float.NaN;
    [StateProperty(nameof(MarkMeshDirty)), Parameter, Inheritable] Vector2 paintOffset = new(float.NaN);

    /// <summary>Single-channel SDF fonts draw Sharp as Round.</summary>
    [StateProperty(nameof(MarkMeshDirty)), Parameter] CornerStyle corners;

    /// <summary>Longest mitre a Sharp corner may grow, from 1 to 8 times the edge width.</summary>
    [StateProperty(nameof(MarkMeshDirty)), Parameter] float miterLimit = 2;

    /// <summary>Colour multiplied with the solid, gradient, or texture paint.</summary>
    [StateProperty(nameof(MarkMeshDirty)), Parameter] Color32 tint = TextPaint.White;

    /// <summary>In halves of an em, where the fields end; the last pixel is left to smooth the edge.</summary>
    internal const float MostReach = 0.96f;

    readonly PaintEmitter emitter = new();
    readonly InnermostRanges winners = new();
    readonly PaintFrames frames = new();
    PooledBuffer<LayerRange> ranges;
    PooledBuffer<LayerEmit> pending;

    public enum CornerStyle : byte { Round, Sharp }

    /// <summary>
    /// The shape of a layer on one range: see <see cref="LayerCoverage"/>. What is not in pixels goes there as the bare number.
    /// </summary>
    protected record struct LayerGeometry(UnitValue P0 = default, UnitValue P1 = default, UnitValue Softness = default, UnitVector2 Offset = default);

    record struct LayerRange(TextRange Range, PlacedPaint Paint, LayerGeometry Geometry, float Corner, bool ColorGlyphs);

    /// <summary>One glyph's layer, with all that the generator knows only while it is at the glyph.</summary>
    readonly record struct LayerEmit(int Face, int Range, int Sequence, LayerBlend Blend, float PixelsPerEm, LayerCoverage Coverage, float Expansion, int Filter);

    public IPaintProvider? PaintProvider => provider;
    public GlyphoraCommitChanges CommitChanges => GlyphoraCommitChanges.Appearance;

    /// <summary>For ranges that name no paint.</summary>
    protected abstract PaintRef PaintField { get; }

    /// <summary>When <see cref="PaintField"/> names none either.</summary>
    protected virtual Color32 DefaultPaintColor => TextPaint.White;

    protected abstract CoverageMode CoverageModeValue { get; }

    /// <summary>The layer is painted on the glyph's own face.</summary>
    protected virtual bool ClaimsBase => false;

    /// <summary>Reads the parameters of the derived class.</summary>
    protected abstract LayerGeometry ParseExtra(ref ParameterReader reader, in RangeApplyContext context);

    /// <summary>Whatever isn't in pixels counts in em.</summary>
    private protected override bool TakesChanges => false;

    internal override int PlaceOfToken(int place, in ModifierParameters parameters)
    {
        var reader = parameters.GetReader();
        return PaintResolver.PassLeading(ref reader, provider) ? place : place - 1;
    }

    protected internal override void PrepareForParallel() => emitter.Resolver.PrepareForParallel(provider);
    protected override void OnOwnerReleased() => emitter.Resolver.ReleaseSource();

    protected override void OnEnable()
    {
        base.OnEnable();
        ranges.Clear();
        winners.Reset(0);
        emitter.Attach(this, provider);
        Owner!.BeforeGenerateMesh.Subscribe(RebuildPaintFrames);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        emitter.Detach();
        Owner!.BeforeGenerateMesh.Unsubscribe(RebuildPaintFrames);
    }

    protected override void OnDestroy()
    {
        ranges.Return();
        pending.Return();
        winners.Return();
        emitter.Return();
        base.OnDestroy();
    }

    protected override void BeforeApply()
    {
        ranges.Clear();
        winners.Reset(Buffers!.codepoints.count);
        emitter.Resolver.ResetResolution();
    }

    protected override void OnApply(in RangeApplyContext context)
    {
        var reader = context.Parameters.GetReader();
        if (!emitter.Resolver.TryResolveLeading(ref reader, PaintField, out var paint, out var rampRow))
            paint = TextPaint.Solid(DefaultPaintColor);
        var geometry = ParseExtra(ref reader, context);
        paint.ApplyProjection(
            Param.Mapping.ResolveNext(ref reader, this, context), Param.Shape.ResolveNext(ref reader, this, context),
            Param.Fit.ResolveNext(ref reader, this, context), Param.Angle.ResolveNext(ref reader, this, context),
            Param.Scale.ResolveNext(ref reader, this, context), Param.PaintOffset.ResolveNext(ref reader, this, context));
        var isSharp = Param.Corners.ResolveNext(ref reader, this, context) == CornerStyle.Sharp;
        var miter = Math.Clamp(Param.MiterLimit.ResolveNext(ref reader, this, context), 1, 8);
        paint.ApplyTint(Param.Tint.ResolveNext(ref reader, this, context));
        paint.blend = ResolveBlend(ref reader, context, paint.blend);
        paint.projection.spread = ResolveSpread(ref reader, context, paint.projection.spread);
        var colorGlyphs = ResolveColorGlyphs(ref reader, context) == ColorGlyphPolicy.Apply;

        var range = context.Segment.Range;
        var layer = new LayerRange(range, new(paint, rampRow), geometry, isSharp ? miter : HalvaneCore.RoundGlyphCorners, colorGlyphs);
        ranges.Add(layer);
        winners.Add(range);
        if (colorGlyphs && IsShown(layer)) RequestColorGlyphField(range.start, range.End, CoverageOf(layer, Owner!.FontSize, MostReach).Outward / 2);
    }

    bool ILayer.ClaimsFillOf(int cluster) => ClaimsBase && IsInitialized && winners[cluster] >= 0 && !Generator.suppressInheritedFill;

    /// <summary>A transparent fill still does something: it hides the glyph.</summary>
    bool IsShown(in LayerRange layer) => ClaimsBase || layer.Paint.paint.color.A != 0;

    /// <summary>A wide effect ends where the glyphs' distance fields do.</summary>
    LayerCoverage CoverageOf(in LayerRange layer, float pixelsPerEm, float mostReach)
    {
        var (p0, p1, softness, _) = layer.Geometry;
        var emPerPixel = pixelsPerEm > 1e-9f ? 1 / pixelsPerEm : 0;
        var isShift = CoverageModeValue >= CoverageMode.InnerShadow;
        var wanted = new LayerCoverage(CoverageModeValue, Convert(p0, isShift ? 1 : 2), Convert(p1, 1), Convert(softness, 2), layer.Corner);
        // A layer may also be thinner than its glyph: then nothing reaches outward.
        if (!(wanted.Outward > mostReach)) return wanted;
        var most = mostReach / wanted.Outward;
        return wanted with { P0 = most * wanted.P0, Softness = most * wanted.Softness };

        float Convert(UnitValue length, int unitsPerEm) =>
            length.unit == UnitKind.Absolute ? length.value * emPerPixel * unitsPerEm : length.value;
    }

    void RebuildPaintFrames()
    {
        frames.Reset(Owner!);
        foreach (ref var layer in ranges.Span)
            if (layer.Paint is { IsSolid: false, paint: { mapping: PaintMapping.Block or PaintMapping.Range } paint })
                layer.Paint = layer.Paint with { frame = paint.BuildFrame(paint.mapping == PaintMapping.Block ? frames.Block : frames.Of(layer.Range)) };
    }

    protected override void ResetOwnRequests()
    {
        base.ResetOwnRequests();
        pending.FakeClear();
    }

    protected override void OnGlyphEffect()
    {
        var generator = Generator;
        var index = winners[generator.currentCluster];
        if (index < 0 || ClaimsBase && generator.suppressInheritedFill || !IsShown(ranges[index])) return;

        ref readonly var layer = ref ranges[index];
        var isColorGlyph = generator.font!.IsColor;
        if (isColorGlyph && !(layer.ColorGlyphs && generator.hasCurrentColorField))
        {
            if (!ClaimsBase) return;
            // The glyph keeps its own colours, and takes the fill's place among the layers, over fills below it.
            ClaimFillSlot(layer);
            generator.fillReplacesFace = false;
            generator.filters.ApplyToFace(generator, LayerSequence);
            return;
        }

        // The first fill of a glyph gets its face. All other layers are copies.
        var claims = ClaimsBase && !generator.fillClaimedThisGlyph;
        var (sequence, blend) = claims ? ClaimFillSlot(layer) : (CurrentSequence, layer.Paint.paint.blend);
        var pixelsPerEm = generator.fontMetricFactor * generator.currentGlyphScale;
        var (coverage, expansion) = MeasureGlyph(layer, pixelsPerEm);
        var emit = new LayerEmit(
            generator.faceBaseIdx, index, sequence, blend, pixelsPerEm, coverage, expansion,
            generator.filters.ResolveIndex(generator.currentCluster, GlyphSequence));
        if (claims && !isColorGlyph && !layer.Paint.IsTexture)
        {
            generator.StashPreClaimAlpha(emit.Face);
            EmitPaint(emit.Face, emit);
            return;
        }
        generator.fillReplacesFace |= claims;
        if (!layer.Paint.IsTexture) EnqueueDuplicate(emit.Face, pending.count, blend, sequence);
        pending.Add(emit);
    }

    (int Sequence, LayerBlend Blend) ClaimFillSlot(in LayerRange layer)
    {
        var generator = Generator;
        generator.fillClaimedThisGlyph = true;
        generator.claimedFillSequence = generator.hasClaimedFillLayerOverride ? generator.claimedFillSequenceOverride : CurrentSequence;
        generator.claimedFillBlend = generator.hasClaimedFillBlendOverride ? generator.claimedFillBlendOverride : layer.Paint.paint.blend;
        return (generator.claimedFillSequence, generator.claimedFillBlend);
    }

    /// <summary>What the layer shows of the glyph at hand, and how much the quad must grow for it, in glyph heights. Has the tile made wide enough.</summary>
    (LayerCoverage Coverage, float Expansion) MeasureGlyph(in LayerRange layer, float pixelsPerEm)
    {
        var face = Generator.faceBaseIdx;
        var height = Generator.FaceGlyphH(face);
        var taken = Generator.Uvs1[face].Y + 2 * height * Generator.currentBend;
        var coverage = CoverageOf(layer, pixelsPerEm, Math.Max(MostReach - taken, 0));
        var expansion = height < 1e-6f ? 0 : Generator.ReserveReach(face, 0.5f / height, 0.5f / height * coverage.Outward, raise: true);
        // Tells the shader that the fill will cover the inside of the stroke.
        if (coverage.Mode == CoverageMode.Stroke && GlyphSequence < GlyphoraMeshGenerator.DefaultFillSequence) coverage = coverage with { P0 = -coverage.P0 };
        return (coverage, expansion);
    }

    protected override void OnEmitQuad(int sourceBaseIdx, int destBaseIdx, int payload) => EmitPaint(destBaseIdx, pending[payload]);

    protected override void OnFlush()
    {
        base.OnFlush();
        foreach (ref readonly var emit in pending.Span)
            if (ranges[emit.Range].Paint.IsTexture) EmitPaint(emit.Face, emit);
    }

    void EmitPaint(int baseIdx, in LayerEmit emit)
    {
        ref readonly var layer = ref ranges[emit.Range];
        var placed = layer.Paint;
        placed.paint.blend = emit.Blend;
        if (placed is { IsSolid: false, paint.mapping: PaintMapping.Line or PaintMapping.Glyph })
            placed.frame = placed.paint.BuildFrame(
                placed.paint.mapping == PaintMapping.Line ? frames.LineOf(Generator, emit.Face) : PaintFrames.InkOf(Generator, emit.Face));
        emitter.ApplyFilter(emit.Filter, ref placed);

        var offset = layer.Geometry.Offset;
        emitter.Paint(
            baseIdx, emit.Face, placed, emit.Coverage, emit.Sequence, offset.value * (offset.unit == UnitKind.Absolute ? 1 : emit.PixelsPerEm), emit.Expansion);
    }

    void ApplyProviderChange()
    {
        if (IsInitialized) emitter.Watch(provider);
        MarkMeshDirty(default);
    }

    void OnProviderStateChanged(IStateChangeSource source, in StateChange change) =>
        MarkNestedStateChanged(GlyphoraDirty.Mesh, source, change);
}
