using Zarnock.Engine;

namespace Halvane;

/// <summary>
/// Makes the mesh of one text: a quad for each glyph that its atlas has, and what modifiers add to them or make of them. Quads are recorded by layer, put
/// in order at the end and handed out as draws. Meshes of several texts are made at once, each on one thread.
/// </summary>
sealed partial class GlyphoraMeshGenerator : QuadMesh, IDisposable
{
    // When a listener of onGlyph gets its turn: the first change the glyph itself, the last only look.
    public const int GlyphIntrinsicOrder = int.MinValue;
    public const int GlyphOpacityOrder = int.MaxValue - 1;
    public const int GlyphGeometryConsumerOrder = int.MaxValue;

    /// <summary>The layer of the glyphs themselves.</summary>
    public const int DefaultFillSequence = -1;

    [ThreadStatic] static List<GlyphoraRenderData>? resultBuffer;

    readonly GlyphoraFontProvider fontProvider;
    readonly GlyphoraBuffers buffers;
    readonly ColorGlyphWriter colorGlyphs;
    readonly MeshDraws draws;
    MeshScratch scratch = MeshScratch.Current;

    /// <summary>Glyphs that overlap and are to look like one shape.</summary>
    UnionLease union;

    OrderedEvent? rebuildStart, glyphEvent, mainPassComplete, mainPassFinalize, rebuildEnd;
    OrderedEvent<SubMeshCollectionContext>? collectSubMeshes;

    // Atlas keys that the mesh uses, for whoever counts references.
    public PooledBuffer<long> usedGlyphKeys, usedColorKeys, usedFieldKeys;

    /// <summary>Something that should be drawn is in no atlas yet: the text needs another mesh once it is.</summary>
    public bool missingAtlasGlyphs;

    /// <summary>Glyphs whose tiles are too small for what is done to them.</summary>
    public readonly List<GlyphBatchRasterizer.AtlasUpgradeRequest> atlasUpgradeRequests = [];

    public readonly ColorFilterStack filters = new();

    /// <summary>The text's box in the mesh.</summary>
    public Rect rectOffset;
    public Color32 defaultColor = new(255, 255, 255);

    /// <summary>From here on layers lie over all glyphs, whatever order these are painted in.</summary>
    public int overlayBandStart = int.MaxValue;
    public int overlayBias, sequenceBias;

    /// <summary>A modifier has bent quads: the shader must know how.</summary>
    public bool hasDeformedGlyphs;

    /// <summary>The font that the text's draws are said to have.</summary>
    int segmentFontId;

    public GlyphoraMeshGenerator(GlyphoraFontProvider fontProvider, GlyphoraBuffers buffers)
    {
        ArgumentNullException.ThrowIfNull(fontProvider);
        ArgumentNullException.ThrowIfNull(buffers);
        (this.fontProvider, this.buffers) = (fontProvider, buffers);
        (colorGlyphs, draws) = (new(this, buffers), new(this));
    }

    public float FontSize { get; set; } = 36;
    public GlyphoraRenderMode RenderMode { get; set; }

    // What happens while a mesh is made, in this order. An event costs nothing until somebody asks for it.
    public OrderedEvent onRebuildStart => rebuildStart ??= new();

    /// <summary>Raised for each glyph, once its quad is there and the fields below <see cref="currentCluster"/> describe it.</summary>
    public OrderedEvent onGlyph => glyphEvent ??= new();

    /// <summary>All glyphs are there. Modifiers that draw something else do so now.</summary>
    public OrderedEvent onMainPassComplete => mainPassComplete ??= new();
    public OrderedEvent onMainPassFinalize => mainPassFinalize ??= new();
    public OrderedEvent onRebuildEnd => rebuildEnd ??= new();

    /// <summary>The draws are being collected, which may happen more than once for a mesh.</summary>
    public OrderedEvent<SubMeshCollectionContext> onCollectSubMeshes => collectSubMeshes ??= new();

