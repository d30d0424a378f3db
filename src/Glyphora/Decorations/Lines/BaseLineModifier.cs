namespace Halvane;

/// <summary>
/// Draws a line along its ranges, into the text's own mesh: it takes their colour and their effects unless it has a paint of its own. A
/// range's parameters begin with the paint and the style, each of which may be left out.
/// </summary>
[GenerateParameters]
public abstract partial class BaseLineModifier : BaseModifier, IHasPaintProvider, ILayer, IModifierCommitChanges
{
    [StateProperty(nameof(ApplyProviderChange)), StateLink(nameof(OnProviderStateChanged)), TypeSelector] IPaintProvider? provider;
    [StateProperty(nameof(MarkMeshDirty)), Parameter(Descriptor = false), Essential]
    [Variant("Default|Color=color:#FFFFFFFF|Swatch=enum:@paints", Discriminator = nameof(PaintRef.kind))] PaintRef paint;
    [StateProperty(nameof(MarkMeshDirty)), Parameter(Parser = nameof(TryParseStyle)), Essential] LineStyle style;

    /// <summary>0 takes that of the font.</summary>
    [StateProperty(nameof(MarkMeshDirty)), Parameter, Unit("px|em")] UnitValue thickness;

    /// <summary>Moves the line up, in em.</summary>
    [StateProperty(nameof(MarkMeshDirty)), Parameter] float offset;

    /// <summary>Leaves out the glyphs that reach down into the line.</summary>
    [StateProperty(nameof(MarkMeshDirty)), Parameter] bool skipInk;

    [StateProperty(nameof(MarkMeshDirty)), Parameter, Inheritable] LayerBlend blend = LayerBlend.Inherit;

    /// <summary>Draws the line, with its stroke, shadow and glow, over all layers of the text.</summary>
    [StateProperty(nameof(MarkMeshDirty)), Parameter] bool overlay;

    readonly PaintEmitter emitter = new();
    readonly List<LineParams> paramsList = [];

    /// <summary>By code point, the number of its parameters plus 1.</summary>
    PooledBuffer<int> slots;

    GlyphoraMeshGenerator? generator;

    public int LayerSequence { get; set; }
    public bool RendersBehindFill => false;
    public bool ClaimsFill => false;
    public IPaintProvider? PaintProvider => provider;
    public GlyphoraCommitChanges CommitChanges => GlyphoraCommitChanges.Appearance;

    /// <summary>From the baseline up to the middle of the line; the scale leads from the face's units to pixels.</summary>
    protected abstract float GetLineOffset(in FaceInfo faceInfo, float scale);

    /// <summary>The first style whose name begins so.</summary>
    public static bool TryParseStyle(ReadOnlySpan<char> token, out LineStyle style)
    {
        for (style = LineStyle.Solid; style <= LineStyle.Wavy && !token.IsEmpty; style++)
            if (Enum.GetName(style).AsSpan().StartsWith(token, StringComparison.OrdinalIgnoreCase)) return true;
        style = default;
        return false;
    }

    internal override int PlaceOfToken(int place, in ModifierParameters parameters)
    {
        var reader = parameters.GetReader();
        var stylePlace = 1;
        if (!PaintResolver.PassLeading(ref reader, provider)) (place, stylePlace) = (place - 1, 0);
        var isStyleLeftOut = reader.TryPeekOptional(out var token) && !TryParseStyle(token, out _);
        return !isStyleLeftOut ? place : place == stylePlace ? -1 : place - 1;
    }

    protected internal override void PrepareForParallel() => emitter.Resolver.PrepareForParallel(provider);
    protected override void OnOwnerReleased() => emitter.Resolver.ReleaseSource();

    protected override void OnEnable()
    {
        paramsList.Clear();
        emitter.Attach(this, provider);
        generator = Owner!.MeshGenerator;
        generator?.onMainPassComplete.Subscribe(OnMainPassComplete, 0, StyleRank);
        Owner.GlyphsFiled += OnGlyphsFiled;
    }

