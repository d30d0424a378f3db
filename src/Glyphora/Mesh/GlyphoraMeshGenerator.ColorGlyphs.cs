/*
 * Adds the quads of coloured glyphs to the mesh that the generator is building.
 * GenerateColorGlyphs works through the indices collected in the scratch data, font by font, and
 * calls AddColorGlyph, which finds a picture, writes its quad, attaches an outline field on demand
 * and lets the modifiers change the result. What they leave is queued as an SDF quad or noted as
 * an external face. The steps speak to each other through the generator's fields for the current
 * glyph, which are reset at the start of each one.
 */
using System.Numerics;

namespace Halvane;

// Emoji and other glyphs that are pictures. They lie in an atlas of their own, or their font brings a texture.
partial class GlyphoraMeshGenerator
{
    /// <summary>How the shader knows a colour glyph; 1 more on the right side of the quad.</summary>
    public const float ColorUv1wBias = 4;

    /// <summary>
    /// Made when the first field is attached, so it stays null for texts that need none. The key is
    /// the first vertex of the face.
    /// </summary>
    FastIntDictionary<ColorFaceField>? colorFaceFields;
    PooledBuffer<ExternalFace> externalFaces;

    /// <summary>The face at hand has the outline of its picture.</summary>
    public bool hasCurrentColorField;

    /// <summary>The face at hand shows a texture of its font.</summary>
    public bool currentFaceExternal;

    /// <summary>
    /// Lists only the faces that were not taken over while the modifiers ran.
    /// </summary>
    public ReadOnlySpan<ExternalFace> ExternalFaces => externalFaces.Span;

    public bool TryGetColorFaceField(int baseIdx, out ColorFaceField field)
    {
        field = default;
        return colorFaceFields is { Count: > 0 } fields && fields.TryGetValue(baseIdx, out field);
    }

    /// <summary>Where a colour glyph's picture lies.</summary>
    struct ColorPicture
    {
        public GlyphMetrics metrics;
        public Vector2 uvMin, uvMax;
        public int page;

        /// <summary>The picture and the room on each side of it, in texels.</summary>
        public int width, height, pad;
        public bool isExternal;
    }

    /// <summary>Font by font, each as it comes first.</summary>
    void GenerateColorGlyphs(ReadOnlySpan<PositionedGlyph> glyphs)
    {
        // Font, scale and factor are borrowed for the fonts of the pictures and given back after
        // the loop.
        var (savedFont, savedScale, savedFactor) = (font, scale, fontMetricFactor);
        // The list is used up: each entry is -1 when the method ends, even for glyphs whose
        // picture was not found.
        var indices = scratch.colorGlyphs.Span;
        for (var i = 0; i < indices.Length; i++)
        {
            if (indices[i] < 0) continue;
            var fontId = glyphs[indices[i]].fontId;
            var core = FontOf(fontId);
            // Colour glyphs are not matched to the letter height of other fonts.
            (font, scale) = (core, core.FontScale * FontSize / core.UnitsPerEm);
            // Comes to the font scale times the font size, whatever units the font uses.
            fontMetricFactor = scale * core.UnitsPerEm;
            // Takes in all remaining glyphs of this font, so font and scale are set once for each
            // font and not once for each glyph.
            foreach (ref var index in indices[i..])
            {
                if (index < 0 || glyphs[index].fontId != fontId) continue;
                // Must come before the entry is set to -1, because index is a reference into the
                // list and is passed on here.
                AddColorGlyph(glyphs[index], index, core);
                index = -1;
            }
        }
        (font, scale, fontMetricFactor) = (savedFont, savedScale, savedFactor);
    }

