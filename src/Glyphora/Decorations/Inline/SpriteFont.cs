/*
 * Gives registered sprites glyph numbers and metrics, so that text code can handle pictures as
 * glyphs of a font. Register fills the maps between sprites and numbers and the glyph lookup table
 * under one lock. For drawing, TryGetColorTexture returns the sprite's own texture and its part of
 * it. Pixels are read only for glyphs with a field request: PrepareGlyphBatch picks those and
 * renders them, and RenderPreparedBatch hands the pictures over.
 */
using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Zarnock.Engine.Drawing;

namespace Halvane;

/// <summary>
/// The font whose glyphs are the sprites of all texts: each an em high, standing on the baseline. They are drawn from their own textures,
/// and read only when an effect needs their silhouette.
/// </summary>
sealed class SpriteFont : ColorFontCore
{
    const int DesignUnits = 1000;

    static SpriteFont? instance;

    /// <summary>Texts register the sprites that they show, on whichever thread shapes them.</summary>
    readonly Lock glyphLock = new();

    readonly Dictionary<uint, Sprite> glyphs = [];
    readonly Dictionary<Sprite, uint> ids = [];
    uint nextGlyphId;

    /// <summary>Only the main thread can read textures, so a batch is rendered when it is prepared.</summary>
    RenderedGlyphData[]? prepared;

    SpriteFont()
    {
        (Name, UnitsPerEm, participatesInNormalizationField) = (nameof(SpriteFont), DesignUnits, false);
        FaceInfo = new() { unitsPerEm = DesignUnits, lineHeight = DesignUnits, ascentLine = DesignUnits };
        ReadFontDefinition();
    }

    /// <summary>For the main thread.</summary>
    public static SpriteFont Instance => instance ??= new();

    public override int FontDataHash { get; } = AllocateRuntimeFontId();

    protected override string DiagnosticNamePrefix => nameof(SpriteFont);
    protected override bool KeepsColorTile => false;

    public static void DisposeInstance() => instance?.Dispose();

    /// <summary>Width over height.</summary>
    public static float AspectOf(Sprite sprite) => sprite.TexelRect is { Width: > 0, Height: > 0 } rect ? rect.Width / rect.Height : 1;

    /// <summary>The sprite's glyph. No number is given twice.</summary>
    public uint Register(Sprite sprite)
    {
        // Covers both the search and the insertion, so two shaping threads cannot give one sprite
        // two numbers.
        lock (glyphLock)
        {
            if (ids.TryGetValue(sprite, out var known)) return known;
            // Numbers start at 1. Unregister does not lower the counter, so a sprite that is
            // registered again gets a new number, and the old one finds nothing.
            ids[sprite] = ++nextGlyphId;
            glyphs[nextGlyphId] = sprite;
            AddGlyphEntry(nextGlyphId, sprite);
            return nextGlyphId;
        }
    }

    public bool Unregister(Sprite? sprite)
    {
        lock (glyphLock)
        {
            // A null or unknown sprite changes nothing and gives false.
            if (sprite is null || !ids.Remove(sprite, out var id)) return false;
            glyphs.Remove(id);
            GlyphLookupTable.Remove(GlyphKey(id));
            return true;
        }
    }

    public bool TryGetSprite(uint glyphId, [NotNullWhen(true)] out Sprite? sprite)
    {
        lock (glyphLock) return glyphs.TryGetValue(glyphId, out sprite);
    }

    public override GlyphoraFontError LoadFontFace() => GlyphoraFontError.Success;

    public override void ReadFontDefinition()
    {
        base.ReadFontDefinition();
        // Enters the known sprites again under their old numbers, so that text already shaped with
        // them keeps its pictures.
        lock (glyphLock)
            foreach (var (id, sprite) in glyphs) AddGlyphEntry(id, sprite);
    }

    public override void ClearDynamicData()
    {
        base.ClearDynamicData();
        ReadFontDefinition();
    }