    protected override void OnDisable()
    {
        emitter.Detach();
        generator?.onMainPassComplete.Unsubscribe(OnMainPassComplete);
        generator = null;
        Owner!.GlyphsFiled -= OnGlyphsFiled;
    }

    protected override void OnDestroy()
    {
        slots.Return();
        emitter.Return();
    }

    protected override void BeforeApply()
    {
        paramsList.Clear();
        slots.SetCount(Buffers!.codepoints.count);
        slots.Span.Clear();
        emitter.Resolver.ResetResolution();
    }

    protected override void OnApply(in RangeApplyContext context)
    {
        var line = ParseLineParams(context);
        paramsList.Add(line);
        slots.Span.Slice(context.Segment.Range.start, context.Segment.Range.length).Fill(paramsList.Count);
        RequestGlyph(LineRenderHelper.UnderscoreCodepoint);
        if (line.Style == LineStyle.Dotted) RequestGlyph(LineRenderHelper.BulletCodepoint);
    }

    LineParams ParseLineParams(in RangeApplyContext context)
    {
        var reader = context.Parameters.GetReader();
        var hasPaint = emitter.Resolver.TryResolveLeading(ref reader, paint, out var own, out var rampRow);
        if (reader.TryPeekOptional(out var token) && TryParseStyle(token, out var wanted)) reader.Next(out _);
        else wanted = style;
        wanted = Param.Style.ApplyOwned(this, context.Identity, context.Segment.Id, wanted);
        var width = Param.Thickness.ResolveNext(ref reader, this, context);
        var shift = Param.Offset.ResolveNext(ref reader, this, context);
        var skipsInk = Param.SkipInk.ResolveNext(ref reader, this, context);
        var ownBlend = Param.Blend.ResolveNext(ref reader, this, context);
        own.ApplyBlend(ownBlend);
        return new(
            hasPaint ? new PlacedPaint(own, rampRow) : null, wanted, width.value > 0 ? width : null, shift, skipsInk,
            hasPaint || ownBlend != LayerBlend.Inherit ? own.blend : null, Param.Overlay.ResolveNext(ref reader, this, context));
    }

    /// <summary>A rule may change the style long after the text's glyphs were put into the atlas.</summary>
    void RequestGlyph(uint codepoint)
    {
        if (Buffers!.virtualCodepoints.Span.Contains(codepoint)) return;
        Buffers.RequestVirtualCodepoint(codepoint);
        Owner!.TextProcessor?.HasValidGlyphsInAtlas = false;
    }

    void OnGlyphsFiled()
    {
        if (paramsList.Exists(static line => line.Style == LineStyle.Wavy) && Owner!.FontProvider is { } fonts)
            LineRenderHelper.FileWave(fonts);
    }

    void OnMainPassComplete()
    {
        if (paramsList.Count == 0 || Owner is not { FontProvider: { PrimaryFont: { } primary } fonts, GlyphCount: > 0 } text
            || DecorationGlyph.Find(generator!, fonts, LineRenderHelper.UnderscoreCodepoint) is not { } underscore) return;

        var fontOffset = GetLineOffset(primary.FaceInfo, fonts.MetricScale(primary, generator!.FontSize));
        var pass = new LinePass(text, underscore, fontOffset, emitter, LayerSequence);
        for (int start = 0, end; start < slots.count; start = end)
        {
            var length = slots.Span[start..].IndexOfAnyExcept(slots[start]);
            end = length < 0 ? slots.count : start + length;
            if (slots[start] > 0) pass.Draw(new(start, end - start), paramsList[slots[start] - 1]);
        }
    }

    void ApplyProviderChange()
    {
        if (IsInitialized) emitter.Watch(provider);
        MarkMeshDirty(default);
    }

    void OnProviderStateChanged(IStateChangeSource source, in StateChange change) =>
        MarkNestedStateChanged(GlyphoraDirty.Mesh, source, change);
}
