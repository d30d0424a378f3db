using Zarnock.Engine.Drawing;

namespace Halvane;

/// <summary>
/// Keeps glyphs as tiles on the pages of a texture: one atlas of distance fields, one of distance fields with sharp corners and one of colour
/// glyphs, each made when it is first needed. All but the drawing itself happens on the main thread.
/// </summary>
sealed partial class GlyphAtlas : GpuAtlas<GlyphAtlas.GlyphEntry>
{
    const int DefaultTextPageSize = 2048;
    const int ColorTileGutter = 4;
    const int MinColorPixelSize = 8;
    const int MaxColorPixelSize = 2040;
    const int InitialPendingSegments = 4096;

    static readonly Lock instanceGate = new();
    static GlyphAtlas? sdfInstance, msdfInstance, colorInstance;
    static int sdfPageSize = DefaultTextPageSize, msdfPageSize = DefaultTextPageSize, colorPageSize = DefaultTextPageSize;
    static TextureFormat sdfFormat = TextureFormat.R16F, msdfFormat = TextureFormat.Rgba16F;

    /// <summary>Draws every glyph on the calling thread.</summary>
    internal static bool forceSingleThreaded;

    readonly GlyphoraRenderMode mode;

    public record struct GlyphEntry : IGpuAtlasEntry
    {
        public int EncodedTile { get; set; }
        public int PageIndex { get; set; }
        public int RefCount { get; set; }
        public int baseFontHash;
        public byte padTier;
        public GlyphMetrics metrics;
        /// <summary>A colour glyph's picture, in texels.</summary>
        public int pixelWidth, pixelHeight;
        /// <summary>The row of <see cref="GlyphTransformTable"/>; -1 for a colour glyph.</summary>
        public int handle;
        /// <summary>Room around the glyph, in its heights.</summary>
        public float padNorm;
        /// <summary>The height of a pixel font's glyph, in texels.</summary>
        public ushort gridHeight;
        public byte gridRim;

        public static GlyphEntry Empty => new() { EncodedTile = -1, PageIndex = -1 };
        public readonly bool HasTile => EncodedTile >= 0;
    }

    GlyphAtlas(GpuAtlasConfig config, GlyphoraRenderMode mode = GlyphoraRenderMode.SDF) : base(config)
    {
        this.mode = mode;
        if (!config.PixelTiles) pendingSegments.EnsureCapacity(InitialPendingSegments);
    }

    public static bool RendersInParallel => !forceSingleThreaded;
    public static GlyphAtlas? Color => colorInstance;
    public int ColorPixelSize => MaxContentSize;

    public static void Configure(int sdfSize, TextureFormat sdfEncoding, int msdfSize, TextureFormat msdfEncoding, int colorSize)
    {
        lock (instanceGate)
        {
            (sdfPageSize, sdfFormat, msdfPageSize, msdfFormat, colorPageSize) = (sdfSize, sdfEncoding, msdfSize, msdfEncoding, colorSize);
            sdfInstance?.ReconfigureStorage(sdfSize, sdfEncoding);
            msdfInstance?.ReconfigureStorage(msdfSize, msdfEncoding);
            if (colorInstance is { } color) color.ReconfigureStorage(ColorPageSize(color.ColorPixelSize), TextureFormat.Rgba8);
        }
    }

    public static GlyphAtlas GetInstance(GlyphoraRenderMode mode)
    {
        if (TryGetExistingInstance(mode, out var existing)) return existing;
        lock (instanceGate)
            return mode == GlyphoraRenderMode.SDF
                ? sdfInstance ??= new(TextConfig("GlyphAtlas:SDF", sdfPageSize, sdfFormat))
                : msdfInstance ??= new(TextConfig("GlyphAtlas:MSDF", msdfPageSize, msdfFormat), mode);
    }