    public ReadOnlySpan<ExternalFace> ExternalFaces => colorGlyphs.ExternalFaces;
    public bool TryGetColorFaceField(int baseIdx, out ColorFaceField field) => colorGlyphs.TryGetField(baseIdx, out field);

    /// <summary>Makes the mesh anew.</summary>
    /// <param name="glyphs">The text's glyphs, placed.</param>
    /// <param name="virtualGlyphs">Those that modifiers added.</param>
    public void GenerateMeshDataOnly(ReadOnlySpan<PositionedGlyph> glyphs, ReadOnlySpan<PositionedGlyph> virtualGlyphs)
    {
        var joined = virtualGlyphs.IsEmpty ? null : ArrayPool<PositionedGlyph>.Rent(glyphs.Length + virtualGlyphs.Length);
        var isDone = false;
        try
        {
            BeginRebuild();
            if (joined is not null)
            {
                glyphs.CopyTo(joined);
                virtualGlyphs.CopyTo(joined.AsSpan(glyphs.Length));
                glyphs = joined.AsSpan(0, glyphs.Length + virtualGlyphs.Length);
            }
            Generate(glyphs);
            rebuildEnd?.Invoke();
            isDone = true;
        }
        finally
        {
            ArrayPool<PositionedGlyph>.Return(joined);
            if (!isDone) ReturnInstanceBuffers();
        }
    }

    void BeginRebuild()
    {
        scratch = MeshScratch.Current;
        scratch.Begin();
        union.Discard();
        draws.Clear();
        colorGlyphs.Clear();
        usedGlyphKeys.FakeClear();
        usedColorKeys.FakeClear();
        usedFieldKeys.FakeClear();
        atlasUpgradeRequests.Clear();
        missingAtlasGlyphs = hasDeformedGlyphs = hasCurrentColorField = false;
        (offsetX, offsetY) = (rectOffset.X, rectOffset.YMax);
        emittedWindow = visibleRect;

        filters.BeginRebuild();
        rebuildStart?.Invoke();
        if (CapturesGlyphGeometry) onGlyphGeometryRebuildStart?.Invoke();
    }

    void Generate(ReadOnlySpan<PositionedGlyph> glyphs)
    {
        var needsExtras = CollectGlyphs(glyphs) || glyphEvent is { HasSubscribers: true } || !filters.IsEmpty;
        var count = scratch.quadInputs.count;
        RentChannels(4 * (count + scratch.colorGlyphs.count), 6 * (count + scratch.colorGlyphs.count));
        GlyphoraQuadBurst.Build(scratch.quadInputs.Span, vertices.data, uvs0.data, uvs1.data, colors.data, offsetX, offsetY);
        vertexCount = 4 * count;

        var isPlain = !needsExtras && scratch.colorGlyphs.count == 0
            && mainPassComplete is not { HasSubscribers: true } && mainPassFinalize is not { HasSubscribers: true };
        if (needsExtras) ApplyGlyphExtras(glyphs);
        else
        {
            if (CapturesGlyphGeometry && captureIdentityGlyphGeometry) CaptureUndeformedGlyphGeometry(glyphs);
            if (!isPlain)
                for (var i = 0; i < count; i++) AddSdfQuad(DefaultFillSequence, 4 * i, LayerBlend.Normal);
        }
        if (scratch.colorGlyphs.count > 0) colorGlyphs.Write(glyphs, scratch.colorGlyphs.Span);
        mainPassComplete?.Invoke();
        mainPassFinalize?.Invoke();
        ExpandFaces();

        ResolveOpacityRamps();
        UniteGlyphFields(isPlain);
        if (isPlain) draws.AddPlain(count);
        else draws.AddSorted(scratch, new(scratch, buffers.paintOrders.Span, uvs1.data, overlayBandStart));
        FinishChannels();
    }

