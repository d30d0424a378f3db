using System.Numerics;

namespace Halvane;

delegate void GlyphGeometryHandler(in GlyphVisualGeometry geometry);

// The glyph at hand and its font. Modifiers read here what they work on, and leave here what is to become of it. Texts without any skip this.
partial class GlyphoraMeshGenerator
{
    // The glyph at hand, for modifiers.
    public int currentCluster, currentGlyphId;

    /// <summary>Its place among the positioned and then the added glyphs; -1 for a face that a modifier makes.</summary>
    public int currentPositionedIndex = -1;

    /// <summary>Modifiers added the glyph: it stands for no character.</summary>
    public bool isVirtualGlyph;

    /// <summary>The glyph is one of the text's own characters, which have a place in the layout.</summary>
    public bool IsOwnGlyph => currentPositionedIndex >= 0 && !isVirtualGlyph;

    /// <summary>The first vertex of its quad, and the quad's side.</summary>
    public int faceBaseIdx;
    public float height;

    /// <summary>The pen, in the mesh.</summary>
    public float cursorX, baselineY;
    public float currentGlyphScale = 1;

    /// <summary>How much room around the glyph its effects need, in its heights, and by how many sizes its tile should grow.</summary>
    public float currentMaxGlyphExtent;
    public int currentTileSizeBoost;

    /// <summary>The part of that room in which its bent outline moves.</summary>
    public float currentBend;

    /// <summary>It has the outline of its picture, or shows a texture of its font: see <see cref="ColorGlyphWriter"/>.</summary>
    public bool hasCurrentColorField, currentFaceExternal;

    // A paint may take the glyph's own face over, draw its fill instead, or choose the layer of it.
    public bool baseFaceClaimed, fillReplacesFace, fillClaimedThisGlyph;
    public int claimedFillSequence = DefaultFillSequence;
    public LayerBlend claimedFillBlend;

    /// <summary>The layers of the text that may draw its letters.</summary>
    public IReadOnlyList<ILayer> fills = [];

    // Set by decorations around the quads that they make.
    public bool suppressInheritedFill, hasClaimedFillLayerOverride, hasClaimedFillBlendOverride;
    public int claimedFillSequenceOverride;
    public LayerBlend claimedFillBlendOverride;

    // The font whose glyphs are being made, and the way from its units and from em into the mesh.
    public GlyphoraFont.Core? font;
    public float scale, fontMetricFactor;

    /// <summary>Called when a mesh begins whose glyphs are reported.</summary>
    public Action? onGlyphGeometryRebuildStart;

    /// <summary>Called for each glyph that is not drawn as it was laid out.</summary>
    public GlyphGeometryHandler? onGlyphComplete;

    /// <summary>Reports all other glyphs too.</summary>
    public bool captureIdentityGlyphGeometry;

    bool CapturesGlyphGeometry => onGlyphComplete is not null;

    public bool FaceTakenOver => baseFaceClaimed || fillReplacesFace;

    /// <summary>A layer draws the glyph at hand, or is about to.</summary>
    public bool IsFilled
    {
        get
        {
            for (var i = 0; i < fills.Count; i++)
                if (fills[i].ClaimsFillOf(currentCluster)) return true;
            return false;
        }
    }

    /// <summary>The font of one glyph and the next ones.</summary>
    public struct FontQuadContext
    {
        public GlyphoraFont.Core font;
        public long varHash;
        public int[]? ftCoords;
        public float upem;
        public float metricsFactor;

        /// <summary>How much the font's own boldness widens strokes.</summary>
        public float fakeBoldDilate;
        public float snapStep;
    }

