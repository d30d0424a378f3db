/*
 * Takes the indices of the coloured glyphs and adds a quad for each one whose picture can be
 * found, going through them one font at a time. Write sets the mesh's font and scale for a font,
 * and Add then finds the picture, writes the four vertices, attaches an outline field if the text
 * asks for one and runs the glyph modifiers. Only after these is the face queued, either with the
 * mesh's quads or in the list of external faces. The state of the glyph at hand lives in the mesh,
 * so the order of steps in Add matters.
 */
using System.Numerics;

namespace Halvane;

/// <summary>
/// Writes the colour glyphs of a text into its mesh: emoji and others that are pictures. They lie in an atlas of their own, or their font brings a texture.
/// </summary>
sealed class ColorGlyphWriter(GlyphoraMeshGenerator mesh, GlyphoraBuffers buffers)
{
    /// <summary>The outlines of those pictures that an effect is to follow, by the face.</summary>
    FastIntDictionary<ColorFaceField>? fields;
    /// <summary>
    /// Faces are added in the order in which Write reaches them, that is by font and not by place
    /// in the text.
    /// </summary>
    PooledBuffer<ExternalFace> externalFaces;

    /// <summary>The faces that show a texture of their font, unless a paint has taken them over.</summary>
    public ReadOnlySpan<ExternalFace> ExternalFaces => externalFaces.Span;

    /// <summary>
    /// The key is the index of the quad's first vertex, as it was when the face was begun.
    /// </summary>
    public bool TryGetField(int baseIdx, out ColorFaceField field)
    {
        field = default;
        return fields is { Count: > 0 } && fields.TryGetValue(baseIdx, out field);
    }

    /// <summary>
    /// Keeps the dictionary itself for the next use.
    /// </summary>
    public void Clear()
    {
        externalFaces.FakeClear();
        fields?.Clear();
    }

    public void Return() => externalFaces.Return();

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
    /// <param name="glyphs">All glyphs of the text.</param>
    /// <param name="indices">Which of them have colours. Is used up.</param>
    public void Write(ReadOnlySpan<PositionedGlyph> glyphs, Span<int> indices)
    {
        // The loop overwrites these for each font, so they are put back at the end for whatever is
        // written to the mesh afterwards.
        var saved = (mesh.font, mesh.scale, mesh.fontMetricFactor);
        for (var i = 0; i < indices.Length; i++)
        {
            // An entry of -1 was already written along with an earlier glyph of its font.
            if (indices[i] < 0) continue;
            var fontId = glyphs[indices[i]].fontId;
            var core = mesh.FontOf(fontId);
            // Colour glyphs are not matched to the letter height of other fonts.
            (mesh.font, mesh.scale) = (core, core.FontScale * mesh.FontSize / core.UnitsPerEm);
            // The units per em cancel out. With a font scale of 1, a size of 32 and 2048 units,
            // the scale is 1/64 and this factor 32.
            mesh.fontMetricFactor = mesh.scale * core.UnitsPerEm;
            // Begins at i, so the glyph that chose the font is written in this pass as well.
            // Glyphs of fonts A, B, A are written in the order 0, 2, 1.
            foreach (ref var index in indices[i..])
            {
                // The test for -1 has to come first, since it is no valid index into the glyphs.
                if (index < 0 || glyphs[index].fontId != fontId) continue;
                Add(glyphs[index], index, core);
                index = -1;
            }
        }
        (mesh.font, mesh.scale, mesh.fontMetricFactor) = saved;
    }