    void AddColorGlyph(in PositionedGlyph glyph, int positionedIndex, GlyphoraFont.Core core)
    {
        // Must stay ahead of the change to vertexCount, or a missing picture would leave four
        // unwritten vertices.
        if (!TryFindPicture(core, (uint)glyph.glyphId, out var picture)) return;
        var b = vertexCount;
        EnsureCapacity(4, 0);
        vertexCount += 4;

        // The reset goes first, since the lines after it fill in the state of this glyph. A glyph
        // with a negative shapedGlyphIndex is marked as virtual.
        ResetPerGlyphState();
        (currentCluster, currentGlyphId, isVirtualGlyph, faceBaseIdx) = (glyph.cluster, glyph.glyphId, glyph.shapedGlyphIndex < 0, b);
        currentGlyphScale = glyph.scale > 0 ? glyph.scale : 1;
        (cursorX, baselineY) = (offsetX + glyph.x, offsetY - glyph.y);
        // The height that the modifiers find includes the pad above and below the picture.
        height = WriteColorQuad(b, picture, scale * currentGlyphScale, XScaleAt(glyph.cluster));
        // Needs currentGlyphId, which is set above, for the key of the field.
        if (WantsField(glyph.cluster)) AttachField(b, core, picture);
        currentFaceExternal = picture.isExternal;

        // Whether the face was taken over, and which fill it claimed, is read only after this
        // call.
        InvokeGlyphModifiersAndComplete(positionedIndex);
        if (!FaceTakenOver)
        {
            if (picture.isExternal) externalFaces.Add(new(b, glyph.cluster, claimedFillSequence, claimedFillBlend));
            else AddSdfQuad(claimedFillSequence, b, claimedFillBlend);
        }
        // Asks for a better field only if one was attached; a missing one was already reported.
        if (hasCurrentColorField && TryGetColorFaceField(b, out var field)) RequestFieldUpgradesIfNeeded(field);
    }

    /// <summary>
    /// Gives false in three cases: no colour atlas, no tile for the glyph, or a tile without
    /// pixels. Only the second may mark the mesh as missing glyphs.
    /// </summary>
    bool TryFindPicture(GlyphoraFont.Core core, uint glyphIndex, out ColorPicture picture)
    {
        picture = default;
        if (core.TryGetColorTexture(glyphIndex, out _, out picture.uvMin, out picture.uvMax, out picture.metrics))
        {
            (picture.width, picture.height, picture.isExternal) = (1, 1, true);
            // Page and pad keep their 0 from the default above.
            return true;
        }

        if (GlyphAtlas.Color is not { } atlas) return false;
        var key = GlyphAtlas.MakeKey(GlyphAtlas.DefaultVarHash(core.FontDataHash), glyphIndex);
        if (!atlas.TryGetEntry(key, out var entry) || !entry.HasTile)
        {
            missingAtlasGlyphs |= core.IsNonEmptyGlyph(key);
            return false;
        }
        // Done once the tile is known to exist, even if it turns out to have no pixels.
        TrackUsedKey(key, ref usedColorKeys);
        if (entry.pixelWidth == 0 || entry.pixelHeight == 0) return false;

        (picture.metrics, picture.page, picture.width, picture.height, picture.pad) =
            (entry.metrics, entry.PageIndex, entry.pixelWidth, entry.pixelHeight, core.AtlasPadding);
        atlas.DecodeTileXY(entry.EncodedTile, atlas.TileSizeFromEncoded(entry.EncodedTile), out var x, out var y);
        var corner = new Vector2(x + atlas.TileGutter, y + atlas.TileGutter);
        var pad = new Vector2(picture.pad);
        // Pad and picture together: a width of 60 with a pad of 2 spans 64 texels, which matches
        // the quad that WriteColorQuad widens by the same pad.
        picture.uvMin = (corner - pad) * atlas.InversePageSize;
        picture.uvMax = (corner + pad + new Vector2(entry.pixelWidth, entry.pixelHeight)) * atlas.InversePageSize;
        return true;
    }