    void ApplyGlyphExtras(ReadOnlySpan<PositionedGlyph> glyphs)
    {
        var context = default(FontQuadContext);
        var fontId = int.MinValue;
        for (var i = 0; i < scratch.quadInputs.count; i++)
        {
            var input = scratch.quadInputs[i];
            var index = scratch.quadSources[i];
            ref readonly var glyph = ref glyphs[index];
            if (glyph.fontId != fontId) context = UseFont(fontId = glyph.fontId, FontOf(glyph.fontId));

            var face = 4 * i;
            BeginGlyph(glyph, face);
            height = context.metricsFactor * input.glyphH * (Math.Max(input.aspect, 1) + 2 * DefaultSdfPadding);
            baselineY = BaselineOf(glyph.y, context.snapStep);
            cursorX = SnapToStep(glyph.x, context.snapStep) + offsetX;
            StashSnapStep(face, context.snapStep);

            var size = glyph.scale > 0 ? glyph.scale : 1;
            if (size != 1) ScaleFace(face, cursorX, baselineY, size, 0, 0);
            if (XScaleAt(glyph.cluster) is not 1 and var wide) XScaleFace(face, cursorX, wide);
            if (context.font!.HasGlyphMetricOverrides && context.font.TryGetGlyphQuadOverride((uint)glyph.glyphId, out var own, out var x, out var y))
                ScaleFace(face, cursorX, baselineY, own, size * context.metricsFactor * y, size * context.metricsFactor * x);
            if (context.fakeBoldDilate > 0) ApplyFontFakeBold(face, input.glyphH, context.fakeBoldDilate);

            InvokeGlyphModifiersAndComplete(index);
            if (currentGlyphScale != 1) StashGlyphScale(face, currentGlyphScale);
            if (!FaceTakenOver) AddSdfQuad(claimedFillSequence, face, claimedFillBlend);

            var key = GlyphAtlas.MakeKey(context.varHash, (uint)glyph.glyphId);
            TryGetCachedGlyphEntry(key, out var entry);
            RequestTierUpgradeIfNeeded(key, (uint)glyph.glyphId, entry, context.font, context.varHash, context.ftCoords, input.glyphH);
            RequestTileSizeUpgradeIfNeeded(key, (uint)glyph.glyphId, context.font, context.varHash, context.ftCoords, RenderMode);
        }
    }

    /// <summary>Makes a glyph the one at hand.</summary>
    public void BeginGlyph(in PositionedGlyph glyph, int baseIdx)
    {
        ResetPerGlyphState();
        (currentCluster, currentGlyphId, isVirtualGlyph, faceBaseIdx) = (glyph.cluster, glyph.glyphId, glyph.shapedGlyphIndex < 0, baseIdx);
    }

    /// <summary>Forgets what modifiers decided about the last glyph. Those that make faces themselves call this before each.</summary>
    public void ResetPerGlyphState()
    {
        (currentMaxGlyphExtent, currentBend, currentTileSizeBoost, currentGlyphScale, currentPositionedIndex) = (0, 0, 0, 1, -1);
        baseFaceClaimed = fillReplacesFace = fillClaimedThisGlyph = hasCurrentColorField = currentFaceExternal = false;
        (claimedFillSequence, claimedFillBlend) = (DefaultFillSequence, LayerBlend.Normal);
    }

    public void InvokeGlyphModifiers()
    {
        glyphEvent?.Invoke();
        filters.ApplyToFace(this);
    }

    /// <summary>As <see cref="InvokeGlyphModifiers"/>, and reports what became of the glyph.</summary>
    public void InvokeGlyphModifiersAndComplete(int positionedIndex)
    {
        currentPositionedIndex = positionedIndex;
        if (onGlyphComplete is not { } report)
        {
            InvokeGlyphModifiers();
            return;
        }
        var (before, scaleBefore) = (GlyphFace.Read(vertices.data, faceBaseIdx), currentGlyphScale);
        InvokeGlyphModifiers();
        var geometry = new GlyphVisualGeometry(
            positionedIndex, currentCluster, isVirtualGlyph, before, GlyphFace.Read(vertices.data, faceBaseIdx), currentGlyphScale / scaleBefore);
        if (isVirtualGlyph || captureIdentityGlyphGeometry || !geometry.transform.IsIdentity) report(geometry);
    }

    void CaptureUndeformedGlyphGeometry(ReadOnlySpan<PositionedGlyph> glyphs)
    {
        for (var i = 0; i < scratch.quadInputs.count; i++)
        {
            var index = scratch.quadSources[i];
            var face = GlyphFace.Read(vertices.data, 4 * i);
            onGlyphComplete!(new(index, glyphs[index].cluster, glyphs[index].shapedGlyphIndex < 0, face, face));
        }
    }

    /// <summary>Scales a face about a point on its baseline, and moves it.</summary>
    public void ScaleFace(int baseIdx, float pivotX, float baseline, float scale, float yOffset, float xOffset)
    {
        ScaleGlyphQuad(vertices.data, baseIdx, pivotX, baseline, scale, yOffset, xOffset);
        currentGlyphScale *= scale;
    }