    /// <summary>Has a quad drawn with the glyphs.</summary>
    public void AddSdfQuad(int sequence, int baseIdx, LayerBlend blend) => scratch.quads.Add(new(sequence, baseIdx, blend));

    /// <param name="isPlain">The glyphs' quads were not recorded.</param>
    void UniteGlyphFields(bool isPlain)
    {
        if (buffers.unitedGlyphs.count == 0) return;
        if (isPlain)
            for (var i = 0; i < scratch.quadInputs.count; i++) AddSdfQuad(DefaultFillSequence, 4 * i, LayerBlend.Normal);
        var mesh = new UnionMesh
        {
            Vertices = vertices.data, Uv0 = uvs0.data, Uv1 = uvs1.data, Uv2 = uvs2.data, Uv3 = uvs3.data, Colors = colors.data,
            United = buffers.unitedGlyphs.Span, PaintOrders = buffers.paintOrders.Span,
        };
        var length = GlyphUnionBurst.Unite(mesh, scratch.quads.Span, scratch);
        if (length == 0) return;

        scratch.unionRecords.SetCount(length);
        var records = scratch.unionRecords.Span;
        GlyphUnionBurst.Write(scratch, records);
        GlyphUnionBurst.Assign(mesh, scratch.unionCandidates.Span, union.Write(records));
    }

    /// <summary>Sorts out what is drawn and finds it in the atlas. True when some glyph needs more than a plain quad.</summary>
    bool CollectGlyphs(ReadOnlySpan<PositionedGlyph> glyphs)
    {
        var atlas = GlyphAtlas.GetInstance(RenderMode);
        var window = GlyphWindow;
        var hidden = (ReadOnlySpan<byte>)buffers.hiddenClusters.Span;
        scratch.quadInputs.EnsureCapacity(glyphs.Length);
        scratch.quadSources.EnsureCapacity(glyphs.Length);
        segmentFontId = 0;

        var needsExtras = false;
        var context = default(FontQuadContext);
        var (fontId, isColor, bias) = (int.MinValue, false, 0f);
        for (var i = 0; i < glyphs.Length; i++)
        {
            ref readonly var glyph = ref glyphs[i];
            if (window is { } visible && !glyph.Overlaps(visible)) continue;
            if (glyph.glyphId == ShapedGlyph.NoGlyph) continue;
            if (glyph.shapedGlyphIndex >= 0 && (uint)glyph.cluster < (uint)hidden.Length && hidden[glyph.cluster] != 0) continue;

            if (glyph.fontId != fontId)
            {
                fontId = glyph.fontId;
                var core = FontOf(fontId);
                isColor = core.IsColor;
                if (!isColor)
                {
                    context = UseFont(fontId, core);
                    bias = Uv1wBias(core);
                    needsExtras |= context.fakeBoldDilate > 0 || core.HasGlyphMetricOverrides;
                }
            }
            needsExtras |= glyph.scale > 0 && glyph.scale != 1 || XScaleAt(glyph.cluster) != 1;
            if (segmentFontId == 0 || !isColor) segmentFontId = fontId;
            if (isColor)
            {
                scratch.colorGlyphs.Add(i);
                continue;
            }

            ref var entry = ref FindEntry(atlas, GlyphAtlas.MakeKey(context.varHash, (uint)glyph.glyphId), font!, out var found);
            if (!found) continue;
            var height = entry.metrics.height / context.upem;
            scratch.quadInputs.Add(new()
            {
                x = glyph.x, y = glyph.y, cluster = glyph.cluster, tileIdx = entry.handle, glyphH = height, aspect = AspectOf(entry, context.upem),
                bearingXNorm = entry.metrics.horizontalBearingX / context.upem, bearingYNorm = entry.metrics.horizontalBearingY / context.upem,
                metricsFactor = context.metricsFactor, snapStep = context.snapStep, uv1wBias = bias, color = defaultColor,
            });
            scratch.quadSources.Add(i);
        }
        return needsExtras;
    }