    public override void Dispose()
    {
        // Lets the next use of Instance build a new font instead of returning the disposed one.
        if (instance == this) instance = null;
        lock (glyphLock)
        {
            glyphs.Clear();
            ids.Clear();
        }
        base.Dispose();
    }

    public override bool TryGetColorTexture(uint glyphIndex, out Texture? texture, out Vector2 uvMin, out Vector2 uvMax, out GlyphMetrics metrics)
    {
        (texture, uvMin, uvMax, metrics) = (null, default, default, default);
        if (!TryGetSprite(glyphIndex, out var sprite)) return false;
        (texture, uvMin, uvMax, metrics) =
            (sprite.Texture, sprite.UvRect.Position, sprite.UvRect.Position + sprite.UvRect.Size, Metrics(AspectOf(sprite)));
        return true;
    }

    /// <summary>
    /// True for a registered sprite even without an atlas tile, since it is drawn from its own
    /// texture.
    /// </summary>
    internal override bool HasGlyphInAtlas(uint glyphIndex, GlyphoraRenderMode mode) => TryGetSprite(glyphIndex, out _);

    internal override PreparedBatch? PrepareGlyphBatch(
        List<uint> glyphIndices, GlyphoraRenderMode mode, long varHash48, int[]? ftCoords, FastIntDictionary<byte>? fieldRequests)
    {
        var batch = new PreparedBatch { varHash48 = DefaultVarHash48 };
        foreach (var glyph in glyphIndices)
        {
            // Passes over glyphs without a field request or with a field that is already
            // sufficient. For glyphs 1, 2 and 3 with a request for 2 alone, the batch holds 2, or
            // is null if that field suffices.
            if (fieldRequests is null || !fieldRequests.TryGetValue((int)glyph, out var extent) || HasSufficientField(glyph, extent))
                continue;
            batch.filteredGlyphs.Add(glyph);
            batch.fieldExtents.Add(extent);
        }
        if (batch.filteredGlyphs.count == 0) return null;
        prepared = Render(batch.filteredGlyphs.Span);
        return batch;
    }

    /// <summary>
    /// The exchange hands the prepared pictures out once; when there are none, they are rendered
    /// from the batch here.
    /// </summary>
    internal override object? RenderPreparedBatch(PreparedBatch batch) =>
        Interlocked.Exchange(ref prepared, null) ?? Render(batch.filteredGlyphs.Span);

    /// <summary>
    /// Taken from the sprite's proportions and not from the rendered pixels, so the resolution of
    /// the reading does not change the measures. An unknown glyph counts as square.
    /// </summary>
    protected override GlyphMetrics ComputeGlyphMetrics(uint glyph, in RenderedGlyphData input) =>
        Metrics(TryGetSprite(glyph, out var sprite) ? AspectOf(sprite) : 1);

    RenderedGlyphData[] Render(ReadOnlySpan<uint> wanted)
    {
        // Keeps the length and order of the request. A sprite that is gone, or whose texture is
        // destroyed, leaves a default entry, so the later pictures still match their glyphs.
        var pictures = new RenderedGlyphData[wanted.Length];
        for (var i = 0; i < wanted.Length; i++)
        {
            if (!TryGetSprite(wanted[i], out var sprite) || sprite.Texture.IsDestroyed) continue;
            var pixels = SpritePixelReader.Read(sprite, GlyphAtlas.LargestTileSize, out var width, out var height);
            pictures[i] = new() { width = width, height = height, bearingY = height, advanceX = width, rgbaPixels = pixels };
        }
        return pictures;
    }

    /// <summary>
    /// Sets the entry instead of adding it, so ReadFontDefinition may repeat it for a number that
    /// is already there.
    /// </summary>
    void AddGlyphEntry(uint id, Sprite sprite) => GlyphLookupTable[GlyphKey(id)] = new(id, Metrics(AspectOf(sprite)));

    /// <summary>
    /// An aspect of 1.5 gives a width and an advance of 1500 units at a height of 1000.
    /// </summary>
    static GlyphMetrics Metrics(float aspect) => new(aspect * DesignUnits, DesignUnits, 0, DesignUnits, aspect * DesignUnits);
}