    /// <summary>How far an effect may reach out of a face, of what it would like; what bold strokes and bends take is gone.</summary>
    /// <param name="baseIdx">The face.</param>
    /// <param name="padGlyph">The most room that a tile can have.</param>
    /// <param name="reach">What the effect would like, in glyph heights.</param>
    /// <param name="raise">Has the tile given that room.</param>
    public float ReserveReach(int baseIdx, float padGlyph, float reach, bool raise)
    {
        reach = Math.Min(reach, padGlyph - currentBend);
        if (raise) currentMaxGlyphExtent = Math.Max(currentMaxGlyphExtent, currentBend + reach);
        return Math.Max(Math.Min(reach, padGlyph - currentBend - uvs1[baseIdx].Y * padGlyph), 0);
    }

    /// <summary>The height of what a face shows, in em.</summary>
    public float FaceGlyphH(int baseIdx) => colorGlyphs.TryGetField(baseIdx, out var field) ? field.glyphH : uvs0[baseIdx].W;

    /// <summary>Asks for a tile with more room when effects reach out of the present one.</summary>
    public void RequestTierUpgradeIfNeeded(
        long glyphKey, uint glyphIndex, in GlyphAtlas.GlyphEntry entry, GlyphoraFont.Core core, long varHash48, int[]? ftCoords, float glyphH)
    {
        if (glyphH < 1e-6f) return;
        var reach = 0.5f / glyphH * uvs1[faceBaseIdx].Y + currentMaxGlyphExtent;
        if (reach <= DefaultSdfPadding) return;
        var tier = GlyphAtlas.PadTierForExtent(reach + GlyphAtlas.TierSeamMarginNorm, glyphH);
        if (tier > entry.padTier)
            atlasUpgradeRequests.Add(new(GlyphBatchRasterizer.AtlasUpgrade.PadTier, tier, glyphKey, glyphIndex, core, varHash48, ftCoords, RenderMode));
    }

    public void RequestTileSizeUpgradeIfNeeded(
        long glyphKey, uint glyphIndex, GlyphoraFont.Core core, long varHash48, int[]? ftCoords, GlyphoraRenderMode mode)
    {
        if (currentTileSizeBoost > 0)
            atlasUpgradeRequests.Add(
                new(GlyphBatchRasterizer.AtlasUpgrade.TileSize, currentTileSizeBoost, glyphKey, glyphIndex, core, varHash48, ftCoords, mode));
    }

    /// <summary>What fitting and justification make of a glyph's width.</summary>
    public float XScaleAt(int cluster)
    {
        ref readonly var scales = ref buffers.glyphXScales;
        return (uint)cluster < (uint)scales.count && scales.data[cluster] is not 0 and var wide ? wide : 1;
    }

    public GlyphoraFont.Core FontOf(int fontId) =>
        fontProvider.GetFont(fontId) ?? throw new InvalidOperationException($"The text's fonts have no font {fontId}.");

    /// <summary>Makes a font the current one.</summary>
    public FontQuadContext UseFont(int fontId, GlyphoraFont.Core core)
    {
        font = core;
        scale = fontProvider.MetricScale(core, FontSize);
        fontMetricFactor = scale * core.UnitsPerEm;
        var context = new FontQuadContext
        {
            font = core, varHash = core.DefaultVarHash48, upem = core.UnitsPerEm, metricsFactor = fontMetricFactor,
            fakeBoldDilate = Math.Max(0, core.FakeBoldWeight) * FontStyleEncoding.EmboldenRatio, snapStep = PixelSnapStep(core, fontMetricFactor),
        };
        if (buffers.variationMap is { } map && map.TryGetValue(fontId, out var instance))
            (context.varHash, context.ftCoords) = (instance.varHash48, instance.ftCoords);
        return context;
    }

    /// <summary>The size of one pixel of a pixel font that wants to stand on its own grid, else 0.</summary>
    public static float PixelSnapStep(GlyphoraFont.Core core, float metricsFactor) =>
        core is { IsPixel: true, SnapToPixelGrid: true } ? metricsFactor / core.PixelsPerEm : 0;

    /// <summary>How the shader knows what a plain glyph of this font is; 1 more on the right side of the quad.</summary>
    public float Uv1wBias(GlyphoraFont.Core core) => (core.IsPixel, RenderMode) switch
    {
        (false, GlyphoraRenderMode.SDF) => 0,
        (false, _) => 2,
        (true, GlyphoraRenderMode.SDF) => -2,
        _ => -4,
    };

    public float TextUv1wBias => RenderMode == GlyphoraRenderMode.MSDF ? 2 : 0;
}