    /// <summary>Returns the height of the quad.</summary>
    float WriteColorQuad(int b, in ColorPicture picture, float unit, float wide)
    {
        ref readonly var metrics = ref picture.metrics;
        // For a picture 1000 units wide in 100 texels, a pad of 2 is 20 units, so the quad is 1040
        // units wide before scaling.
        var pad = metrics.width / picture.width * picture.pad; // in font units
        var left = cursorX + (metrics.horizontalBearingX - pad) * unit * wide;
        var right = left + (metrics.width + 2 * pad) * unit * wide;
        var top = baselineY + (metrics.horizontalBearingY + pad) * unit;
        var bottom = top - (metrics.height + 2 * pad) * unit;
        // Bottom left, top left, top right, bottom right, the order that GlyphHandle and FieldClip
        // count on. The texture coordinates below must keep to it.
        vertices[b] = new(left, bottom, 0);
        vertices[b + 1] = new(left, top, 0);
        vertices[b + 2] = new(right, top, 0);
        vertices[b + 3] = new(right, bottom, 0);

        uvs0[b] = new(picture.uvMin.X, picture.uvMin.Y, picture.page, 0);
        uvs0[b + 1] = new(picture.uvMin.X, picture.uvMax.Y, picture.page, 0);
        uvs0[b + 2] = new(picture.uvMax.X, picture.uvMax.Y, picture.page, 0);
        uvs0[b + 3] = new(picture.uvMax.X, picture.uvMin.Y, picture.page, 0);
        // The last component is 4 on the left and 5 on the right, so it holds both the mark of a
        // colour glyph and the side.
        uvs1[b] = uvs1[b + 1] = new(metrics.height > 0 ? metrics.width / metrics.height : 1, 0, currentCluster, ColorUv1wBias);
        uvs1[b + 2] = uvs1[b + 3] = uvs1[b] with { W = ColorUv1wBias + 1 };
        // Tint multiplies the vertex colour, so from white a full tint comes out as exactly its
        // own colour.
        colors.data.AsSpan(b, 4).Fill(new(255, 255, 255));
        return top - bottom;
    }

    /// <summary>
    /// Asked by cluster, so glyphs that share a cluster get the same answer.
    /// </summary>
    bool WantsField(int cluster) =>
        (buffers.GetAttributeData<PooledArrayAttribute<byte>>(AttributeKeys.ColorGlyphField)?.buffer.data).HasFlag(cluster);

    void AttachField(int baseIdx, GlyphoraFont.Core core, in ColorPicture picture)
    {
        var varHash = GlyphAtlas.FieldVarHash48(core.FontDataHash);
        var key = GlyphAtlas.MakeKey(varHash, (uint)currentGlyphId);
        // The height must be above 0 because the aspect below divides by it.
        if (!GlyphAtlas.TryGetExistingInstance(GlyphoraRenderMode.SDF, out var atlas)
            || !atlas.TryGetEntry(key, out var entry) || entry is not { HasTile: true, handle: >= 0, metrics.height: > 0 })
        {
            // Set without asking whether the glyph is empty, unlike in TryFindPicture.
            missingAtlasGlyphs = true;
            return;
        }
        (colorFaceFields ??= new()).AddOrUpdate(baseIdx, new()
        {
            handle = entry.handle, glyphH = entry.metrics.height / core.UnitsPerEm, aspect = entry.metrics.width / entry.metrics.height,
            padFracX = (float)picture.pad / (2 * picture.pad + picture.width), padFracY = (float)picture.pad / (2 * picture.pad + picture.height),
            padTier = entry.padTier, key = key, fieldVarHash = varHash, glyphIndex = (uint)currentGlyphId, font = core,
        });
        // Kept apart from the keys of the colour atlas, since this entry lies in the SDF atlas.
        TrackUsedKey(key, ref usedFieldKeys);
        hasCurrentColorField = true;
    }

    void RequestFieldUpgradesIfNeeded(in ColorFaceField field)
    {
        // An extent within the default padding needs no wider tier, so only larger ones are looked
        // at.
        if (currentMaxGlyphExtent > DefaultSdfPadding)
        {
            var tier = GlyphAtlas.PadTierForExtent(currentMaxGlyphExtent + GlyphAtlas.TierSeamMarginNorm, field.glyphH);
            if (tier > field.padTier)
                atlasUpgradeRequests.Add(new(
                    GlyphBatchRasterizer.AtlasUpgrade.PadTier, tier, field.key, field.glyphIndex, field.font, field.fieldVarHash, null, GlyphoraRenderMode.SDF));
        }
        // Runs whatever the extent is, because the size of a tile is a separate matter from its
        // padding.
        RequestTileSizeUpgradeIfNeeded(field.key, field.glyphIndex, field.font, field.fieldVarHash, null, GlyphoraRenderMode.SDF);
    }
}