    /// <summary>Each glyph is looked up once for a mesh, and counts as used then.</summary>
    ref GlyphAtlas.GlyphEntry FindEntry(GlyphAtlas atlas, long key, GlyphoraFont.Core core, out bool found)
    {
        ref var known = ref scratch.glyphEntries.TryGetValueRef(key, out found);
        if (found) return ref known;
        ref var entry = ref atlas.TryGetEntryRef(key, out found);
        found = found && entry.HasTile;
        if (found) CacheGlyphEntry(key, entry);
        else if (core.IsNonEmptyGlyph(key)) missingAtlasGlyphs = true;
        return ref entry;
    }

    static float AspectOf(in GlyphAtlas.GlyphEntry entry, float upem) =>
        entry.metrics.height / upem > 1e-6f ? entry.metrics.width / entry.metrics.height : 1;

    /// <summary>The draws, from the lowest up. The list is this thread's and holds until its next call, for whatever text.</summary>
    public List<GlyphoraRenderData> CollectRenderData()
    {
        var results = resultBuffer ??= new(4);
        results.Clear();
        if (!HasGeneratedData) return results;
        if (collectSubMeshes is { HasSubscribers: true })
        {
            var context = new SubMeshCollectionContext(results);
            collectSubMeshes.Invoke(ref context);
        }
        if (!draws.AreMade)
        {
            union.Publish();
            draws.Make(results, segmentFontId, BaseSurfaceTier);
        }
        draws.JoinInto(results);
        return results;
    }

    /// <summary>How much of the shader the text's own draws need.</summary>
    HalvaneSurfaceTier BaseSurfaceTier =>
        hasDeformedGlyphs ? HalvaneSurfaceTier.Full
        : union.IsShown ? HalvaneSurfaceTier.UnitedText
        : Uvs2 is not null || Uvs3 is not null ? HalvaneSurfaceTier.StyledText
        : HalvaneSurfaceTier.Text;

    /// <summary>Gives the mesh back, once it has been shown.</summary>
    public void ReturnInstanceBuffers()
    {
        ReturnChannels();
        draws.Clear();
    }

    public bool TryGetCachedGlyphEntry(long glyphKey, out GlyphAtlas.GlyphEntry entry) => scratch.glyphEntries.TryGetValue(glyphKey, out entry);

    public void CacheGlyphEntry(long glyphKey, in GlyphAtlas.GlyphEntry entry)
    {
        scratch.glyphEntries.AddOrUpdate(glyphKey, entry);
        usedGlyphKeys.Add(glyphKey);
    }

    /// <summary>Keeps a glyph in the atlas for this mesh. False when it is kept already.</summary>
    public bool TrackGlyphKey(long glyphKey)
    {
        if (scratch.glyphEntries.ContainsKey(glyphKey)) return false;
        CacheGlyphEntry(glyphKey, GlyphAtlas.GlyphEntry.Empty);
        return true;
    }

    /// <summary>Keeps a glyph in the single-channel atlas for this mesh, whichever atlas the text's glyphs are in.</summary>
    public void TrackFieldKey(long key) => TrackUsedKey(key, ref usedFieldKeys);

    public void TrackColorKey(long key) => TrackUsedKey(key, ref usedColorKeys);

    void TrackUsedKey(long key, ref PooledBuffer<long> keys)
    {
        if (scratch.trackedKeys.Add(key)) keys.Add(key);
    }

    public void Dispose()
    {
        ReturnInstanceBuffers();
        union.Release();
        filters.BeginRebuild();
        usedGlyphKeys.Return();
        usedColorKeys.Return();
        usedFieldKeys.Return();
        colorGlyphs.Return();
        rebuildStart?.Release();
        glyphEvent?.Release();
        mainPassComplete?.Release();
        mainPassFinalize?.Release();
        rebuildEnd?.Release();
        collectSubMeshes?.Release();
    }
}