    void Add(in PositionedGlyph glyph, int positionedIndex, GlyphoraFont.Core core)
    {
        // Leaves before any vertices are taken, so a glyph without a picture makes no gap in the
        // mesh.
        if (!TryFindPicture(core, (uint)glyph.glyphId, out var picture)) return;
        var face = mesh.vertexCount;
        mesh.EnsureCapacity(4, 0);
        mesh.vertexCount += 4;

        mesh.BeginGlyph(glyph, face);
        // A scale of 0 or less counts as none set.
        mesh.currentGlyphScale = glyph.scale > 0 ? glyph.scale : 1;
        (mesh.cursorX, mesh.baselineY) = (mesh.offsetX + glyph.x, mesh.offsetY - glyph.y);
        mesh.height = WriteQuad(face, picture, mesh.scale * mesh.currentGlyphScale, mesh.XScaleAt(glyph.cluster));
        // The field and the external flag are in place before the modifiers run, so these can
        // already rely on them.
        if (WantsField(glyph.cluster)) AttachField(face, core, picture);
        mesh.currentFaceExternal = picture.isExternal;

        mesh.InvokeGlyphModifiersAndComplete(positionedIndex);
        if (!mesh.FaceTakenOver)
        {
            // A face with a texture of its font can't be drawn from the atlas, so it is listed
            // with its place in the paint order instead.
            if (picture.isExternal) externalFaces.Add(new(face, glyph.cluster, mesh.claimedFillSequence, mesh.claimedFillBlend));
            else mesh.AddSdfQuad(mesh.claimedFillSequence, face, mesh.claimedFillBlend);
        }
        // Comes after the modifiers because it reads the extent that the glyph has reached by
        // then.
        if (mesh.hasCurrentColorField && TryGetField(face, out var field)) RequestUpgrades(field);
    }

    bool TryFindPicture(GlyphoraFont.Core core, uint glyphIndex, out ColorPicture picture)
    {
        picture = default;
        // The font's own texture wins over the atlas. A size of 1 by 1 with a pad of 0 makes the
        // padding in WriteQuad come out as 0 without a division by zero.
        if (core.TryGetColorTexture(glyphIndex, out _, out picture.uvMin, out picture.uvMax, out picture.metrics))
        {
            (picture.width, picture.height, picture.isExternal) = (1, 1, true);
            return true;
        }

        if (GlyphAtlas.Color is not { } atlas) return false;
        var key = GlyphAtlas.MakeKey(GlyphAtlas.DefaultVarHash(core.FontDataHash), glyphIndex);
        if (!atlas.TryGetEntry(key, out var entry) || !entry.HasTile)
        {
            // Or-ed in, so that a glyph found later doesn't wipe out an earlier miss. A glyph that
            // the font knows to be empty is not reported.
            mesh.missingAtlasGlyphs |= core.IsNonEmptyGlyph(key);
            return false;
        }
        // Tracked before the size is looked at, so an entry without pixels counts as used too.
        mesh.TrackColorKey(key);
        if (entry.pixelWidth == 0 || entry.pixelHeight == 0) return false;

        (picture.metrics, picture.page, picture.width, picture.height, picture.pad) =
            (entry.metrics, entry.PageIndex, entry.pixelWidth, entry.pixelHeight, core.AtlasPadding);
        atlas.DecodeTileXY(entry.EncodedTile, atlas.TileSizeFromEncoded(entry.EncodedTile), out var x, out var y);
        // The picture begins behind the tile's gutter, and the pad reaches back out from there.
        // With x 100, a gutter of 4, a pad of 2 and a width of 60, the quad shows texels 102 to
        // 166.
        var corner = new Vector2(x + atlas.TileGutter, y + atlas.TileGutter);
        var pad = new Vector2(picture.pad);
        picture.uvMin = (corner - pad) * atlas.InversePageSize;
        picture.uvMax = (corner + pad + new Vector2(entry.pixelWidth, entry.pixelHeight)) * atlas.InversePageSize;
        return true;
    }