    public static bool TryGetExistingInstance(GlyphoraRenderMode mode, [System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out GlyphAtlas? atlas)
    {
        atlas = mode switch
        {
            GlyphoraRenderMode.SDF => Volatile.Read(ref sdfInstance),
            GlyphoraRenderMode.MSDF => Volatile.Read(ref msdfInstance),
            _ => throw new ArgumentOutOfRangeException(nameof(mode)),
        };
        return atlas is not null;
    }

    /// <summary>The first colour font decides how large colour glyphs are; later sizes are ignored.</summary>
    public static GlyphAtlas CreateColorInstance(int colorPixelSize)
    {
        if (Volatile.Read(ref colorInstance) is { } existing) return existing;
        lock (instanceGate) return colorInstance ??= new(ColorConfig(colorPixelSize));
    }

    static GpuAtlasConfig TextConfig(string label, int pageSize, TextureFormat format) => new()
    {
        PageSize = pageSize, Format = format, PixelTiles = false, TileSizes = defaultTileSizes, Label = label, LogZone = CatZones.glyphAtlas,
    };

    static GpuAtlasConfig ColorConfig(int colorPixelSize)
    {
        if (colorPixelSize is < MinColorPixelSize or > MaxColorPixelSize)
            throw new ArgumentOutOfRangeException(
                nameof(colorPixelSize), colorPixelSize, $"Color pixel size must be in [8, {MaxColorPixelSize}] so atlas tiles remain addressable.");
        return new()
        {
            PageSize = ColorPageSize(colorPixelSize), Format = TextureFormat.Rgba8, Linear = false, Filter = TextureFilter.Trilinear, MipMapBias = -0.5f,
            Mips = GpuAtlasMips.TileAlignedWindow, TileSizes = [colorPixelSize + 2 * ColorTileGutter], TileGutter = ColorTileGutter,
            Label = "GlyphAtlas:Color", LogZone = CatZones.glyphAtlas, MaxLodShaderProperty = "_HalvaneGlyphColorMaxLod",
        };
    }

    public static int ColorPageSize(int colorPixelSize) =>
        Math.Max(colorPageSize, (int)System.Numerics.BitOperations.RoundUpToPowerOf2((uint)(colorPixelSize + 2 * ColorTileGutter)));

    public static void ForEachInstance(Action<GlyphAtlas> action)
    {
        if (sdfInstance is { } sdf) action(sdf);
        if (msdfInstance is { } msdf) action(msdf);
        if (colorInstance is { } color) action(color);
    }

    /// <summary>Brings this frame's glyphs to the graphics card. False when something must wait for another frame.</summary>
    public static bool FlushPendingInstances() =>
        (sdfInstance?.FlushPending() ?? true) && (msdfInstance?.FlushPending() ?? true) && (colorInstance?.FlushPending() ?? true)
        && GlyphTransformTable.Flush();

    /// <summary>The meshes that show the uploaded glyphs are in place: what they replaced may go.</summary>
    public static void CommitMeshChanges()
    {
        ForEachInstance(static atlas => atlas.CommitPresentationAfterPublication());
        GlyphTransformTable.CommitDeferredFrees();
    }

    public static void DisposeInstances()
    {
        DisposeTextInstances();
        colorInstance?.Dispose();
    }

    public static void DisposeTextInstances()
    {
        sdfInstance?.Dispose();
        msdfInstance?.Dispose();
    }

    public override void Dispose()
    {
        base.Dispose();
        pendingSegments.Return();
        pendingAlpha.Return();
        lock (instanceGate)
        {
            if (sdfInstance == this) sdfInstance = null;
            if (msdfInstance == this) msdfInstance = null;
            if (colorInstance == this) colorInstance = null;
        }
    }

    public bool TryGetEntry(long varHash48, uint glyphIndex, out GlyphEntry entry) => TryGetEntry(MakeKey(varHash48, glyphIndex), out entry);

    /// <summary>Forgets the glyphs of a font.</summary>
    public void ClearForFont(int fontHash) => RemoveWhere(entry => entry.baseFontHash == fontHash);
}