    /// <summary>Returns the height of the quad.</summary>
    float WriteQuad(int b, in ColorPicture picture, float unit, float wide)
    {
        ref readonly var metrics = ref picture.metrics;
        // Turns texels into font units by the width: 1000 units over 100 texels with a pad of 2
        // give 20 units, which are used on all four sides.
        var pad = metrics.width / picture.width * picture.pad; // in font units
        var left = mesh.cursorX + (metrics.horizontalBearingX - pad) * unit * wide;
        var right = left + (metrics.width + 2 * pad) * unit * wide;
        // Only the horizontal lengths take the factor wide; heights stay as they are.
        var top = mesh.baselineY + (metrics.horizontalBearingY + pad) * unit;
        var bottom = top - (metrics.height + 2 * pad) * unit;
        var vertices = mesh.Vertices.AsSpan(b, 4);
        vertices[0] = new(left, bottom, 0);
        vertices[1] = new(left, top, 0);
        vertices[2] = new(right, top, 0);
        vertices[3] = new(right, bottom, 0);

        var uvs0 = mesh.Uvs0.AsSpan(b, 4);
        uvs0[0] = new(picture.uvMin.X, picture.uvMin.Y, picture.page, 0);
        uvs0[1] = new(picture.uvMin.X, picture.uvMax.Y, picture.page, 0);
        uvs0[2] = new(picture.uvMax.X, picture.uvMax.Y, picture.page, 0);
        uvs0[3] = new(picture.uvMax.X, picture.uvMin.Y, picture.page, 0);

        var uvs1 = mesh.Uvs1.AsSpan(b, 4);
        // Z carries the cluster, and X the width over height without the pad, or 1 where a height
        // of 0 would break the division.
        uvs1[0] = uvs1[1] = new(metrics.height > 0 ? metrics.width / metrics.height : 1, 0, mesh.currentCluster, QuadMesh.ColorUv1wBias);
        uvs1[2] = uvs1[3] = uvs1[0] with { W = QuadMesh.ColorUv1wBias + 1 };
        mesh.Colors.AsSpan(b, 4).Fill(new(255, 255, 255));
        return top - bottom;
    }

    bool WantsField(int cluster) =>
        (buffers.GetAttributeData<PooledArrayAttribute<byte>>(AttributeKeys.ColorGlyphField)?.buffer.data).HasFlag(cluster);

    /// <summary>
    /// Looks up the outline in the SDF atlas, under another key than the picture's. The room is
    /// stored as a share of the whole quad: a pad of 2 around 60 texels gives 2/64, about 0.03.
    /// </summary>
    void AttachField(int baseIdx, GlyphoraFont.Core core, in ColorPicture picture)
    {
        var varHash = GlyphAtlas.FieldVarHash48(core.FontDataHash);
        var key = GlyphAtlas.MakeKey(varHash, (uint)mesh.currentGlyphId);
        if (!GlyphAtlas.TryGetExistingInstance(GlyphoraRenderMode.SDF, out var atlas)
            || !atlas.TryGetEntry(key, out var entry) || entry is not { HasTile: true, handle: >= 0, metrics.height: > 0 })
        {
            // The quad is still drawn, only without a field, and the mesh notes that a glyph is
            // missing.
            mesh.missingAtlasGlyphs = true;
            return;
        }
        (fields ??= new()).AddOrUpdate(baseIdx, new()
        {
            handle = entry.handle, glyphH = entry.metrics.height / core.UnitsPerEm, aspect = entry.metrics.width / entry.metrics.height,
            padFracX = (float)picture.pad / (2 * picture.pad + picture.width), padFracY = (float)picture.pad / (2 * picture.pad + picture.height),
            padTier = entry.padTier, key = key, fieldVarHash = varHash, glyphIndex = (uint)mesh.currentGlyphId, font = core,
        });
        mesh.TrackFieldKey(key);
        mesh.hasCurrentColorField = true;
    }

    void RequestUpgrades(in ColorFaceField field)
    {
        if (mesh.currentMaxGlyphExtent > QuadMesh.DefaultSdfPadding)
        {
            // The tier is only ever raised: one that the entry already has, or a lower one, asks
            // for nothing.
            var tier = GlyphAtlas.PadTierForExtent(mesh.currentMaxGlyphExtent + GlyphAtlas.TierSeamMarginNorm, field.glyphH);
            if (tier > field.padTier)
                mesh.atlasUpgradeRequests.Add(new(
                    GlyphBatchRasterizer.AtlasUpgrade.PadTier, tier, field.key, field.glyphIndex, field.font, field.fieldVarHash, null, GlyphoraRenderMode.SDF));
        }
        mesh.RequestTileSizeUpgradeIfNeeded(field.key, field.glyphIndex, field.font, field.fieldVarHash, null, GlyphoraRenderMode.SDF);
    }
}
